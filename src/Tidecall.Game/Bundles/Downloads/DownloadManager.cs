/*
 * Creates the shared downloader on first use and passes it this component's DestroyToken as its
 * lifetime, while OnCreated destroys any component other than the one Instance finds.
 */
namespace Tidecall.Game.Bundles;

/// <summary>Owns the program's one downloader; its downloads end with it.</summary>
public sealed class DownloadManager : Component
{
    public static DownloadManager? Instance => Scenes.Find<DownloadManager>();

    public Downloader Downloader => field ??= new Downloader(DestroyToken);

    protected override void OnCreated()
    {
        if (Instance == this)
            return;
        PlatformLog.Error("DM:: Multiple instances of DownloadManager found. Extra instances will be destroyed!");
        Object.Destroy();
    }
}
