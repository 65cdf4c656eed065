/*
 * Runs each testbed scene by name with a Nobody in place of a window, and checks with a small
 * scene of its own that a logged error makes a run fail.
 */
namespace Tidecall.Desktop.Tests;

public sealed class SceneTests
{
    public static TheoryData<string> Names => [.. TestScene.All().Select(scene => scene.Name)];

    [Theory]
    [MemberData(nameof(Names))]
    public void A_testbed_scene_plays_through_without_a_window(string name) => TestScene.Find(name)!.Run(new Nobody());

    [Fact]
    public void A_logged_error_fails_a_scene_and_names_its_step()
    {
        var failure = Assert.Throws<SceneFailure>(() => new LeakyScene().Run(new Nobody()));

        Assert.Contains("Leaky, step 'bail'", failure.Message);
        Assert.Contains("water in the boat", failure.Message);
    }

    private sealed class LeakyScene : TestScene
    {
        protected override void Play()
        {
            Step("bail");
            // Play itself throws nothing: the posted action only logs, so the failure must come
            // from the log.
            Host.Post(() => PlatformLog.Error("water in the boat"));
        }
    }
}
