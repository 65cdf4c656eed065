using Tidecall.Battle;

namespace Tidecall.Content.Combat;

public sealed record StatusSpec(string Key, StatusType Type)
{
    /// <summary>The parameter that tells the visual action how many seconds the status lasts.</summary>
    public const string Duration = "Duration";

    /// <summary>Also the bundle and name of its icon.</summary>
    public string Id => $"status_{Key}";

    /// <summary>Started with the caster as attacker and the carrier as target.</summary>
    public string VisualAction => $"action_{Id}";
}

public static class Statuses
{
    public static readonly StatusSpec
        Dizzy = new("dizzy", StatusType.Debuff),
        Rain = new("rain", StatusType.Debuff),
        Headwind = new("headwind", StatusType.Debuff),
        Inked = new("inked", StatusType.Debuff),
        Chilled = new("chilled", StatusType.Debuff),
        ColdSnap = new("cold_snap", StatusType.Debuff),
        ShellUp = new("shell_up", StatusType.Buff),
        RoomForFour = new("room_for_four", StatusType.Buff),
        GlowCoat = new("glow_coat", StatusType.Buff),
        Encore = new("encore", StatusType.Buff),
        BrightIdea = new("bright_idea", StatusType.Buff);

    public static IReadOnlyList<StatusSpec> All { get; } =
        [Dizzy, Rain, Headwind, Inked, Chilled, ColdSnap, ShellUp, RoomForFour, GlowCoat, Encore, BrightIdea];
}
