/*
 * Fills a scrolling grid with one button per known scene and waits until one is clicked. The click
 * stores its scene in Choice, which ends the wait; the main loop reads Choice once Run has
 * returned and runs that scene next.
 */
namespace Tidecall.Testbed;

/// <summary>Lets a person choose a scene.</summary>
internal sealed class SceneList : TestScene
{
    public TestScene? Choice { get; private set; }

    protected override void Play()
    {
        Step("choose a scene");
        var rows = new UiRect("Rows")
        {
            AnchorMin = new Vector2(0, 1), AnchorMax = Vector2.One, Pivot = new Vector2(0.5f, 1), SizeDelta = Vector2.Zero,
        };
        rows.Add(new GridLayout { CellSize = new Vector2(500, 80), Spacing = new Vector2(16), Padding = 32 });
        rows.Add(new SizeFitter { FitsHeight = true });
        rows.Add(All().Select(Row));
        var view = new UiRect("List") { new Image { Color = Color.Clear, TakesTaps = true }, rows }.Stretch();
        view.Add(new ScrollView { Content = rows, Viewport = view });
        Show(null, view);
        // A person may take as long as they like, so this wait has no time limit.
        Host.RunUntil(() => Choice is not null, float.PositiveInfinity);
        // Leaves the scene by exception, as the Photographer does at its last picture. Choice is
        // already set by then.
        throw new SceneLeft();
    }

    private UiRect Row(TestScene scene)
    {
        var row = new UiRect(scene.Name)
        {
            new Image { Sprite = Art.Sprite("button-small-blue"), Mode = ImageMode.Sliced, TakesTaps = true },
            new UiRect("Name") { new Label { Text = scene.Name, Font = Fonts.ExtraBold, FontSize = 32, Fit = TextFit.Shrink } }.Stretch(16),
        };
        row.Add(new Button()).Clicked += () => Choice = scene;
        return row;
    }
}
