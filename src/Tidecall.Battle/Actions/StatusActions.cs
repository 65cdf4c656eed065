namespace Tidecall.Battle;

public sealed class AddStatus : InstantAction
{
    [ExposedObject] public Status? Status { get; init; }
    [InputValue] public Entity? Target { get; set; }

    protected override void Run()
    {
        if (Status is null)
            return;

        var status = Context.Pool.Copy(Status);
        status.Init(Context, ParameterSet);
        Target?.AddStatus(status);
        if (status.Owner is null)
            status.Release();
    }
}

/// <summary>It never finishes, as on the server: nothing after it in its container runs.</summary>
public sealed class RemoveStatus : ActionBase
{
    [InputValue] public Status? Status { get; set; }

    protected override void ExecuteInternal() => Status?.Cancel();
}
