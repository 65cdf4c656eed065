namespace Tidecall.Game.Common;

/// <summary>The name of a track of the sound bank in authored data.</summary>
public sealed class SoundIdReference : IData
{
    public string Value { get; init; } = "";
}
