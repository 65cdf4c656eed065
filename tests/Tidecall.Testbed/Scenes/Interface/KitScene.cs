/*
 * Lays out the kit's widgets on one screen, then types into a field and holds a button down. Hud,
 * Buttons, Controls and Surfaces each fill an area of their own, and the whole tree is built
 * before the host shows it. Places are measured on the screen and not in the panel, so moving a
 * panel means moving everything in it. Controls also returns the field that the typing step needs.
 */
using Tidecall.Content.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Testbed;

/// <summary>The parts of the interface kit in their states.</summary>
public sealed class KitScene : TestScene
{
    protected override void Play()
    {
        var host = Use(new InterfaceHost());
        var screen = Screen("Kit");
        screen.Tint(Palette.Blue);
        Hud(screen);
        Buttons(screen.Panel(At(32, 400, 1016, 640)));
        var field = Controls(screen.Panel(At(32, 1064, 600, 620)));
        Surfaces(screen.Panel(At(648, 1064, 400, 620), Surface.Navy));
        var rail = screen.MenuRail();
        rail.MenuTab(0, "HERO", "icon-character");
        // The two looks of a tab are switched by hand so that just one is active, which makes this
        // the open tab.
        var (_, open, closed) = rail.MenuTab(1, "EXPLORE", "icon-explore");
        (open.Active, closed.Active) = (true, false);
        rail.MenuTab(2, "SHOP", "icon-shop").Button.Interactable = false;
        host.Show(screen);

        Step("typing");
        host.Tap(field);
        host.Type("Marlow");
        Check("the field has the text", field.Text == "Marlow");
        Picture("typing");

        Step("a button held down");
        // The caption comes from the name of the tone in Buttons, so renaming that member would
        // leave nothing to find here.
        host.Press(host.ShownLabels().First(label => label.Text == "Teal"));
        host.Run(0.4f);
        Picture("pressed");
        host.Release();
    }

    private static void Hud(UiRect screen)
    {
        var hud = screen.HudFrame();
        hud.Capsule("icon-coin", At(44, 36, 262, 72).Left).Label.Text = "48,250";
        hud.Capsule("icon-pearl", At(352, 36, 228, 72).Left).Label.Text = "1,340";
        hud.Porthole("icon-settings", At(944, 24, 108, 108).Right);
        hud.Plaque(At(620, 40, 290, 64)).Amount("icon-clock", TextRole.Hud).Label.Text = "7h 42m";

        var dot = screen.Porthole("icon-goals", At(44, 176, 136, 136), "Goals").UiRect.RedDot(inset: 20);
        // The dot is switched on by hand, since no game is there to decide it.
        dot.Content.Active = true;
        dot.SetText(3);
        screen.Porthole("icon-team", At(204, 176, 136, 136), "Locked").Interactable = false;
        screen.Porthole("icon-boss", At(364, 176, 136, 136), "Boss", "porthole-coral");
        screen.Portrait(At(524, 176, 136, 136), "oriska-happy");
        screen.LevelBadge(At(610, 260, 63, 70)).Text = "19";
        screen.Slot(At(700, 168, 168, 168), "slot-epic", "item-sunpiercer").Amount.Text = "16";
        var glass = screen.HudPanel(At(888, 168, 160, 168));
        glass.MiniBar(At(904, 200, 128, 24)).FillAmount = 0.7f;
        glass.MiniBar(At(904, 240, 128, 24), "enemy").FillAmount = 0.35f;
        // An edge case for the drawing: two hundredths of a width of 128 is less than 3.
        glass.MiniBar(At(904, 280, 128, 24), "energy").FillAmount = 0.02f;
    }

    private static void Buttons(UiRect panel)
    {
        panel.Ribbon("Buttons", Centered(352, 640, 136), "ribbon-gold");
        foreach (var (index, tone) in Enum.GetValues<Tone>().Index())
        {
            // Three large buttons to a row: index 4 is at x = 76 + 316 = 392 and y = 500 + 144 =
            // 644. Two rows end at 772, so a seventh tone would run into the small buttons at 792.
            var place = At(76 + index % 3 * 316, 500 + index / 3 * 144, 296, 128);
            panel.Button(tone.ToString(), tone, place, tone == Tone.Inactive ? "icon-lock" : null).Interactable = tone != Tone.Inactive;
            panel.Button("Go", tone, At(76 + index * 157, 792, 142, 80));
        }

        var featured = panel.Button("Equip best", Tone.Gold, At(76, 884, 440, 120), "character-equip");
        featured.Highlight().Active = true;
        featured.UiRect.RedDot().Content.Active = true;
        // The caption is there to show what becomes of a text too long for its button.
        panel.Button("A caption that is far too long", Tone.Blue, At(536, 896, 360, 96));
        // Without a caption, the button has only its icon.
        panel.Button(null, Tone.Teal, At(912, 896, 92, 96), "icon-refresh");
    }

    /// <summary>
    /// The last field is the one returned; its limit of 12 leaves room for the six letters that
    /// Play types.
    /// </summary>
    private static TextField Controls(UiRect panel)
    {
        panel.Toggle(At(76, 1112, 136, 72)).IsOn = true;
        panel.Toggle(At(228, 1112, 136, 72));
        panel.CheckBox(At(400, 1116, 64, 64)).IsOn = true;
        panel.CheckBox(At(488, 1116, 64, 64));
        panel.Slider(At(76, 1204, 512, 80)).Value = 0.7f;
        // Fill and label are set separately, so they have to be kept in step by hand: 3/6 is 0.5.
        var bar = panel.Bar(At(76, 1300, 512, 48), "gold");
        (bar.FillAmount, bar.BarLabel().Text) = (0.5f, "3/6");
        panel.Well(At(76, 1584, 512, 64)).Text("A well with a note", TextRole.Note);
        panel.Field(At(76, 1472, 512, 96), "Enter a crew ID");
        return panel.Field(At(76, 1364, 512, 96), "Name your hero", limit: 12);
    }

    private static void Surfaces(UiRect panel)
    {
        var list = panel.ScrollList(At(684, 1100, 332, 548));
        // Nine cards of 112 come to more than 1000 in a list 548 high, so there is something to
        // scroll.
        foreach (var index in Enumerable.Range(0, 9))
        {
            // The cast runs through 0, 1 and 2 three times, so it counts on Surface having members
            // with these values.
            var surface = (Surface)(index % 3);
            var role = surface == Surface.Navy ? TextRole.CardTitle.OnNavy : TextRole.CardTitle;
            list.Content.Card(Size(0, 112), surface).Label(role, initial: $"{surface} card");
        }
    }
}
