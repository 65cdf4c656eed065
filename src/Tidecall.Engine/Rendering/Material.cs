/*
 * Keeps the settings of a draw as changeable data, with keywords and passes as lists of names.
 * Passes are listed when disabled, so a new material has them all enabled. The setters for both go
 * through Include, which makes repeated calls harmless.
 */
namespace Tidecall.Engine;

/// <summary>How something is drawn: one of the <see cref="Shaders"/> and what that shader reads.</summary>
public sealed class Material : Asset
{
    public const int OpaqueQueue = 2000, LastOpaqueQueue = 2500, TransparentQueue = 3000;

    [Authored]
    public string Shader { get; set; } = Shaders.Toon;

    /// <summary>Among see-through things a higher queue is drawn later. Zero leaves it to the shader.</summary>
    [Authored]
    public int Queue { get; set; }

    public ShaderValues Values { get; init; } = new();

    public List<string> Keywords { get; init; } = [];

    public List<string> DisabledPasses { get; init; } = [];

    [Authored]
    public Dictionary<string, string>? Tags { get; set; }

    public bool HasKeyword(string keyword) => Keywords.Contains(keyword);

    public void SetKeyword(string keyword, bool enabled) => Include(Keywords, keyword, enabled);

    public bool IsPassEnabled(string pass) => !DisabledPasses.Contains(pass);

    /// <summary>
    /// The flag is turned round, because enabling a pass means taking its name off the list.
    /// </summary>
    public void SetPassEnabled(string pass, bool enabled) => Include(DisabledPasses, pass, !enabled);

    public void SetOverrideTag(string tag, string value) => (Tags ??= [])[tag] = value;

    /// <summary>
    /// The lists and tags are rebuilt, so switching a keyword on the copy leaves this material as
    /// it was. Tags that are null stay null.
    /// </summary>
    public Material Copy() => new()
    {
        Name = Name,
        Shader = Shader,
        Queue = Queue,
        Values = Values.Copy(),
        Keywords = [.. Keywords],
        DisabledPasses = [.. DisabledPasses],
        Tags = Tags?.ToDictionary(),
    };

    /// <summary>
    /// Looks before adding because Remove takes out one entry only: a name added twice would still
    /// be there after being switched off.
    /// </summary>
    private static void Include(List<string> names, string name, bool included)
    {
        if (!included)
            names.Remove(name);
        else if (!names.Contains(name))
            names.Add(name);
    }
}
