namespace Tidecall.Core;

public static class Flows
{
    /// <summary>Lets a flow run on with nobody awaiting it: a cancellation ends it quietly, a failure is logged.</summary>
    public static void Forget(this Task flow) => _ = Watch(flow);

    private static async Task Watch(Task flow)
    {
        try
        {
            await flow;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception failure)
        {
            PlatformLog.Exception(failure);
        }
    }
}
