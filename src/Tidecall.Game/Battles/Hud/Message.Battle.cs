using static Tidecall.Game.Battles.DamageTextPoolSettings;

public static partial class Message
{
    public static partial class Battle
    {
        /// <param name="CombatTextOffset">From the defender's health bar, in the units of the canvas.</param>
        /// <param name="Value">An amount, a skill's name, or nothing.</param>
        public sealed record ShowCombatText(
            string DefenderID, Vector3 CombatTextOffset, CombatTextStyle Style, CombatTextType TextType, object? Value);
    }
}
