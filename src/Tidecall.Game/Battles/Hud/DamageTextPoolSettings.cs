/*
 * Maps each combat text style to a widget template with a pool size, and each kind of text to its
 * localized words. DamageTextPoolManager asks for the styles when it starts and for the words
 * whenever it hands out a text. Style and kind are looked up separately, so they can be combined
 * freely.
 */
using Tidecall.Game.Localization;

namespace Tidecall.Game.Battles;

/// <summary>The look of each style of combat text, and the words of each kind.</summary>
public sealed class DamageTextPoolSettings : Asset
{
    /// <summary>
    /// The manager goes through all values of this enum, so a new one needs both a property and a
    /// case in GetTextStyle; without them its lookup gives null.
    /// </summary>
    public enum CombatTextStyle { Regular, NegativeEmphasis, PositiveEmphasis, PlayerDamage, Skill }

    public enum CombatTextType { RegularText, CriticalText, HealText, BlockedText, EvadedText }

    public PoolSettingsPair? RegularTextStyle { get; init; }
    public PoolSettingsPair? NegativeEmphasisTextStyle { get; init; }
    public PoolSettingsPair? PositiveEmphasisTextStyle { get; init; }
    public PoolSettingsPair? PlayerDamage { get; init; }
    public PoolSettingsPair? SkillTextStyle { get; init; }

    public LocalizationTextDataComplex? RegularText { get; init; }
    public LocalizationTextDataComplex? CriticalText { get; init; }
    public LocalizationTextDataComplex? HealText { get; init; }
    public LocalizationTextDataComplex? BlockedText { get; init; }
    public LocalizationTextDataComplex? EvadedText { get; init; }

    /// <summary>
    /// Null means either that the entry isn't set or that the value lies outside the enum.
    /// </summary>
    public PoolSettingsPair? GetTextStyle(CombatTextStyle style) => style switch
    {
        CombatTextStyle.Regular => RegularTextStyle,
        CombatTextStyle.NegativeEmphasis => NegativeEmphasisTextStyle,
        CombatTextStyle.PositiveEmphasis => PositiveEmphasisTextStyle,
        CombatTextStyle.PlayerDamage => PlayerDamage,
        CombatTextStyle.Skill => SkillTextStyle,
        _ => null,
    };

    /// <summary>
    /// On null the manager hands out no widget, so that text isn't shown.
    /// </summary>
    public LocalizationTextDataComplex? GetText(CombatTextType type) => type switch
    {
        CombatTextType.RegularText => RegularText,
        CombatTextType.CriticalText => CriticalText,
        CombatTextType.HealText => HealText,
        CombatTextType.BlockedText => BlockedText,
        CombatTextType.EvadedText => EvadedText,
        _ => null,
    };

    public sealed class PoolSettingsPair : IData
    {
        public DamageTextWidget Template { get; init; } = null!;
        /// <summary>
        /// Counts for one style alone, since each has its own pool.
        /// </summary>
        public int PoolSize { get; init; }
    }
}
