/*
 * Adds each authored entry to a static container when the component is created. The container is
 * chosen by TAsset alone, so components with different key types but the same asset type fill the
 * same one.
 */
using Tidecall.Core.Attic;

namespace Tidecall.Game.Attic;

/// <summary>Enters its authored assets into <see cref="DynamicAssetsContainer{T}"/> when it wakes.</summary>
public class DynamicAssetsSystemDefaults<TKey, TAsset> : Component where TKey : notnull
{
    public List<Entry> Entries { get; init; } = [];

    protected override void OnCreated() => Entries.ForEach(entry => DynamicAssetsContainer<TAsset>.Add(entry.Key, entry.Value));

    public sealed class Entry : IData
    {
        public TKey Key { get; init; } = default!;
        public TAsset Value { get; init; } = default!;
    }
}
