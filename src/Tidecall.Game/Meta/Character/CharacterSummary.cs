/*
 * Holds the few facts by which a character is listed without its full state; its class is looked
 * up by id in the model when asked for.
 */
using System.Text.Json.Serialization;
using Tidecall.Game.Config;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>One of the player's characters, as the profile lists it.</summary>
public class CharacterSummary(string id, string name, Gender gender, string classTypeId, int level) : ITeamMemberBrief
{
    protected CharacterSummary() : this("", "", default, "", 0)
    {
    }

    public string Id { get; set; } = id;
    public string Name { get; set; } = name;
    public Gender Gender { get; set; } = gender;
    public string ClassTypeId { get; set; } = classTypeId;
    public int Level { get; set; } = level;

    [JsonIgnore]
    public bool IsBot => false;

    public CharacterClassEntry ClassType(Model model) => model.Get<CharacterClassEntry>(ClassTypeId);

    /// <summary>
    /// Nothing held here yields a power, so the base answers 0 and leaves a real figure to
    /// overrides.
    /// </summary>
    public virtual long Power(Model model) => 0;
}
