/*
 * Builds the row of currency counters that lies over the menus, and the settings that say which
 * counters belong to which page. The widgets are made once and shared by the pages; the table at
 * the top pairs a page with its currencies. Build registers the overlay and then turns the table
 * into settings, while Widget makes a counter along with its growth animation.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;
using static Tidecall.Game.Screens.CurrencyWidgetType;
using Page = Tidecall.Game.Navigation.SMItem.SMScreen;

namespace Tidecall.Content.Screens;

public sealed class CurrencyBar : IContentModule
{
    /// <summary>
    /// An empty list is an explicit entry for a page with no counters. A currency named here needs
    /// a widget of the same type in Build.
    /// </summary>
    private static readonly (string Item, List<CurrencyWidgetType> Currencies)[] Screens =
    [
        (Page.BoatingScreen, [SoftCurrency, HardCurrency]),
        (Page.ShopPage, [SoftCurrency, HardCurrency]),
        (Page.InventoryPage, [SoftCurrency, HardCurrency, Dust]),
        (Page.CharacterDetailsPage, [SoftCurrency, Dust]),
        (Page.CharacterSkillsPage, [SoftCurrency, Dust]),
        (Page.EquipSlotsUpgradePage, [SoftCurrency, Dust]),
        (Page.DailyGoalsPage, []),
        (Page.TeamManagementPage, []),
        (Page.MapProgressionPage, []),
        (Page.EnemyDisplayPage, []),
        (Page.SettingsPage, []),
        (Page.LoadingPage, []),
    ];

    public void Build(ContentWriter content)
    {
        var screen = Screen("Currencies");
        // The width is the exact sum of its contents: 262 + 228 + 214 for the widgets and 2 × 46
        // for the gaps make 796. A wider or additional widget needs more room.
        var row = screen.HudFrame().Row(At(44, 36, 796, 72).Left, spacing: 46, align: 0).FitWidth(keep: 0);
        row.Add(new UberUiComponent { ElementId = UiElementId.CurrencyBar });
        var overlay = screen.Add(new CurrencyWidgetOverlay
        {
            CurrencyWidgets =
            [
                Widget(row, SoftCurrency, "icon-coin", width: 262),
                Widget(row, HardCurrency, "icon-pearl", width: 228),
                Widget(row, Dust, "icon-dust", width: 214),
            ],
        });
        // Takes no taps itself, as the counters are only for reading.
        content.Overlay(SMItem.SMOverlay.CurrencyWidgetOverlay, overlay, OverlayLayer.Menus, takesTaps: false);
        content.Settings(new CurrencyWidgetSettings
        {
            SmElementsWidgetsSettings = [.. Screens.Select(entry => new CurrencyWidgetSettings.SMElementWidgetsSettings
            {
                SmItemReference = new() { Name = entry.Item }, CurrencyWidgetTypes = entry.Currencies,
            })],
        });
    }

    /// <summary>
    /// The clip finds its parts by name: "Amount" is set here, and the picture goes by its sprite's
    /// name, which is why the icon string serves as a path. The amount settles at 0.2, the icon at
    /// 0.3.
    /// </summary>
    private static CurrencyWidget Widget(UiRect row, CurrencyWidgetType type, string icon, float width)
    {
        var (capsule, picture, amount) = row.Capsule(icon, Size(width, 72));
        amount.Named("Amount").Text = "0";
        var growth = new ClipBuilder("Growth").Smooth()
            .Scale("Amount", (0, 1), (0.1f, 1.18f), (0.2f, 1))
            .Scale(icon, (0, 1), (0.1f, 1.18f), (0.3f, 1));
        return capsule.Named(type.ToString()).Add(
            new CurrencyWidget { Type = type, Text = amount, Icon = picture, GrowthTimeline = capsule.AddTimeline(growth) });
    }
}
