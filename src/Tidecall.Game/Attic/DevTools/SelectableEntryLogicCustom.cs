/*
 * Lets a caller list entries, read and set the current one and get a name for each, here over a
 * list of authored strings.
 */
namespace Tidecall.Game.Attic;

public interface ISelectableEntryLogic
{
    IReadOnlyList<object> GetEntries();

    object? GetCurrent();

    void SetCurrent(object? entry);

    string? GetName(object? entry, bool rich);
}

/// <summary>A choice among authored texts.</summary>
public sealed class SelectableEntryLogicCustom : Component, ISelectableEntryLogic
{
    public List<string> Options { get; init; } = [];

    [Authored]
    public string? SelectedOption { get; set; }

    public IReadOnlyList<object> GetEntries() => Options;

    public object? GetCurrent() => SelectedOption;

    /// <summary>
    /// An entry that is not a string clears the choice; a string outside Options is stored all the
    /// same.
    /// </summary>
    public void SetCurrent(object? entry) => SelectedOption = entry as string;

    public string? GetName(object? entry, bool rich) => entry as string;
}
