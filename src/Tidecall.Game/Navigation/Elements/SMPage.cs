namespace Tidecall.Game.Navigation;

public class SMPage : SMCanvasElement
{
    public ScreenStateDescription DescriptionOfOwingState { get; internal set; } = null!;

    /// <summary>Introduces the elements of one state to each other, once all of them were created.</summary>
    public virtual void OnCrossReference(
        SMPage? mainPageInstance,
        ActiveScreenState.PageInstanceDefinition[] otherPageInstances,
        SMWorldElement? mainWorldElementInstance,
        ActiveScreenState.WorldElementInstanceDefinition[] otherWorldElementInstances)
    {
    }
}
