using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

public enum CurrencyWidgetType { SoftCurrency, HardCurrency, Dust }

/// <summary>Which currencies the top of the screen shows over which page or popup.</summary>
public sealed class CurrencyWidgetSettings : Asset
{
    public List<SMElementWidgetsSettings> SmElementsWidgetsSettings { get; init; } = [];

    /// <summary>Null for an element that leaves the bar as it finds it.</summary>
    public List<CurrencyWidgetType>? GetWidgetsForSmElement(SMElement element) =>
        SmElementsWidgetsSettings.Find(entry => entry.SmItemReference.Name == element.Name)?.CurrencyWidgetTypes;

    public sealed class SMElementWidgetsSettings : IData
    {
        public SmItemReference SmItemReference { get; init; } = new();

        public List<CurrencyWidgetType> CurrencyWidgetTypes { get; init; } = [];
    }
}
