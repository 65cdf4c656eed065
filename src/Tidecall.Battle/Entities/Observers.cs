/*
 * Lets an observer follow just the values it cares for: an entity tests at each call which of
 * these interfaces the observer implements, and skips it for the others.
 */
namespace Tidecall.Battle;

public interface IEntityObserver
{
    string EntityID { get; }
}

public interface IEntityPositionObserver : IEntityObserver
{
    void OnPositionChanged(Vector2d position);
}

public interface IEntityHealthObserver : IEntityObserver
{
    void OnMaxHPModified(int maxHP);

    void OnHPModified(int hp);
}

public interface IEntityEnergyObserver : IEntityObserver
{
    void OnMaxEnergyModified(int maxEnergy);

    void OnEnergyModified(int energy);

    void OnSkillIndexChanged(int skillIndex);
}

public interface IEntityFocusObserver : IEntityObserver
{
    void OnFocusPositionChanged(Vector2d position);
}
