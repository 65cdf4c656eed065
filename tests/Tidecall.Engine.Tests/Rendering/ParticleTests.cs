/*
 * Runs particle systems in a test host for a set time and looks at how many particles live, where
 * they are and whether the system still plays. Add puts a system on an object of its own and hands
 * it back. Places takes a snapshot of the positions, so that two systems can be compared exactly.
 */
namespace Tidecall.Engine.Tests.Rendering;

public sealed class ParticleTests : IDisposable
{
    private readonly TestHost host = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void ALoopThatIsSwitchedOffEndsWithItsCycleAndItsLastParticle()
    {
        var (system, stops) = (Add(new ParticleSystem { IsLooping = true, Duration = 1, Rate = 20, Lifetime = 0.5f }), 0);
        system.Stopped += _ => stops++;

        host.Run(2.2f);
        // 20 a second, each living 0.5 s, keeps about 10 alive. Switched off at 2.2 s, the loop
        // emits until its cycle ends at 3 s and the last particle dies near 3.5 s, between the two
        // checks at 3.3 and 4.3 s.
        Assert.InRange(system.Particles.Length, 9, 11);

        system.IsLooping = false;
        host.Run(1.1f);
        Assert.Equal(0, stops);
        host.Run(1);
        Assert.Equal(1, stops);
    }

    [Fact]
    public void AnEffectHasStoppedOnlyWhenTheSystemsBelowItHave()
    {
        var root = Add(new ParticleSystem { PlaysOnEnable = false, Duration = 0.1f });
        var smoke = new ParticleSystem { PlaysOnEnable = false, Duration = 0.1f, Bursts = [new(5)], Lifetime = 1 };
        root.Object.Add(new SceneObject("Smoke") { smoke });

        root.Play();
        host.Run(0.8f);
        Assert.True(root.IsPlaying && smoke.Particles.Length == 5);
        host.Run(0.4f);
        Assert.False(root.IsPlaying);
    }

    [Fact]
    public void TheSameSeedGivesTheSamePatternAndAReusedEffectStartsEmpty()
    {
        ParticleSystem Sparks(int seed) => Add(new ParticleSystem { RandomSeed = seed, Bursts = [new(8)], Speed = (1, 5) });
        // Seed 0 lets the system choose one, which UsedSeed then tells.
        var first = Sparks(0);
        var (twin, other) = (Sparks(first.UsedSeed), Sparks(0));

        host.Frames(10);
        Assert.Equal(Places(first), Places(twin));
        Assert.NotEqual(Places(first), Places(other));

        first.Object.Active = false;
        first.Object.Active = true;
        host.Frames();
        Assert.Equal(8, first.Particles.Length);
    }

    [Fact]
    public void WhatFindsNoRoomIsNeverMade()
    {
        ParticleSystem Fountain(params Burst[] bursts) => Add(new ParticleSystem
        {
            RandomSeed = 7, IsLooping = true, Lifetime = 0.5f, Speed = (1, 5), MaxParticles = 8, Bursts = bursts,
        });
        var (just, many) = (Fountain(new Burst(8)), Fountain(new Burst(8), new Burst(1000), new Burst(1000)));

        // The first 8 are dead after 0.5 s, so these come from a later burst. Had the refused 2000
        // used up random numbers, the places would differ.
        host.Run(1.2f);
        Assert.Equal(8, many.Particles.Length);
        Assert.Equal(Places(just), Places(many));
    }

    private static Vector3[] Places(ParticleSystem system) => [.. system.Particles.ToArray().Select(particle => particle.Position)];

    private ParticleSystem Add(ParticleSystem system) => host.Add(new SceneObject("Effect") { system }).Require<ParticleSystem>();
}
