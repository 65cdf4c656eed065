namespace Tidecall.Game.Config;

/// <summary>The address of an asset in a content bundle.</summary>
public interface IBundleEntry
{
    string AssetBundle { get; }
    string AssetName { get; }
}

/// <summary>An asset with the translation keys of its title and description.</summary>
public interface IDisplayItem : IBundleEntry
{
    string Title { get; }
    string Description { get; }
}
