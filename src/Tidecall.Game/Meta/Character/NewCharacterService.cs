/*
 * Collects the name, class and gender in one mutable object. GetData hands out that same object,
 * so its reader sees later changes too; a name or class not yet chosen is null.
 */
using Tidecall.Game.Config;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>The choices of the creation screens, until the character is created.</summary>
public sealed class NewCharacterService
{
    private readonly Data data = new();

    public void SetName(string name) => data.Name = name;

    public void SetClass(CharacterClassEntry characterClass) => data.Class = characterClass;

    public void SetGender(Gender gender) => data.Gender = gender;

    public Data GetData() => data;

    public sealed class Data
    {
        public string? Name { get; set; }

        public CharacterClassEntry? Class { get; set; }

        public Gender Gender { get; set; }
    }
}
