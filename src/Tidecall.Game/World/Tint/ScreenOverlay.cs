using Tidecall.Game.Navigation;

namespace Tidecall.Game.World;

/// <summary>Keeps the tint handler listening for as long as the overlay exists.</summary>
public sealed class ScreenOverlay : SMUIOverlay
{

    public TintScreenHandler TintScreenHandler { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        MessageHub.Subscribe<Message.Ui.TintScreen>(TintScreenHandler);
    }

    public override void OnDestruction()
    {
        MessageHub.Unsubscribe<Message.Ui.TintScreen>(TintScreenHandler);
        base.OnDestruction();
    }
}
