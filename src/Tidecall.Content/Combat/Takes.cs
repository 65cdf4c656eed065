/*
 * Keeps the recorded take of each enemy team and checks the records when content is finished. Give
 * attaches a take while Stages builds its teams; Finish later rehearses those teams and fails the
 * build with the lines to put into the table.
 */
using Tidecall.Game.MockServer;

namespace Tidecall.Content.Combat;

/// <summary>
/// The takes that <see cref="Rehearsal"/> has found, so that no build has to search again. One that finds a line missing or no longer
/// true names the right one.
/// </summary>
public sealed class Takes : IContentFinisher
{
    /// <summary>
    /// Keyed by EnemyTeam.Key. The index initialiser lets a repeated key overwrite the earlier one
    /// without an error.
    /// </summary>
    private static readonly Dictionary<string, Take> Found = new()
    {
        ["GGG"] = new(0, 53), ["GGW"] = new(28, 3), ["GSW"] = new(2, 7), ["SSW"] = new(2, 7), ["GGWW"] = new(28, 2),
        ["SGI"] = new(38, 7), ["SSIW"] = new(4, 7), ["GSII"] = new(2, 2), ["GSIW"] = new(4, 9), ["SGGI"] = new(9, 14),
        ["MMI"] = new(4, 0), ["MMG"] = new(9, 12), ["MSL"] = new(38, 0), ["GSL"] = new(96, 53), ["YYL"] = new(21, 0),
        ["MYI"] = new(16, 0), ["SYLL"] = new(62, 29), ["GMYL"] = new(28, 2), ["SSLI"] = new(69, 0), ["MYSLL"] = new(4, 7),
        ["CCB"] = new(11, 2), ["CMB"] = new(4, 5), ["RMB"] = new(226, 0), ["CCBL"] = new(28, 0), ["RCB"] = new(197, 5),
        ["RYYB"] = new(11, 2), ["RCLB"] = new(23, 5), ["CCYLB"] = new(55, 48), ["RRLB"] = new(23, 5), ["RCYLB"] = new(14, 2),
        ["sergeant_pinchard"] = new(19, 29), ["madam_beacon"] = new(9, 27), ["madam_beacon_washing"] = new(9, 5),
        ["madam_beacon_lit"] = new(21, 0), ["count_glumlure"] = new(32, 7), ["old_grimtide"] = new(19, 7),
        ["old_grimtide_aglow"] = new(0, 0), ["old_grimtide_crowned"] = new(52, 3), ["major_bonkfish"] = new(14, 17),
        ["lord_brrington"] = new(12, 2), ["lord_brrington_quilt"] = new(7, 19), ["lord_brrington_flame"] = new(7, 21),
    };

    /// <summary>
    /// An unknown key gets the default take instead of an exception, so that the stages can still
    /// be built and Finish can search for the right one. Found must not depend on Stages, whose
    /// initialiser calls this method.
    /// </summary>
    public static EnemyTeam Give(EnemyTeam team) => team with { Take = Found.GetValueOrDefault(team.Key) };

    public void Finish(ContentWriter content)
    {
        // Teams with the same key share one record, so a key is rehearsed once.
        var teams = Stages.All.SelectMany(stage => new[] { stage.Team, stage.BossTeam }).DistinctBy(team => team.Key);
        // AsOrdered keeps the lines in stage order although the rehearsals run in parallel. An
        // exception from MissingLine arrives wrapped in an AggregateException.
        var lines = teams.AsParallel().AsOrdered().Select(MissingLine).OfType<string>().ToList();
        if (lines.Count > 0)
            throw new InvalidDataException($"{nameof(Takes)} lacks {string.Join(' ', lines)}");
    }

    /// <summary>
    /// Null means that the record holds.
    /// </summary>
    private static string? MissingLine(EnemyTeam team)
    {
        var rehearsal = new Rehearsal(team);
        // The key is tested first, so the default take of an unrecorded team is not mistaken for a
        // record.
        if (Found.ContainsKey(team.Key) && rehearsal.IsGood(team.Take))
            return null;

        var take = rehearsal.FindTake()
            ?? throw new InvalidDataException($"The team {team.Key} is too strong or too weak for the fights of {nameof(MockCrew)}.");
        // Written as an entry of Found, ready to paste: key GGG with bite 0 and health 53 gives
        // ["GGG"] = new(0, 53),
        return $"[\"{team.Key}\"] = new({take.Bite}, {take.Health}),";
    }
}
