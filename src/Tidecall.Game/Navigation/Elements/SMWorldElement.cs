namespace Tidecall.Game.Navigation;

/// <summary>The 3D part of a screen state.</summary>
public class SMWorldElement : SMStackElement
{
    public ScreenStateDescription DescriptionOfOwingState { get; internal set; } = null!;
}
