/*
 * Times an entity's attacks and runs the skills they start. Each tick first advances the timer and
 * may attack, then ticks the active skills, so a skill started in a tick also gets its first step
 * in it. The rotation holds prototypes that are read only for ID and energy cost; what runs is a
 * clone from SkillManager, which must have its skills before this is constructed. SkillIndex,
 * Energy and MaxEnergy live on the owner, not here.
 */
namespace Tidecall.Battle;

/// <summary>An entity's attack timer and rotation: regular attacks charge energy, special skills spend it.</summary>
public sealed class SkillsController
{
    private const double AttackSequenceMaxInterval = 5000;
    private const double AttackSequenceBreakerMaxInterval = 0.2;

    private readonly BattleContext battleContext;
    private readonly Entity owner;
    private readonly ParameterSet parameterSet;
    private readonly ISkillInformation[] rotation;
    private readonly ISkillInformation regularAttack;
    private readonly List<Skill> activeSkills;
    private double attackTimer;
    private double attackSpeed;
    private uint attackLockCounter;

    public SkillsController(Entity owner, BattleContext battleContext, ParameterSet parameterSet, EntityData data)
    {
        this.owner = owner;
        this.battleContext = battleContext;
        this.parameterSet = parameterSet;
        activeSkills = battleContext.Pool.NewList<Skill>();

        var skills = battleContext.SkillManager;
        regularAttack = skills.GetSkillInformation(data.RegularAttackSkillId)
            ?? throw new ArgumentException($"{data.ID} has no regular attack.", nameof(data));
        // Null and unknown IDs drop out, so SkillIndex counts only the skills that were found, in
        // data order.
        rotation = [.. (data.SkillsIds ?? []).OfType<string>().Select(skills.GetSkillInformation).OfType<ISkillInformation>()];
        if (rotation.Length > 0)
            ChooseNextSkill();

        attackSpeed = regularAttack.AttackSpeed;
        // A random head start spreads first attacks: with a speed of 2, a draw of 0.25 starts the
        // timer at 0.5 and leaves 1.5 seconds to wait.
        attackTimer = battleContext.Random.NextDouble() * attackSpeed;
    }

    public void Tick(double dt)
    {
        if (attackLockCounter == 0)
        {
            // The timer stands still while a special skill runs, so the wait for the next attack
            // resumes only after that skill is removed.
            if (attackTimer < AttackSequenceMaxInterval && !IsSpecialSkillActive())
                attackTimer += dt;
            if (attackTimer >= attackSpeed)
                Attack();
        }

        // As on the server, the walk ends at the first removal: skills behind it miss this tick.
        for (var i = 0; i < activeSkills.Count; i++)
        {
            if (!activeSkills[i].Running)
            {
                // Gives back the parameter clone made in Attack, so the skill must leave the list
                // in the same step and not be ticked again.
                activeSkills[i].Release(battleContext.Pool);
                activeSkills.RemoveAt(i);
                return;
            }

            activeSkills[i].Tick(dt);
        }
    }

    public void LockAttack()
    {
        attackLockCounter++;
        foreach (var skill in activeSkills)
            skill.Interrupt();
    }

    /// <summary>An unlock without a lock wraps round and locks for good, as it does on the server.</summary>
    public void UnlockAttack() => attackLockCounter--;

    private bool IsSpecialSkillActive()
    {
        foreach (var skill in activeSkills)
        {
            if (skill.ID != regularAttack.ID)
                return true;
        }

        return false;
    }

    private void Attack()
    {
        var isCharged = rotation.Length > 0 && owner.Energy >= owner.MaxEnergy;
        var parameters = parameterSet.Clone(battleContext.Pool);
        // The clone is taken before ChooseNextSkill moves SkillIndex; the other way round, the
        // entity would use the skill after the one it had charged.
        var skill = battleContext.SkillManager.GetSkill((isCharged ? rotation[owner.SkillIndex] : regularAttack).ID, parameters)!;
        if (isCharged)
        {
            ChooseNextSkill();
            owner.Energy = 0;
        }
        else if (rotation.Length > 0)
        {
            owner.Energy++;
        }

        skill.Execute();
        // Listed before the message goes out, so a listener that calls LockAttack interrupts this
        // skill too.
        activeSkills.Add(skill);
        var used = battleContext.Pool.New<SkillUsedEvent>();
        (used.Entity, used.Skill, used.IsRegularAttack) = (owner, skill, skill.ID == regularAttack.ID);
        battleContext.MessageHub.PublishMessage(used);
        attackTimer = battleContext.Random.NextDouble() * AttackSequenceBreakerMaxInterval;
        attackSpeed = skill.AttackSpeed;
    }

    private void ChooseNextSkill()
    {
        // Wraps at the end: with three skills, index 2 is followed by 0. The rotation must not be
        // empty, or the remainder divides by zero.
        owner.SkillIndex = (owner.SkillIndex + 1) % rotation.Length;
        owner.MaxEnergy = rotation[owner.SkillIndex].RequiredEnergyPoints;
    }
}
