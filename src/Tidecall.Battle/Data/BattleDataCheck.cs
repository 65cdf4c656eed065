/*
 * Checks battle data before anything is built from it and returns the first fault as text, or null
 * when none is found. Missing teams come first, since the later loops need both lists, then each
 * entity, then the skills.
 */
namespace Tidecall.Battle;

/// <summary>Finds what would make a battle fail while it is being built.</summary>
internal static class BattleDataCheck
{
    public static string? FindFault(BattleData data)
    {
        if (data.PlayerTeamData?.Entities is not { } players || data.EnemyTeamData?.Entities is not { } enemies)
            return "a team is missing.";

        foreach (var entity in players.Concat(enemies))
        {
            if (entity.RegularAttackSkillId is null || !data.SkillsData.ContainsKey(entity.RegularAttackSkillId))
                return $"the regular attack '{entity.RegularAttackSkillId}' of {entity.ID} is not among the skills.";
            if (entity.StatData is null || entity.ListFocusBehaviours is null)
                return $"{entity.ID} has no stats or no list of focus behaviours.";
        }

        foreach (var (id, skill) in data.SkillsData)
        {
            // Both properties parse their text when read, so reading them is the test: an energy
            // of "1.5" raises a FormatException, one of "99999999999" an OverflowException.
            try
            {
                _ = (skill.AttackSpeed, skill.RequiredEnergyPoints);
            }
            catch (Exception failure) when (failure is FormatException or OverflowException)
            {
                return $"the attack speed or required energy of skill '{id}' is not a number.";
            }
        }

        return null;
    }
}
