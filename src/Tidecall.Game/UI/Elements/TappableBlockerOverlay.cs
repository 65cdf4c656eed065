namespace Tidecall.Game.UI;

/// <summary>One invisible button over the whole screen.</summary>
public sealed class TappableBlockerOverlay : StandardFlowOverlay
{
    public Button Button { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        Button.Clicked += () => MessageHub.PublishMessage(new Message.UserInput.ItemSelected<TappableBlockerOverlay>(this));
    }
}
