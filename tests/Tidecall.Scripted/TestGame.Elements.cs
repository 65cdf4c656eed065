using Tidecall.Game.UI;

namespace Tidecall.Scripted;

public partial class TestGame
{
    /// <summary>Taps the button with this id as soon as it has come to rest and takes taps.</summary>
    public TestGame TapElement(UiElementId id)
    {
        var registry = Service<UiElementsRegistry>();
        AwaitWork(() => registry.GetComponent(id)?.Object.CanBeTapped() ?? false);
        this.Tap(registry.GetComponent(id)!);
        return this;
    }
}
