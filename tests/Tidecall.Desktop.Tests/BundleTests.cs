/*
 * Tests asset bundles from download to release. One test shows assets, lets them go and follows
 * them through the memory budget, the painter's resources and the garbage collector. The other
 * kills a real game process while it downloads and then starts a game on the same data folder.
 * Both work in a temporary folder that Dispose deletes, and the test object itself is the
 * requestor in whose name assets are held and freed.
 */
using System.Diagnostics;
using Tidecall.Game.Bundles;
using Tidecall.Game.Config;
using Tidecall.Game.Shell;
using Tidecall.Scripted;

namespace Tidecall.Desktop.Tests;

/// <summary>What only a graphics card or a real process can show of the bundles.</summary>
[Collection(nameof(OnScreen))]
public sealed class BundleTests(SharedScreen screen) : IBundleRequestor, IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("tidecall-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Over_its_budget_a_bundle_that_nobody_holds_takes_its_textures_and_meshes_with_it()
    {
        using var window = new GameWindow("Test");
        using var game = new TestGame(folder).Start().ToTitle();
        using var painter = new Painter();
        // With no effective limit, unheld bundles stay loaded, which the first check of the weak
        // references confirms. Only the budget of 1 may drop them.
        RamBudgetService.SetRamBudget(int.MaxValue);
        // The assets are handled in a method of their own, so that no local variable here keeps
        // them alive when the collector runs.
        var shown = ShowAndLetGo(game, painter);
        game.Run(1);
        var (textures, meshes) = (painter.Textures.Count, painter.World.ResourceCount);
        GC.Collect();
        Assert.All(shown, asset => Assert.True(asset.IsAlive));

        RamBudgetService.SetRamBudget(1);
        game.Run(1);
        Assert.True(painter.Textures.Count < textures, "The item's picture is still on the graphics card.");
        Assert.True(painter.World.ResourceCount < meshes, "The creature's mesh is still on the graphics card.");
        // The last frame painted so far still showed both things, so another one is painted before
        // the collector is asked.
        painter.Paint();
        GC.Collect();
        Assert.All(shown, asset => Assert.Null(asset.Target));
    }

    [Fact]
    public void A_program_that_is_killed_in_mid_download_leaves_no_half_bundle_and_the_next_start_fetches_it()
    {
        const string Bundle = "items/item_coins";
        var (data, content) = (Path.Combine(folder, "data"), Path.Combine(folder, "content"));
        var cached = Path.Combine(data, BundleGroups.CacheFolder, Bundle);
        using var server = new ScriptedHttp();
        byte[] whole;
        using (var first = new TestGame(data).Start().ToTitle())
        {
            first.Run(5);
            first.ServeBundles(server, _ => true);
            CopyResources(first.Options.ContentFolder, content, server.Url);
            // The first game must have the bundle in its cache by now. These bytes serve as the
            // server's answer and as the measure for the repaired download; clearing the file
            // afterwards forces the killed program to fetch it.
            whole = File.ReadAllBytes(cached);
            CachingSystem.ClearBundleFile($"{BundleGroups.CacheFolder}/{Bundle}");
        }

        // The answer breaks off halfway, so the download can't complete before the process is
        // killed.
        server.Answer($"/{Bundle}", () => new HttpAnswer(200, whole) { StopsAfter = whole.Length / 2 });
        KillOnceItHasMade(cached + "_md_.tmp", "--data", data, "--content", content);
        Assert.True(File.Exists(cached + "_md_.tmp"));
        // The partial data may exist only under the temporary name. Under the final name, or with
        // a .cache file beside it, the next start could take it for a complete bundle.
        Assert.False(File.Exists(cached) || File.Exists(cached + ".cache"));

        using var next = new TestGame(data).Start().ToTitle();
        Assert.NotNull(next.Finish(next.Service<ItemsBundleService>().WaitForLoadedAsset(this, "item_coins", "item_coins")));
        Assert.Equal(whole, File.ReadAllBytes(cached));
        // Nothing else with this prefix may be left, so the temporary file has to be gone as well.
        Assert.Equal([cached, cached + ".cache"], Directory.GetFiles(Path.GetDirectoryName(cached)!, "item_coins*").Order());
        Assert.Empty(next.Problems);
    }

    /// <summary>
    /// Copies the game's resources but replaces the bundle configuration by one that names the test
    /// server, so that the separate process downloads from there.
    /// </summary>
    private static void CopyResources(string from, string to, string contentHost)
    {
        var (source, copy) = (new SafeFolder(from), new SafeFolder(to));
        var config = ContentFile.Write(new AssetBundleConfig { BucketUrl = contentHost });
        foreach (var file in source.ListFiles(Resources.Folder, recursive: true))
        {
            var namesHost = file.Contains("AssetBundlesConfigurations");
            copy.WriteBytes(file, namesHost ? config : source.ReadBytes(file));
        }
    }

    /// <summary>
    /// Starts the game as a process of its own on the shared screen and kills it as soon as the
    /// file appears, so none of its clean-up code gets to run.
    /// </summary>
    private void KillOnceItHasMade(string file, params string[] arguments)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(GameWindow).Assembly.Location, "--size", "180x320", .. arguments])
        {
            RedirectStandardOutput = true,
            Environment = { ["DISPLAY"] = screen.Display },
        };
        using var program = Process.Start(start)!;
        // The redirected output has to be read, because the program would block once the pipe was
        // full.
        program.BeginOutputReadLine();
        var wasMade = SpinWait.SpinUntil(() => File.Exists(file), TimeSpan.FromSeconds(50));
        program.Kill();
        // Kill doesn't wait for the end; only after this can the caller rely on the files no
        // longer changing.
        program.WaitForExit();
        // Comes after the kill, so that a failure leaves no process running.
        Assert.True(wasMade, $"The program never began to write {file}.");
    }

    /// <summary>Draws a creature and an item of bundles that the title screen doesn't use.</summary>
    private WeakReference[] ShowAndLetGo(TestGame game, Painter painter)
    {
        var (entities, items) = (game.Service<EntityBundleService>(), game.Service<ItemsBundleService>());
        var creature = game.Finish(entities.WaitForLoadedAsset(this, game.Service<Model>().GetAll<MobEntry>()[0]))!;
        var picture = game.Finish(items.WaitForLoadedAsset(this, game.Service<Model>().GetAll<BaseItemEntry>()[^1]))!.Sprite!;
        // The creature gets its own camera and a small render target, and the item a canvas of
        // high order. Both have to be painted for their mesh and texture to reach the graphics
        // card.
        var stage = game.Add(new SceneObject("Stage") { new Camera { Target = new RenderTexture { Width = 64, Height = 64 } } });
        creature.EntityTemplate.Copy(stage).LocalPosition = new Vector3(0, 0, 8);
        var canvas = game.Add(new UiRect { new Canvas { Order = 1000 }, new UiRect { new Image { Sprite = picture } } });
        game.Frames();
        painter.Paint();

        stage.Destroy();
        canvas.Destroy();
        // Destroying the objects isn't enough: the bundles count as held until this requestor
        // frees them. Only weak references leave the method, so the result itself keeps nothing
        // alive.
        entities.FreeAllLoadedAssets(this);
        items.FreeAllLoadedAssets(this);
        return [new(creature.EntityTemplate.GetBelow<MeshRenderer>()!.Mesh), new(picture.Texture)];
    }
}
