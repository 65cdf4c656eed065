/*
 * Feeds the engine unreadable, endless or incomplete data and checks how far the effect reaches.
 * Hits placed around the bad part show by their damage which actions still ran, and the log lines
 * show that the trouble was reported. Depending on the input, the engine ends the skill, skips a
 * single action, falls back to another behaviour or refuses the whole battle.
 */
using static Tidecall.Battle.Tests.Arena;

namespace Tidecall.Battle.Tests;

public sealed class BadInputTests
{
    /// <summary>
    /// Pairs an action with a piece of the log line that it must cause. The words huge and deep are
    /// keys, which the test replaces with very long texts.
    /// </summary>
    public static TheoryData<string, string> Texts => new()
    {
        { "{'type':'Explode'}", "binding however failed" },
        { "{'type':'System.Diagnostics.Process'}", "binding however failed" },
        { "{'type':'StaticMove'}", "binding however failed" },
        { "{'type':'ActionBase'}", "could not find action" },
        { "{'seconds':1}", "could not find action" },
        { "{'type':'Delay',", "could not find action" },
        { "[1]", "could not find action" },
        { "{'type':'Delay','seconds':[1]}", "could not find action" },
        { "{'type':'ActionContainer','sandboxed':'perhaps'}", "could not find action" },
        { "{'type':'Delay','seconds':'Word'}", "parameter 'Word' holds 'many'" },
        { "{'type':'GetStat','entity':'Self','stat':77,'outParam':'x'}", "failed and was interrupted" },
        { "huge", "longer than" },
        { "deep", "could not find action" },
    };

    [Theory]
    [MemberData(nameof(Texts))]
    public void ABadActionEndsItsSkillWithOneLine(string text, string line)
    {
        var bad = text switch { "huge" => new string(' ', 2_000_000), "deep" => new string('[', 100_000), _ => text };
        var arena = Duel(Hit(1), bad, Hit(2));
        // Gives the row with Word a value that can be found but is no number.
        arena.Data.SkillsData["once"].DefaultValues["Word"] = "many";

        arena.Run(10);

        // The hit before the bad action lands, and the one after it does not.
        Assert.Equal([1], arena.Damage);
        Assert.Contains(line, Assert.Single(arena.Lines));
        // The line must stay short even when the text has 2,000,000 characters.
        Assert.InRange(arena.Lines[0].Length, 0, 5000);
        // The clock counted all 10 ticks, so the battle outlived the skill.
        Assert.Equal(10, arena.Engine.Duration * 30, 1e-9);
    }

    [Fact]
    public void ASequenceThatContainsItselfIsCutShort()
    {
        var arena = Duel("Again", Hit(2));
        // The inner Again is refused with one line, while the skill itself goes on to Hit(2),
        // which gives 1 and then 2.
        arena.Data.SharedActionsData["Again"] = Skill("0", Hit(1), "Again");

        Assert.Equal([1, 2], arena.Run(3).Damage);
        Assert.Contains("contains itself", Assert.Single(arena.Lines));
    }

    [Fact]
    public void ARunawayLoopIsCutShortAndTheBattleGoesOn()
    {
        var draw = "{'type':'GetRandomBool','trueProb':0,'outParam':'x'}";
        var arena = Duel($"{{'type':'For','loops':3000000,'loopAction':{Container(draw)}}}", Hit(2));
        // With this speed the skill is used several times within 120 ticks, and the first three
        // blows show that it gets past the loop to Hit(2).
        arena.Data.SkillsData["once"].ExposedParameters["AttackSpeed"] = "1";

        Assert.Equal([2, 2, 2], arena.Run(120).Damage.Take(3));
        Assert.Contains("cut short", arena.Lines[0]);
    }

    [Fact]
    public void SequencesThatNameEachOtherTwiceDoNotDoubleForEver()
    {
        // No sequence contains itself here, but each of 22 names the next one twice, so the last
        // would run 2^22 = 4,194,304 times. The test asks for far fewer hits, not for an exact
        // number.
        var arena = Duel("1", Hit(2));
        for (var i = 1; i <= 22; i++)
            arena.Data.SharedActionsData[$"{i}"] = Skill("0", $"{i + 1}", $"{i + 1}");
        arena.Data.SharedActionsData["23"] = Skill("0", Hit(1));

        Assert.InRange(arena.Run(3).Damage.Count(), 1, 10_000);
        Assert.Contains("is cut short", Assert.Single(arena.Lines));
    }

    [Fact]
    public void AFailingStatusStillRunsItsEndPhase()
    {
        // Hit("Self") fails because Self names an entity, not a number. That breaks off the start
        // phase and the execute phase with its 1 is skipped. The end phase still deals 2 before
        // its own failure, which makes the second line.
        var phases = $"'onStart':{Container(Hit("Self"))},'onExecute':{Container(Hit(1))},'onEnd':{Container(Hit(2), Hit("Self"))}";
        var arena = Duel($"{{'type':'AddStatus','target':'Focus','status':{{'type':'GenericStatus',{phases}}}}}").Run(9);

        Assert.Equal([2], arena.Damage);
        Assert.Equal(2, arena.Lines.Count);
        Assert.Single(arena.All<StatusEndedEvent>());
    }

    [Fact]
    public void ActionsWithoutTheirEntityDoNothing()
    {
        var arena = Duel(Hit(1, "nobody"), "{'type':'Heal','target':'nobody'}", "{'type':'GetStat','outParam':'x'}", "{'type':'For'}",
            "{'type':'CalculateOpposedStatsScore'}", Hit(2)).Run(3);

        // Missing entities are passed over in silence. The one line is about an absent outParam,
        // and even then the skill goes on to Hit(2).
        Assert.Equal([2], arena.Damage);
        Assert.EndsWith("missing required member outParam", Assert.Single(arena.Lines));
    }

    [Theory]
    [InlineData("{")]
    [InlineData("{'type':'Teleport'}")]
    public void UnreadableBehavioursFallBack(string text)
    {
        var arena = Duel(Hit(1));
        var player = arena.Data.PlayerTeamData.Entities[0];
        // The same text takes three places, the focus, the move and the enemy's formation, which
        // accounts for three lines. P1 still finds somebody to hit.
        player.ListFocusBehaviours = [player.MoveBehaviourJSON = arena.Data.EnemyTeamData.TeamLayouterJSON = Json(text)];
        arena.Add("E2", 5);

        Assert.Equal([1], arena.Run(3).Damage);
        Assert.Equal(3, arena.Lines.Count);
    }

    [Theory]
    [InlineData("missing", "1")]
    [InlineData("once", "fast")]
    public void ABattleThatCannotBeBuiltIsRefused(string regularAttack, string speed)
    {
        var arena = Duel();
        arena.Data.PlayerTeamData.Entities[0].RegularAttackSkillId = regularAttack;
        arena.Data.SkillsData["once"].ExposedParameters["AttackSpeed"] = speed;

        // Run still calls OnTick after the refusal, and that must add no second line.
        Assert.False(arena.Run(3).Engine.IsBattleStarted);
        Assert.StartsWith("Error Refused", Assert.Single(arena.Lines));
    }
}
