/*
 * Answers stat queries from two arrays indexed by the number of the StatType: base values set once
 * by the constructor, and running sums of modifiers. AddModifier adds to a sum and hands out a
 * token that later subtracts the same amount, so modifiers can end in any order.
 */
namespace Tidecall.Battle;

/// <summary>A stat is its base value plus the sum of its modifiers.</summary>
public sealed class StatManager
{
    private static readonly int StatCount = Enum.GetValues<StatType>().Length;

    private readonly int[] baseValues = new int[StatCount];
    private readonly int[] modifiers = new int[StatCount];
    private readonly BattlePool pool;

    public StatManager(StatData ownerData, BattlePool pool)
    {
        this.pool = pool;
        Array.Fill(baseValues, 1);
        foreach (var (stat, value) in ownerData.Stats)
        {
            // A number outside the enum would miss the arrays, so its pair is skipped.
            if (Enum.IsDefined(stat))
                baseValues[(int)stat] = value;
        }
    }

    public int GetBaseStatValue(StatType stat) => baseValues[(int)stat];

    public int GetModifiersForStat(StatType stat) => modifiers[(int)stat];

    /// <summary>
    /// A base of 100 with modifiers 20 and -50 gives 70; nothing keeps the result above 0.
    /// </summary>
    public int GetStatValue(StatType stat) => GetBaseStatValue(stat) + GetModifiersForStat(stat);

    public ModifierToken AddModifier(StatType stat, int value)
    {
        modifiers[(int)stat] += value;
        var token = pool.New<AdditiveStatModifier>();
        (token.Owner, token.Stat, token.Value) = (this, stat, value);
        return token;
    }

    private sealed class AdditiveStatModifier : ModifierToken
    {
        public StatManager Owner { get; set; } = null!;
        public StatType Stat { get; set; }
        public int Value { get; set; }

        protected override void Remove() => Owner.modifiers[(int)Stat] -= Value;
    }
}
