using Tidecall.Game.Audio;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Attic;

/// <summary>Plays when an animator enters its state.</summary>
public sealed class PlayAudioStateController : StateBehaviour
{
    public AudioTrack? AudioTrack { get; init; }

    public override void OnStateEntered(Animator animator) => Env.Di.TryResolve<AudioService>()?.Play(AudioTrack);
}
