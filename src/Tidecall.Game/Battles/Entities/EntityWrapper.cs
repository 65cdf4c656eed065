/*
 * Keeps the last health, energy and place that the simulation reported for an entity and turns
 * changes into messages for the boating page, lifecycle animations and movement. Values are stored
 * whether or not a bar is shown, but updates for the bar are sent only while it is. StartCombat
 * lets Update glide the node, and EndCombat stops that. Kill and Revive look at the stored HP, so
 * it matters whether they are called before or after a new value is stored.
 */
using Tidecall.Battle;
using Tidecall.Game.BattleActions;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Battles;

/// <summary>Mirrors one entity of the simulation on the object that shows it, for one battle.</summary>
public abstract class EntityWrapper(SceneObject sceneNode, string entityID)
    : IEntityHealthObserver, IEntityEnergyObserver, IEntityPositionObserver, IEntityFocusObserver
{
    /// <summary>
    /// Differs from 0, so that HP &lt; 1 covers both the dead and those not heard of yet, while HP
    /// == 0 means a reported death.
    /// </summary>
    private const int Unreported = -1;

    /// <summary>
    /// Looked up once, so the model must already hang under the object when the wrapper is made.
    /// </summary>
    private readonly DamageFeedbackHandler? damageHandler = sceneNode.GetBelow<DamageFeedbackHandler>();

    [Inject] private readonly ScreenManager screenManager = null!;

    private Vector3 targetPosition;
    private bool isHealthBarEnabled, isBattleRunning;

    public SceneObject SceneNode => sceneNode;
    public string EntityID => entityID;

    public int HP { get; private set; } = Unreported;
    public int MaxHP { get; private set; } = Unreported;
    public int Energy { get; private set; } = Unreported;
    public int MaxEnergy { get; private set; } = Unreported;
    public int SkillIndex { get; private set; } = Unreported;

    public float HPRatio => Ratio(HP, MaxHP);
    public float EnergyRatio => Ratio(Energy, MaxEnergy);

    public bool IsPlayingLifecycleAnim => Handler?.IsPlayingLifecycleAnim ?? false;

    protected abstract HealthBarController.UIBarTypeEnum BarType { get; }

    protected virtual BarOwner Owner => default;

    private DamageFeedbackHandler? Handler => damageHandler.Exists() ? damageHandler : null;

    public void OnMaxHPModified(int maxHP) => MaxHP = maxHP;

    public void OnHPModified(int hp)
    {
        // The bar goes first, so that no update is sent for it below. Kill still sees the old HP:
        // going from 30 to 0 plays the death, while a second report of 0 finds HP at 0 and does
        // nothing more.
        if (hp < 1)
        {
            HideHealthBar();

            // Whoever is dead when we first hear of them died before we joined.
            Kill(silent: HP == Unreported && hp == 0);
        }

        HP = hp;
        if (isHealthBarEnabled)
            Send(new UpdateHealthBarArgument(EntityID, HPRatio));
    }

    public void OnMaxEnergyModified(int maxEnergy) => MaxEnergy = maxEnergy;

    public void OnEnergyModified(int energy)
    {
        Energy = energy;
        if (isHealthBarEnabled)
            Send(new UpdateSkillBarArgument(EntityID, EnergyRatio));
    }

    public void OnSkillIndexChanged(int skillIndex) => SkillIndex = skillIndex;

    public virtual void OnPositionChanged(Vector2d position) => targetPosition = ToScene(position);

    public virtual void OnFocusPositionChanged(Vector2d position)
    {
    }

    public abstract void PrepareForCombat(Vector2d position, float timeToCombat);

    /// <summary>
    /// Starts from where the node stands; otherwise Update would pull it toward an older target
    /// until the next report.
    /// </summary>
    public void StartCombat() => (targetPosition, isBattleRunning) = (SceneNode.LocalPosition, true);

    public virtual void EndCombat() => isBattleRunning = false;

    /// <summary>Glides toward the place that the simulation reported last.</summary>
    public void Update()
    {
        if (!isBattleRunning)
            return;

        // A frame a quarter as long as a tick covers a quarter of the way still left, and one
        // longer than a tick covers it all without overshooting.
        var share = Math.Clamp(Clock.DeltaTime / (float)BattleManagerCore.FixedTick, 0, 1);
        SceneNode.LocalPosition = Vector3.Lerp(SceneNode.LocalPosition, targetPosition, share);
    }

    public void ShowHealthBar(bool forceShow)
    {
        if (HP < 1 || isHealthBarEnabled)
            return;

        isHealthBarEnabled = true;
        // MaxEnergy has to be reported before this, since an unreported one leaves out the skill
        // bar.
        Send(new ShowHealthBarArgument(EntityID, SceneNode, BarType, forceShow, HasSkillBar: MaxEnergy > 0) { Owner = Owner });

        // A new bar is full, which is not so in a fight that was joined late.
        if (HP < MaxHP)
            Send(new UpdateHealthBarArgument(EntityID, HPRatio));
    }

    public void HideHealthBar()
    {
        if (!isHealthBarEnabled)
            return;

        isHealthBarEnabled = false;
        Send(new HideHealthBarArgument(EntityID));
    }

    public void Kill(bool silent)
    {
        if (silent)
            BattleActionSystemHelper.SetRenderersState(SceneNode, false);
        else if (HP != 0)
            Handler?.Kill();
    }

    public virtual void Revive(bool silent)
    {
        BattleActionSystemHelper.SetRenderersState(SceneNode, true);
        // The living just get their renderers back; the spawn effect is for the dead and for those
        // whose HP is not yet reported.
        if (!silent && HP < 1)
            Handler?.Revive();
    }

    public void Celebrate()
    {
        if (HP > 0)
            Handler?.Celebrate();
    }

    public virtual void BossIntro() => Handler?.BossIntro();

    public virtual void UnspawnOnPlayerLose(SceneObject target) => Handler?.UnspawnOnPlayerLose(target);

    public void UnspawnOnPlayerWin(SceneObject target) => Handler?.UnspawnOnPlayerWin(target);

    protected static Vector3 ToScene(Vector2d position) => new((float)position.X, 0, (float)position.Y);

    /// <summary>
    /// 30 of 120 gives 0.25; a maximum of 0 or Unreported gives 0 instead of being divided by.
    /// </summary>
    private static float Ratio(int value, int maximum) => maximum > 0 ? Math.Clamp((float)value / maximum, 0, 1) : 0;

    private void Send(object message) => screenManager.EnqueueSendMessageToItem(SMItem.SMScreen.BoatingScreen, message);
}
