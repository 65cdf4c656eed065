using Tidecall.Game.UI;

namespace Tidecall.Content.UI;

public static partial class Kit
{
    /// <summary>A switch, 136 x 72 as drawn, whose knob slides over.</summary>
    public static Toggle Toggle(this UiRect parent, Place place)
    {
        var root = parent.Area("Toggle", place).Faced("toggle-off");
        TakeTaps(root);
        var track = Hidden(root, "toggle-on");
        var box = root.Box();
        var knob = root.Area("Knob", Around(box.X + box.Height / 2, box.MiddleY, box.Height).Middle).Faced("toggle-knob-off");
        var toggle = root.Add(new Toggle { OnLook = Hidden(knob, "toggle-knob-on") });
        root.Add(new SwitchToggle
        {
            Toggle = toggle, Handle = knob, BackgroundImage = track, BackgroundActiveColor = Color.White, SwitchAnimationDuration = 0.25f,
        });
        return toggle;
    }

    /// <summary>A box to tick, 64 as drawn.</summary>
    public static Toggle CheckBox(this UiRect parent, Place place)
    {
        var root = parent.Area("Check box", place).Faced("check-off");
        TakeTaps(root);
        return root.Add(new Toggle { OnLook = Hidden(root, "check-on") });
    }

    /// <summary>From 0 to 1. The track runs through the whole width of the place, in the middle of its height.</summary>
    public static Slider Slider(this UiRect parent, Place place)
    {
        var root = parent.Area("Slider", place);
        TakeTaps(root);
        var box = root.Box();
        var track = root.Area("Track", Around(box.MiddleX, box.MiddleY, box.Width, 32).Wide.Middle).Faced("slider-track");
        var fill = BarOf(track, "slider-fill", 4);
        var travel = track.Area("Travel").Inset(new Padding(24, 0));
        var knob = travel.Picture("slider-knob", Around(travel.Box().X, box.MiddleY + 4, 72, 80).Left.Middle);
        knob.TakesTaps = true;
        return root.Add(new Slider { Fill = fill, Knob = knob.UiRect });
    }

    /// <summary>A line to type into, about 100 high. The placeholder is a fixed English text.</summary>
    /// <param name="spareRight">Room at the right end that the text leaves free, for a counter or an icon.</param>
    public static TextField Field(this UiRect parent, Place place, string placeholder = "", int limit = 0, float spareRight = 0)
    {
        var root = parent.Area("Field", place).Faced("field", takesTaps: true);
        var window = root.Area("Window").Inset(new Padding(32, 8, 32 + spareRight, 8));
        window.Add(new RectMask());
        var hint =
            window.Text(placeholder, TextRole.Note.Left.Sized(30).In(Palette.SecondText.WithAlpha(0.75f)) with { Fit = TextFit.Shrink });
        var line = window.Label(TextRole.CardTitle.Left.Sized(34) with { Fit = TextFit.Overflow });
        line.ReadsTags = false;
        var box = window.Box();
        var caret = line.UiRect.Tint(Palette.Teal, At(box.X, box.MiddleY - 22, 4, 44).Left.Middle).Named("Caret");
        caret.Enabled = false;
        return root.Add(new TextField { Label = line, Placeholder = hint.Object, Caret = caret, CharacterLimit = limit });
    }

    private static Image Hidden(UiRect parent, string sprite)
    {
        var picture = parent.Picture(sprite);
        picture.Alpha = 0;
        return picture;
    }
}
