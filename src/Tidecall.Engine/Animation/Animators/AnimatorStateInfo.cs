namespace Tidecall.Engine;

/// <summary>A state as it plays. Normalised time 1 means played once; it goes on past 1.</summary>
public readonly record struct AnimatorStateInfo(int ShortNameHash, int FullPathHash, float Length, bool IsLooping, float NormalizedTime)
{
    /// <summary>By its short name, or by its full path: the layer's name, a dot and the short name.</summary>
    public bool IsName(string name) => Animator.Hash(name) is var hash && (hash == ShortNameHash || hash == FullPathHash);
}
