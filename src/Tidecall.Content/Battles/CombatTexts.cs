/*
 * Defines how damage, healing, skill names and similar words look and move over a fighter, and
 * which text keys they use. Build fills one settings object with five styles. Four come from
 * Rising and one from Sliding; both start from the piece that Text makes, add a widget with its
 * motion, and wrap it through Pooled. A widget moves the root, while the pop at the start scales
 * the label inside it.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Battles;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Battles;

/// <summary>The five looks of the numbers and words over fighters.</summary>
public sealed class CombatTexts : IContentModule
{
    public void Build(ContentWriter content) => content.Settings(new DamageTextPoolSettings
    {
        RegularTextStyle = Rising(TextRole.Damage, new(0, 90, 0)),
        NegativeEmphasisTextStyle = Rising(TextRole.Damage.Sized(84).In(Color.Hex(0xFFD23E)), new(24, 120, 0), pop: 1.7f, seconds: 0.7f),
        PositiveEmphasisTextStyle =
            Rising(TextRole.Damage.Sized(50).In(Palette.BetterOnNavy), new(30, 60, 0), seconds: 0.7f, aside: 100),
        PlayerDamage = Sliding(TextRole.Damage.Sized(50).In(Color.Hex(0xFF8570))),
        SkillTextStyle = Rising<SkillTextWidget>(
            TextRole.Outlined(36, outline: 5, drop: 4).In(Color.Hex(0xBFF4FF)), new(0, 36, 0), pop: 1.3f, seconds: 1.1f),
        RegularText = new() { KeyName = "Combat_Regular" },
        CriticalText = new() { KeyName = "Combat_Critical" },
        HealText = new() { KeyName = "Combat_Heal" },
        BlockedText = new() { KeyName = "Combat_Blocked" },
        EvadedText = new() { KeyName = "Combat_Evaded" },
    });

    /// <param name="aside">How far right of the others it starts.</param>
    private static DamageTextPoolSettings.PoolSettingsPair Rising(
        TextRole role, Vector3 way, float pop = 1.3f, float seconds = 0.55f, float aside = 0) =>
        Rising<DamageTextWidget>(role, way, pop, seconds, aside);

    /// <summary>
    /// T selects the widget, so that skill names can have their own type while sharing the motion
    /// of the numbers.
    /// </summary>
    private static DamageTextPoolSettings.PoolSettingsPair Rising<T>(
        TextRole role, Vector3 way, float pop, float seconds, float aside = 0)
        where T : DamageTextWidget, new()
    {
        var (root, group, label) = Text(role, pop, aside);
        // The curve runs over a share of the duration and stays at 0 until the last 0.15 s. With
        // 0.55 s that is 1 - 0.15 / 0.55, about 0.73, so the text stands for 0.4 s and then flies
        // off. The duration must be longer than 0.15 s, or the middle key would fall before the
        // first.
        return Pooled(root.Add(new T
        {
            CanvasGroup = group, TextComponent = label, AnimationDuration = seconds, FadeOutDelay = 0, FlyoffOffset = way,
            FlyoffEase = Curve.Linear((0, 0), (1 - 0.15f / seconds, 0), (1, 1)),
        }));
    }

    private static DamageTextPoolSettings.PoolSettingsPair Sliding(TextRole role)
    {
        var (root, group, label) = Text(role, pop: 1.3f);
        // The slide takes the whole duration. Most of the way left, 80 of 110, is covered in the
        // first 35 percent, about 0.19 s.
        return Pooled(root.Add(new DamageTextWidget
        {
            CanvasGroup = group, TextComponent = label, Animation = DamageTextWidget.AnimationType.SlideLeft,
            AnimationDuration = 0.55f, SlideDuration = 0.55f,
            SlideX = Curve.Smooth((0, 0), (0.35f, -80), (1, -110)), SlideY = Curve.Smooth((0, -10), (0.3f, 8), (1, -70)),
        }));
    }

    private static (UiRect Root, UiGroup Group, Label Label) Text(TextRole role, float pop, float aside = 0)
    {
        var root = Piece("Combat text", 400, 100);
        // The shift to the side is applied to the label, which leaves the root's own position to
        // the widget.
        var label = root.Label(role with { Fit = TextFit.Overflow }, At(aside, 0, 400, 100));
        // Plays whenever the piece is switched on, so a text taken from the pool again pops again.
        root.AddTimeline(new ClipBuilder("Pop").Scale("Label", (0, pop), (0.1f, 1)), playOnEnable: true);
        return (root, root.Add(new UiGroup()), label);
    }

    /// <summary>
    /// Six pieces for each look, thirty over the five.
    /// </summary>
    private static DamageTextPoolSettings.PoolSettingsPair Pooled(DamageTextWidget template) => new() { Template = template, PoolSize = 6 };
}
