namespace Tidecall.Game.Config;

/// <summary>A host of content bundles.</summary>
public sealed class RemoteBundlePath : BaseModelItem
{
    public string Uri { get; init; } = "";
}
