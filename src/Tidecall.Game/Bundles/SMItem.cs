/*
 * Names the bundle download page as a screen, typed by the argument it opens with.
 */
using Tidecall.Game.Bundles;

namespace Tidecall.Game.Navigation;

public static partial class SMItem
{
    public static partial class SMScreen
    {
        public static readonly SMScreenItemName<BundlesDownloadPage.Argument> BundlesDownloadPage = new(nameof(BundlesDownloadPage));
    }
}
