using System.Buffers;
using System.Runtime.CompilerServices;

namespace Tidecall.Engine;

/// <summary>
/// Particles of one kind, drawn from the effect atlas in the camera's one batch. Switching the component off only hides them;
/// switching its object off ends them.
/// </summary>
public sealed partial class ParticleSystem : Renderer, IStepped, IVerified
{
    private const int MostParticles = 10_000;

    private readonly List<ParticleSystem> followers = [];
    private Particle[] particles = [];
    private int count;
    private Dice dice;
    private float time, owed;
    private Vector3? lastPosition;

    /// <summary>
    /// It has stopped emitting and its last particle is gone, as are those of the systems it started that end by themselves.
    /// </summary>
    public event Action<ParticleSystem>? Stopped;

    /// <summary>The length of one cycle of emitting.</summary>
    [Authored]
    public float Duration { get; set; } = 1;

    /// <summary>Switched off while it runs, the system ends with the present cycle.</summary>
    [Authored]
    public bool IsLooping { get; set; }

    /// <summary>Whether it plays whenever its object becomes active.</summary>
    public bool PlaysOnEnable { get; init; } = true;

    public float Delay { get; init; }

    /// <summary>Particles a second.</summary>
    [Authored]
    public float Rate { get; set; }

    /// <summary>Particles for each metre that its object moves.</summary>
    public float RatePerMetre { get; init; }

    public Burst[] Bursts { get; init; } = [];

    public int MaxParticles { get; init; } = 500;

    /// <summary>Every play starts from this seed; when it is 0 each play takes a new one.</summary>
    [Authored]
    public int RandomSeed { get; set; }

    /// <summary>The seed of the latest play.</summary>
    public int UsedSeed { get; private set; }

    public bool IsEmitting { get; private set; }

    /// <summary>From a play until <see cref="Stopped"/>.</summary>
    public bool IsPlaying { get; private set; }

    public ReadOnlySpan<Particle> Particles => particles.AsSpan(0, count);

    /// <summary>Of all its particles, when it is full.</summary>
    internal long MostBytes => (long)MaxParticles * Unsafe.SizeOf<Particle>();

    public void Verify() => InvalidDataException.ThrowIf(MaxParticles is < 0 or > MostParticles);

    /// <summary>Starts emitting from the beginning of a cycle; living particles stay. An inactive system does not play.</summary>
    public void Play(bool withChildren = true)
    {
        Begin();
        followers.Clear();
        if (!withChildren)
            return;

        Object.GetAllBelow(into: followers).Remove(this);
        foreach (var follower in followers)
            follower.Begin();
    }

    /// <summary>Stops emitting; living particles live out their time unless they are cleared.</summary>
    public void Stop(bool withChildren = true, bool clear = false)
    {
        if (withChildren)
        {
            Object.ForEachBelow(clear, static (ParticleSystem system, bool clear) => system.Stop(withChildren: false, clear));
            return;
        }

        IsEmitting = false;
        count = clear ? 0 : count;
    }

    void IStepped.Step(float deltaTime)
    {
        if (!this.Exists() || !Object.IsLive)
        {
            End();
            return;
        }

        var world = Object.LocalToWorld;
        var scale = IsLocal ? 1 : world.X.Length();
        for (var i = count - 1; i >= 0; i--)
        {
            particles[i].Age += deltaTime;
            if (particles[i].Age < particles[i].Lifetime)
                Move(ref particles[i], deltaTime, scale);
            else
                particles[i] = particles[--count];
        }

        if (IsEmitting)
            Emit(world, deltaTime);
        if (IsEmitting || count > 0 || followers.Exists(static system => system.IsPlaying && !(system.IsLooping && system.IsEmitting)))
            return;

        End();
        Stopped?.Invoke(this);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (PlaysOnEnable && !IsPlaying)
            Begin();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        count = 0;
        MoveInto([]);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (!this.Exists() || !Object.IsLive)
            End();
    }

    private void Begin()
    {
        if (!Object.IsLive)
            return;

        if (!IsPlaying)
            RenderWorld.Current.ParticleSystems.Add(this);
        UsedSeed = RandomSeed != 0 ? RandomSeed : Rng.Range(1, int.MaxValue);
        (dice, time, owed, lastPosition) = (new Dice(UsedSeed), -Delay, 0, null);
        IsPlaying = IsEmitting = true;
    }

    private void End()
    {
        if (IsPlaying)
            RenderWorld.Current.ParticleSystems.Remove(this);
        IsPlaying = IsEmitting = false;
        count = 0;
        MoveInto([]);
    }

    private void Emit(in Matrix4x4 world, float deltaTime)
    {
        var moved = world.Translation - (lastPosition ?? world.Translation);
        lastPosition = world.Translation;

        var before = time;
        time += deltaTime;
        if (time <= 0)
            return;

        owed += Rate * ((IsLooping ? time : MathF.Min(time, Duration)) - MathF.Max(before, 0)) + RatePerMetre * moved.Length();
        var due = (int)owed;
        owed -= due;
        for (var i = 0; i < due && count < MaxParticles; i++)
            Add(Bear(world, moved * i / due));

        FireBursts(world, before, time);
        if (time < Duration)
            return;

        IsEmitting = IsLooping && Duration > 0;
        if (IsEmitting)
            FireBursts(world, 0, time %= Duration);
    }

    private void FireBursts(in Matrix4x4 world, float from, float until)
    {
        foreach (var burst in Bursts)
        {
            var isDue = burst.Time >= from && burst.Time < until;
            for (var i = 0; isDue && i < burst.Count && count < MaxParticles; i++)
                Add(Bear(world, Vector3.Zero));
        }
    }

    private void Add(in Particle particle)
    {
        if (count == particles.Length)
            MoveInto(ArrayPool<Particle>.Shared.Rent(Math.Max(16, count * 2)));
        particles[count++] = particle;
    }

    // The arrays are borrowed for one play, because most systems show one blow and then lie idle.
    private void MoveInto(Particle[] room)
    {
        Particles.CopyTo(room);
        if (particles.Length > 0)
            ArrayPool<Particle>.Shared.Return(particles);
        particles = room;
    }
}
