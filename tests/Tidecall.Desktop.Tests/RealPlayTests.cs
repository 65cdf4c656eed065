using System.Text.Json.Nodes;

namespace Tidecall.Desktop.Tests;

/// <summary>The real program, as a player meets it.</summary>
[Collection(nameof(OnScreen))]
public sealed class RealPlayTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("tidecall-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

#if DEBUG
    [Fact]
    public void A_new_player_clicks_to_the_title_creates_a_hero_sees_a_battle_end_and_comes_back_without_a_click()
    {
        using (var player = new RealPlayer(folder))
        {
            player.Until("the consent", () => player.IsInFront("GdprPopup"), () => player.Click(player.Label("Sign in", "guest")));
            var consent = player.Screenshot();
            player.Until("the title", () => player.IsInFront("InitialPage"), () => player.Click(player.Label("Popups", "Agree")));
            var expected = TitleInTheTestbed(player);
            Assert.False(LookAlike(consent, expected));
            player.Until("a title like the testbed's", () => LookAlike(player.Screenshot(), expected));

            CreateHero(player, "Marlow");
            WatchABattle(player);

            Assert.Equal([player.AutomationPort], player.OpenPorts());
            Assert.Equal("", player.Errors);
        }

        using var returning = new RealPlayer(folder);
        returning.Until("the title at the second start", () => returning.IsInFront("InitialPage"));
        Assert.Contains("Marlow", returning.PlayerData!["CharacterSummaries"]!.ToJsonString());
    }

    private static void CreateHero(RealPlayer player, string name)
    {
        player.Until(
            "the creation", () => player.IsInFront("CharacterCreationPage"), () => player.Click(player.Label("Title", "Set sail")));
        player.Until(
            "the name field",
            () => player.Element("Field") is not null,
            () => player.Click(player.Element("Skip") ?? player.Element("Select")));
        player.Until("the typed name", () => player.Label("Field", name) is not null, () =>
        {
            player.Click(player.Element("Field"));
            player.Hands("sleep", "0.3", "key", "--delay", "100", "ctrl+a", "type", "--delay", "60", name);
        });

        // A click on "Create" that comes late falls beside the question and closes it, so neither click is made only once.
        player.Until("the hero", () => player.PlayerData?["Character"] is not null, () => player.Click(
            player.IsInFront("ConfirmationPopup") ? LastLabel(player.Element("Confirmation")) : player.Element("Create")));
    }

    private static JsonNode? LastLabel(JsonNode? element) => element is null || !(bool)element["IsActive"]! ? null
        : element["Components"]!.AsObject().Count > 0 ? element
        : element["Children"]!.AsArray().Select(LastLabel).LastOrDefault(label => label is not null);

    /// <summary>The mock server tosses a coin for each battle, so either end will do.</summary>
    private static void WatchABattle(RealPlayer player)
    {
        var before = player.BattlesFought;
        player.Until("a hit", () => IsOnTheOpenSea(player) && player.Label("Combat texts", "") is not null);
        player.Until("the battle's end", () => player.BattlesFought > before, () => IsOnTheOpenSea(player));
    }

    /// <summary>Also taps away what is in the way: Oriska's words, or a popup, whose last caption is its button's.</summary>
    private static bool IsOnTheOpenSea(RealPlayer player)
    {
        player.Click(player.Label("Tutorial dialog", ""));
        if (player.IsInFront("BoatingScreen"))
            return true;

        player.Click(player.Label("Popups", "Collect") ?? LastLabel(player.Element("Popups")));
        return false;
    }

    /// <summary>Sea and crew move, which changes up to a fifth of the pixels; another screen changes most of them.</summary>
    private static bool LookAlike(byte[] one, byte[] other) =>
        Enumerable.Range(0, one.Length / 4).Average(pixel => Differs(pixel * 4, one, other) ? 1 : 0) < 0.35;

    private static bool Differs(int at, byte[] one, byte[] other) => Enumerable.Range(at, 3).Any(i => Math.Abs(one[i] - other[i]) > 48);

    private byte[] TitleInTheTestbed(RealPlayer player)
    {
        string[] options = ["Start", "--size", $"{RealPlayer.Width}x{RealPlayer.Height}", "--picture", $"{folder}/testbed.png"];
        using var testbed = player.Run("dotnet", [typeof(TestScene).Assembly.Location, .. options]);
        testbed.BeginOutputReadLine();
        Assert.Equal("", testbed.StandardError.ReadToEnd());
        return PngFile.Load($"{folder}/testbed-title.png").Pixels;
    }
#else
    [Fact]
    public void The_release_opens_no_port_and_connects_nowhere()
    {
        using var player = new RealPlayer(folder);
        var ports = new HashSet<int>();

        // There is no endpoint to ask where the buttons are: the guest's and the consent's are clicked in turn.
        player.Until("the start-up to end", () => player.HasLogged("ApplicationLoadedEvent"), () =>
        {
            ports.UnionWith(player.OpenPorts());
            player.Click(new Vector2(106, 548));
            player.Click(new Vector2(180, 488));
        });

        Assert.Empty(ports.Union(player.OpenPorts()));
    }
#endif
}
