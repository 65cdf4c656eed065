/*
 * Enabling returns to the calm-water settings, records where the objects stand and allocates one
 * slot per object in the shared arrays. Each late update then publishes positions in
 * `SamplePoints` and applies what the sampler left in `Heights` and `Normals`. Battle messages
 * only choose which pair of dampenings is used. `BuoyantManagerParent` fills `Objects` from its
 * children before that setup.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Attic;

/// <summary>Holds objects at the water's level, and lets them follow sampled heights and normals, more calmly in a boss fight.</summary>
public class BuoyantManager
    : ComponentSubscriber, IMessageReceiver<Message.Battle.BattleStarted>, IMessageReceiver<Message.Battle.BattleEnded>
{
    private bool isBoss;

    public float HeightDampening { get; init; } = 2;

    public float NormalDampening { get; init; }

    public float BossHeightDampening { get; init; } = 2;

    public float BossNormalDampening { get; init; }

    public float WaterLevelOffset { get; init; }

    [Authored]
    public SceneObject[] Objects { get; set; } = [];

    /// <summary>Where the objects stood when the group was set up.</summary>
    public Vector3[] Voxels { get; private set; } = [];

    /// <summary>Where they stand now, for whoever samples the water.</summary>
    public Vector3[] SamplePoints { get; private set; } = [];

    /// <summary>Filled by the sampler; only y counts.</summary>
    public Vector3[] Heights { get; private set; } = [];

    /// <summary>Filled by the sampler; zero leaves an object's rotation alone.</summary>
    public Vector3[] Normals { get; private set; } = [];

    public virtual void Init()
    {
        SetupVoxels();
        SetupData();
    }

    public void SetupVoxels() => Voxels = [.. Objects.Select(item => item.Position)];

    /// <summary>
    /// The arrays match `Objects` by index, so run this again after replacing `Objects`. Fresh
    /// slots are zero: until the sampler writes, objects rest at `WaterLevelOffset` and keep their
    /// rotation.
    /// </summary>
    public void SetupData() =>
        (SamplePoints, Heights, Normals) = (new Vector3[Objects.Length], new Vector3[Objects.Length], new Vector3[Objects.Length]);

    /// <summary>
    /// The update loop runs over `SamplePoints`, so emptying it halts all movement until the next
    /// `SetupData`.
    /// </summary>
    public void CleanUp() => SamplePoints = [];

    public void ChangeState(bool boss) => isBoss = boss;

    public void ChangeToBoss() => ChangeState(true);

    public void ChangeToNormal() => ChangeState(false);

    public MessageAction OnMessageReceived(Message.Battle.BattleStarted message, bool consumed)
    {
        // An ordinary battle leaves the flag as it was.
        isBoss |= message.BattleInfo.IsBossBattle;
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleEnded message, bool consumed)
    {
        // Only the end of a boss battle clears the flag: for an ordinary one the right side is
        // true and changes nothing.
        isBoss &= !message.BattleInfo.IsBossBattle;
        return MessageAction.Ignored;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ChangeToNormal();
        Init();
    }

    protected override void OnLateUpdate()
    {
        var (heightDampening, turnDampening) = isBoss ? (BossHeightDampening, BossNormalDampening) : (HeightDampening, NormalDampening);
        for (var i = 0; i < SamplePoints.Length; i++)
        {
            var item = Objects[i];
            if (!item.Exists())
                continue;

            SamplePoints[i] = item.Position;
            // The height is set outright, not eased. With a dampening of 2 a sampled height of 3
            // lifts the object by 3 / (2 + 1) = 1.
            item.Position = item.Position with { Y = WaterLevelOffset + Heights[i].Y / (heightDampening + 1) };
            if (Normals[i] != Vector3.Zero)
                item.Rotation =
                    Rotations.Look(item.Forward, Vector3.Lerp(item.Up, Normals[i].Normalized(), Clock.DeltaTime / (turnDampening + 1)));
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CleanUp();
    }
}

/// <summary>Floats its own children.</summary>
public sealed class BuoyantManagerParent : BuoyantManager
{
    public bool OnlyFirstChild { get; init; }

    public override void Init()
    {
        // This must come before the base setup, which sizes its arrays by `Objects`.
        Objects = [.. Object.Children.Take(OnlyFirstChild ? 1 : int.MaxValue)];
        base.Init();
    }
}
