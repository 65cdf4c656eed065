/*
 * Pairs a gender with a portrait and a button, and marks the choice by swapping two objects. A
 * click changes nothing here: the owner listens to OnClick and calls SetSelected.
 */
using Tidecall.Game.UI;
using Tidecall.Proto;

namespace Tidecall.Game.Screens;

public sealed class ButtonGender : Component
{
    public event Action OnClick
    {
        add => Button.OnClick += value;
        remove => Button.OnClick -= value;
    }

    public Gender Gender { get; init; }

    public ShrinkAnimatedButton Button { get; init; } = null!;

    public Image Portrait { get; init; } = null!;

    public SceneObject NotSelectedObject { get; init; } = null!;

    public SceneObject SelectedObject { get; init; } = null!;

    public bool Interactable
    {
        get => Button.Interactable;
        set => Button.Interactable = value;
    }

    /// <summary>
    /// Overwrites Interactable, so a further lock must come after this call.
    /// </summary>
    public void SetSelected(bool selected) =>
        (Interactable, SelectedObject.Active, NotSelectedObject.Active) = (!selected, selected, !selected);
}
