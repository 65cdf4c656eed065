/*
 * Gathers the skills of heroes, monsters and bosses into one list and builds battles from it.
 * Battle collects the ids that the entities of both teams carry, picks those skills out of All and
 * compiles only them. RegularAttacks must stay above All, because static properties are
 * initialised in textual order and All spreads it.
 */
using Tidecall.Battle;

namespace Tidecall.Content.Combat;

public static class Skills
{
    public static IReadOnlyList<SkillSpec> RegularAttacks { get; } =
    [
        .. HeroClasses.All.Select(hero => hero.Body.RegularAttack),
        .. Monsters.All.Select(monster => monster.Body.RegularAttack),
        .. Bosses.All.Select(boss => boss.Body.RegularAttack).DistinctBy(attack => attack.Id),
    ];

    public static IReadOnlyList<SkillSpec> All { get; } =
        [.. RegularAttacks, .. HeroClasses.All.SelectMany(hero => hero.Skills), .. BossSkills.All];

    /// <summary>A battle between two teams made from the rosters, with every skill at level 1.</summary>
    public static BattleData Battle(IEnumerable<EntityData> crew, EnemyTeam enemies, int seed)
    {
        var players = new TeamData { Entities = [.. crew], TeamLayouterJSON = Formations.Player };
        var foes = enemies.ToTeamData();
        // SkillsIds may be empty but not null. IntersectBy below yields an id once, however many
        // entities share it, so ToDictionary meets no duplicate key; an id that All lacks is left
        // out without an error.
        var used = players.Entities.Concat(foes.Entities).SelectMany(entity => entity.SkillsIds!.Append(entity.RegularAttackSkillId));
        return new BattleData
        {
            PlayerTeamData = players,
            EnemyTeamData = foes,
            RngSeed = seed,
            SkillsData = All.IntersectBy(used, skill => skill.Id)
                .ToDictionary(skill => skill.Id, skill => new SkillContainer(skill.Compile())),
            SharedActionsData = SharedSequences.All,
        };
    }
}
