/*
 * Follows the texts from their source into a whole game: the built-in English without a server,
 * and texts delivered by a scripted server. The server's replies are swapped before a switch of
 * locale, which then runs in real time until its task completes.
 */
using System.Globalization;
using Google.Protobuf;
using Tidecall.Game.Localization;
using Tidecall.Game.Shell;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.Localization;

public sealed class DeliveryTests
{
    [Fact]
    public void A_machine_in_any_locale_gets_the_built_in_English()
    {
        using var game = new TestGame();
        // Turkish has its own casing of i and a decimal comma, so lookups or numbers that followed
        // the device's culture would show up here.
        Device.Current.Culture = new CultureInfo("tr-TR");
        game.Start().LoadUntil(() => Env.Di.TryResolve<ILocalizationService>() is { Ready: true });

        var region = Env.Loc.GetTranslation("Region_1");
        Assert.Equal("Lullaby Bay, stage 3", Env.Loc.GetTranslation("FullStageName", "region", region, "stage", 3));
        // The amount is cut, not rounded: 123,456 gives 123.45K.
        Assert.Equal("123.45K coins a minute", Env.Loc.GetTranslation("MapProgressionPage_Text_SoftCurrencyIncome", "count", 123_456));
    }

    [Fact]
    public void A_server_delivers_the_texts_with_the_content_and_again_at_a_switch()
    {
        using var server = new ScriptedServer();
        using var game = new TestGame().StartAgainst(server);
        Assert.Equal("Weapon", Env.Loc.GetTranslation("Weapon"));

        // The reply repeats the id and the query of the request as a text, so the translation
        // reveals what was asked for: the id "first" and the part for "en".
        server.Answer<GetDataRequest>(request => new GetDataReply
        {
            Id = "second",
            Data = new() { Data_ = ByteString.CopyFromUtf8($$"""{"asked": "{{request.Id}} {{request.Query}}"}""") },
        });
        var switching = Env.Loc.SwitchLocale("en");
        game.RunInRealTimeUntil(() => switching.IsCompleted);
        Assert.Equal("first $['en']", Env.Loc.GetTranslation("asked"));

        // An object stands where a text belongs, so this delivery offers nothing usable and the
        // earlier text must remain.
        server.Answer<GetDataRequest>(new GetDataReply
        {
            Id = "third",
            Data = new() { Data_ = ByteString.CopyFromUtf8("""{"texts": {"asked": "one level too deep"}}""") },
        });
        switching = Env.Loc.SwitchLocale("en");
        game.RunInRealTimeUntil(() => switching.IsCompleted);
        Assert.Equal("first $['en']", Env.Loc.GetTranslation("asked"));
    }
}
