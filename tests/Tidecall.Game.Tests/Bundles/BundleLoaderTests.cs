/*
 * Checks how a BundleLoader joins, replaces and holds loads of item bundles. The constructor
 * publishes rod and net to the rig's content folder and declares lost without publishing it, so
 * the tests have two bundles that arrive and one that can't. LoadBundle starts a load and
 * rig.Finish takes its result; asserts between the two look at the state while the load is still
 * pending.
 */
using System.Runtime.CompilerServices;
using Tidecall.Game.Bundles;

namespace Tidecall.Game.Tests.Bundles;

public sealed class BundleLoaderTests : IDisposable
{
    private readonly BundleRig rig = new();
    private readonly BundleEntry rod = new("rod/item"), net = new("net/item");
    private readonly Image image = new();
    private readonly BundleLoader<ItemBundleData, Image> loader;

    public BundleLoaderTests()
    {
        rig.Publish("rod");
        rig.Publish("net");
        // Open must follow Publish, since it loads the manifest that Publish rewrites.
        rig.Open("rod", "net", "lost");
        rig.Add(new UiRect { image });
        loader = new BundleLoader<ItemBundleData, Image>(rig.Items, image)
            .SetPostloadCallback((item, target) => target.Sprite = item.Sprite);
    }

    public void Dispose() => rig.Dispose();

    [Fact]
    public void A_new_entry_abandons_the_pending_one_and_the_same_entry_joins_it()
    {
        Task[] abandoned = [loader.LoadBundle(rod), loader.LoadBundle(rod)];
        var (first, joined) = (loader.LoadBundle(net), loader.LoadBundle(net));
        // Asking for net cancels both rod tasks within the call itself: no frame has run since.
        Assert.All(abandoned, load => Assert.True(load.IsCanceled));
        Assert.False(image.Enabled);

        Assert.Same(rig.Finish(first), rig.Finish(joined));
        Assert.Equal((true, "net"), (image.Enabled, image.Sprite!.Name));
        Assert.Equal(["net"], rig.Group.GetInRamBundles());
    }

    [Fact]
    public void Finished_loads_are_held_until_the_token_is_cancelled_and_a_failed_one_leaves_the_target_hidden()
    {
        using var view = new CancellationTokenSource();
        rig.Finish(loader.LoadBundle(rod, view.Token));
        Assert.Null(rig.Finish(loader.LoadBundle(new BundleEntry("lost/item"), view.Token)));
        Assert.False(image.Enabled);
        // The loader has moved on to lost, yet rod stays in memory because the view token still
        // holds it.
        Assert.Equal(["rod"], rig.Group.GetInRamBundles());

        view.Cancel();
        Assert.Empty(rig.Group.GetInRamBundles());
    }

    [Fact]
    public void What_could_not_be_had_is_asked_for_again()
    {
        var lost = new BundleEntry("lost/item");
        Assert.Null(rig.Finish(loader.LoadBundle(lost)));
        rig.Publish("lost");
        // Without names, Open still resets the group and fetches the manifest again, which now
        // lists lost.
        rig.Open();
        Assert.NotNull(rig.Finish(loader.LoadBundle(lost)));
    }

    [Fact]
    public void A_wait_that_joins_a_load_ends_with_its_own_token_and_the_load_goes_on()
    {
        using var visit = new CancellationTokenSource();
        var (first, joined) = (loader.LoadBundle(rod), loader.LoadBundle(rod, visit.Token));
        // The same rule is checked on the group itself: one wait without a token, one that joins
        // it with the token.
        var (held, shared) = (rig.Group.WaitForLoadedBundle("net", rig), rig.Group.WaitForLoadedBundle("net", rig, visit.Token));
        visit.Cancel();
        Assert.True(joined.IsCanceled && shared.IsCanceled);
        Assert.NotNull(rig.Finish(first));
        Assert.NotNull(rig.Finish(held));
    }

    [Fact]
    public void An_error_reaches_all_who_wait_and_is_not_remembered()
    {
        loader.SetPostloadCallback((_, _) => throw new InvalidOperationException());
        Task[] loads = [loader.LoadBundle(rod), loader.LoadBundle(rod)];
        Assert.All(loads, load => Assert.Throws<InvalidOperationException>(() => rig.Finish(load)));
        // A null callback replaces the throwing one. The same entry then loads, so the earlier
        // error was not kept as its result.
        Assert.NotNull(rig.Finish(loader.SetPostloadCallback(null, appendDefault: true).LoadBundle(rod)));
    }

    [Fact]
    public void A_long_lived_token_does_not_keep_a_disposed_loader()
    {
        using var session = new CancellationTokenSource();
        var gone = UseAndDispose(session.Token);
        rig.Frames();
        GC.Collect();
        Assert.False(gone.IsAlive);
    }

    /// <summary>
    /// Kept out of line so that no leftover local in the caller's frame can hold the loader when
    /// GC.Collect runs.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference UseAndDispose(CancellationToken token)
    {
        using var icon = new BundleLoader<ItemBundleData>(rig.Items);
        rig.Finish(icon.LoadBundle(rod, token));
        rig.Finish(icon.LoadBundle(net, token));
        return new WeakReference(icon);
    }
}
