namespace Tidecall.Battle;

[RPGEngineObject]
public interface IMoveBehaviour
{
    void SetOwner(Entity owner);

    void Update(double dt);

    /// <summary>Whether the owner may attack its focus now.</summary>
    bool IsInRange();

    double GetAttackDistance();

    /// <summary>Whether a timed move is under way, during which the owner doesn't attack.</summary>
    bool IsMoving();

    /// <summary>Starts or re-arms the movement towards the focus.</summary>
    void UpdateMovement();
}

/// <summary>Provides the timed move: straight, eased in and out, and neither re-aimed nor interrupted.</summary>
public abstract class MoveBehaviourBase : IMoveBehaviour
{
    protected const double DistanceTolerance = 0.01;

    private double moveTimer;
    private double moveTime;
    private bool isMoving;
    private Vector2d startPos;
    private Vector2d targetTranslation;

    protected Entity Owner { get; private set; } = null!;

    public void SetOwner(Entity owner) => Owner = owner;

    public virtual void Update(double dt)
    {
        if (!isMoving || Owner.IsDead)
            return;

        moveTimer = Math.Min(moveTimer + dt, moveTime);
        var progress = moveTimer / moveTime;
        var doubled = progress + progress;
        var eased = progress < 0.5 ? progress * doubled : 1 + (2 - doubled) * (2 - doubled) * -0.5;
        Owner.Position = startPos + targetTranslation * eased;
        if (moveTimer >= moveTime)
            isMoving = false;
    }

    public bool IsMoving() => isMoving;

    public abstract bool IsInRange();

    public abstract double GetAttackDistance();

    public abstract void UpdateMovement();

    protected void Move(Vector2d target, double time)
    {
        moveTimer = 0;
        moveTime = time;
        isMoving = true;
        startPos = Owner.Position;
        targetTranslation = target - startPos;
    }
}
