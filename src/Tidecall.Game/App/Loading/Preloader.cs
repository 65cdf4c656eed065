using System.Security.Authentication;
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

/// <summary>Prepares the device and hands over to the loader scene.</summary>
public sealed class Preloader : Component
{
    [Inject] private readonly ScenesList scenes = null!;

    protected override void OnStarted()
    {
        Device.Current.KeepAwake = true;
        Device.Current.MultiTouch = false;
        Http.SecureProtocols = SslProtocols.Tls12 | SslProtocols.Tls13;
        Scenes.Replace(scenes.Loader).Forget();
    }
}
