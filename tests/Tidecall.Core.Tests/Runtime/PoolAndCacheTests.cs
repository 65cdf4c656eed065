/*
 * Tests the object pools and the two caches by the order in which they call back. Items get the
 * numbers 1, 2, 3 as they are made, and Note turns a callback into text such as "free 1" in the
 * shared list. xUnit makes a new object for each test, so numbering and list start afresh.
 */
using Tidecall.Core.Attic;

namespace Tidecall.Core.Tests;

public sealed class PoolAndCacheTests
{
    private readonly List<string> calls = [];
    private int made;

    [Fact]
    public void AQueuePoolReusesTheLastFreedKeepsItsMaximumAndDropsTheDestroyed()
    {
        var pool = new QueuePool<Item>(NewItem, 2, 2, Note("dispose"), Note("free"), Note("use"));
        // Items 1 and 2 exist from the start and the last one comes out first, so the array holds
        // 2, 1, 3, 4.
        var items = new[] { pool.GetItem(), pool.GetItem(), pool.GetItem(), pool.GetItem() };
        items[3].IsDestroyed = true;
        // Goes from the newest to the oldest: 4 is destroyed and dropped without a callback, 3 is
        // over the maximum of two and disposed, 1 and 2 are kept. Freeing 2 once more then has no
        // effect.
        pool.FreeAllItems();
        pool.FreeItem(items[0]);
        pool.GetItem().IsDestroyed = true;
        pool.Dispose();

        Assert.Equal("use 2, use 1, use 3, use 4, dispose 3, free 1, free 2, use 2, dispose 1", string.Join(", ", calls));
        Assert.Equal(0, pool.GetPoolSize());
    }

    [Fact]
    public void AFixedSizePoolShrinksBackToItsLimit()
    {
        var pool = new FixedSizePool<Item>(new DelegatedFactory<Item>(NewItem), new DelegateDisposer<Item>(Note("dispose")), 2, 3);
        pool.GetInstance();
        pool.ReleaseAllInstances();
        Assert.Equal(["dispose 1"], calls);
        // Item 1 was disposed on release, so it can't come back and the next requests give 2, 3
        // and 4.
        Assert.Equal((2, 3, 4), (pool.GetInstance().Id, pool.GetInstance().Id, pool.GetInstance().Id));
    }

    [Fact]
    public void ReleasedCollectionsAreEmptiedUnlessARegisteredRuleApplies()
    {
        var provider = new PoolProvider();
        provider.RegisterReleaseRules<ICollection<string>>(names => names.Add("released"));
        // A List<string> is an ICollection<string>, so the registered rule runs in place of the
        // emptying: "cod" stays and "released" is added.
        provider.ReleaseInstance(new List<string> { "cod" });
        provider.ReleaseInstance(new List<int> { 1 });
        provider.GetPoolOfEnumerables<Queue<int>, int>().ReleaseInstance(new Queue<int>([1]));

        Assert.Equal(["cod", "released"], provider.GetPool<List<string>>().GetInstance());
        Assert.Empty(provider.GetPool<List<int>>().GetInstance());
        Assert.Empty(provider.GetPool<Queue<int>>().GetInstance());
    }

    [Fact]
    public void ALazyCacheWarmsUpWithTheFirstRequestAndAgainAfterInvalidation()
    {
        var cache = new LazyCache<string, string?>(key =>
        {
            calls.Add(key);
            return null;
        }).SetWarmup(() => ["a", "b"]);
        Assert.Empty(calls);

        // Warms up with a and b, which already answers this request. The null for c is cached as
        // well, so its second request doesn't call the factory.
        cache.Get("b");
        cache.Get("c");
        cache.Get("c");
        cache.ToggleLocked(true).Get("locked out");
        // Lifts the lock along with the contents: the next request loads a and b again and then d.
        cache.Invalidate();
        cache.Get("d");
        Assert.Equal("abcabd", string.Concat(calls));
    }

    [Fact]
    public void AnLruCacheCountsReadsAndWritesAsUseButNotQuestions()
    {
        var cache = new LruCache<char, int>(2) { ['a'] = 1, ['b'] = 2 };
        // Reading a makes b the oldest, and asking for b with ContainsKey doesn't change that, so
        // c pushes b out. Writing a then leaves c as the oldest, which goes when d arrives.
        // Missing keys read as 0.
        cache.Get('a');
        cache.ContainsKey('b');
        cache['c'] = 3;
        cache['a'] = 4;
        cache['d'] = 5;
        Assert.Equal([4, 0, 0, 5], "abcd".Select(cache.Get));
    }

    private Item NewItem() => new(++made);

    private Action<Item> Note(string what) => item => calls.Add($"{what} {item.Id}");

    private sealed class Item(int id) : IDestroyable
    {
        public int Id { get; } = id;
        public bool IsDestroyed { get; set; }
    }
}
