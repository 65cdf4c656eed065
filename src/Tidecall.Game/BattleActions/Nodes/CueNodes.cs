using Tidecall.Game.Audio;
using Tidecall.Game.Common;
using Tidecall.Game.Navigation;
using Tidecall.Game.World;

namespace Tidecall.Game.BattleActions;

/// <summary>Plays a track that it links or, so that graphs need not carry their sounds, one of the sound bank by its name.</summary>
public sealed class PlaySingleSoundNode : FlowNode
{
    private Func<GenericActionExecutor, CancellationToken, Task>? play;

    public AudioTrack? AudioTrack { get; init; }
    public string TrackName { get; init; } = "";

    public override IActionExecutor GetExecutor() => new GenericActionExecutor(play ??= Play);

    private Task Play(GenericActionExecutor services, CancellationToken token)
    {
        if (AudioTrack is null && TrackName.Length > 0)
            services.AudioService.Play(TrackName, AudioVolumeGroups.Main);
        else
            services.AudioService.Play(Need(AudioTrack, "trying to play null AudioTrack!"), AudioVolumeGroups.Main);
        return Task.CompletedTask;
    }
}

public sealed class ShowBossIntroTitleUI : FlowNode
{
    public override IActionExecutor GetExecutor() =>
        AtOnce(services => services.ScreenManager.SendMessageToItem(SMItem.SMScreen.BoatingScreen, new ShowBossIntroTitleArgument()));
}

/// <summary>Stands where the blow of an attack graph lands, and does nothing.</summary>
public sealed class MarkHitNode : NOPNode;

/// <summary>Aims a spawned <see cref="SkillVFX"/> at a point, or at an object.</summary>
public sealed class InitVFX : BaseSceneObjectNode
{
    [Input, Authored] public Vector3 Source { get; set; }
    [Input, Authored] public Vector3 Target { get; set; }
    public bool UseTransformsInstead { get; init; }
    [Input] public SceneObject? SourceObject { get; set; }
    [Input] public SceneObject? TargetObject { get; set; }
    [Input] public object? AdditionalParameters { get; set; }

    protected override void Apply(SceneObject effect)
    {
        List<object>? parameters = AdditionalParameters is null ? null : [AdditionalParameters];
        if (!UseTransformsInstead)
        {
            effect.Require<SkillVFX>().Init(Target, Source, parameters);
            return;
        }

        var (origin, target) = (Need(SourceObject, "Missing sourceObject!"), Need(TargetObject, "Missing targetObject!"));
        effect.Require<SkillVFX>().Init(target, origin, parameters);
    }
}

/// <summary>Aims a spawned <see cref="SkillVFX"/> at several points.</summary>
public sealed class InitVFXList : BaseSceneObjectNode
{
    [Input, Authored] public Vector3 Source { get; set; }
    [Input] public List<Vector3>? Target { get; set; }

    protected override void Apply(SceneObject effect) => effect.Require<SkillVFX>().Init(Need(Target, "Missing target!"), Source);
}

/// <summary>A note for whoever reads the graph; it writes nothing.</summary>
public abstract class BaseDebugNode : NOPNode
{
    public enum LogType { Message, Warning, Error }

    public LogType ShowAs { get; init; } = LogType.Error;
}

public sealed class DebugNode : BaseDebugNode
{
    [Input, Authored] public string StringLog { get; set; } = "";
}

public sealed class DebugObjectNode : BaseDebugNode
{
    [Input] public object? ToLog { get; set; }
}
