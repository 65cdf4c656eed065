/*
 * Shows one cheat entry and carries the user's input back to it. Init binds the row to an entry,
 * and can do so again for another one: UpdateVisibility picks the control for the entry's kind,
 * then Refresh fills it in. OnUpdate repeats Refresh for entries that ask for it. Clicks,
 * selections and finished edits go through WhenEnabled and then Try, which writes a failure into
 * the row and the log; the toggle does its own check in OnToggled.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.DevTools;

/// <summary>The row of one entry: a button, a switch, a text input, a read-only text or a choice. What fails is told in the row.</summary>
public sealed class CheatPanelEntry : Component
{
    private const float DisabledAlpha = 0.7f;

    private CheatEntry data = null!;
    private Action onApplied = null!;
    private Action<CheatEntrySelectValue> onSelectValueRequest = null!;
    private float? initialHeight, lastUpdateTime;

    public LayoutElement LayoutElement { get; init; } = null!;

    /// <summary>Holds the name and the description; without either, the control takes the whole row.</summary>
    public SceneObject Words { get; init; } = null!;

    public Label Label { get; init; } = null!;

    public Label Description { get; init; } = null!;

    /// <summary>Over all the controls; it gives them their disabled look.</summary>
    public UiGroup Controls { get; init; } = null!;

    public TextField ValueText { get; init; } = null!;

    public SceneObject InfoTextContainer { get; init; } = null!;

    public Label InfoText { get; init; } = null!;

    public Toggle Toggle { get; init; } = null!;

    public PressReleaseButton SelectValueButton { get; init; } = null!;

    public Label SelectValueText { get; init; } = null!;

    public PressReleaseButton Button { get; init; } = null!;

    public Label ButtonLabel { get; init; } = null!;

    public void Init(CheatEntry entry, Action applied, Action<CheatEntrySelectValue> selectValueRequest)
    {
        // The height is taken from the layout only once, since the next line overwrites it.
        // Otherwise a row bound twice with a factor of 2 would grow from 40 to 80 to 160 instead
        // of staying at 80.
        initialHeight ??= LayoutElement.PreferredHeight;
        LayoutElement.MinHeight = LayoutElement.PreferredHeight = initialHeight * entry.Options.HeightMult;
        (data, onApplied, onSelectValueRequest, lastUpdateTime) = (entry, applied, selectValueRequest, null);
        UpdateVisibility();
        Refresh();
    }

    protected override void OnCreated()
    {
        ValueText.EditEnded += OnEditEnded;
        Toggle.Changed += OnToggled;
        Button.OnClick += () => WhenEnabled("Could not perform the click", () =>
        {
            ((CheatEntryButton)data).InvokeAction();
            onApplied();
        });
        SelectValueButton.OnClick += () =>
            WhenEnabled("Could not perform the selection", () => onSelectValueRequest((CheatEntrySelectValue)data));
    }

    protected override void OnUpdate()
    {
        var period = data.Options.AutoUpdatePeriod.TotalSeconds;
        // With a null lastUpdateTime the comparison is false, so an entry that updates itself is
        // refreshed at the first update after Init. AutoUpdate with a period of 0 refreshes on
        // each frame.
        if ((!data.Options.AutoUpdate && period == 0) || Clock.RealTime - lastUpdateTime < period)
            return;

        // Set before the refresh, so that one that throws is tried again only after a full period.
        lastUpdateTime = Clock.RealTime;
        Refresh();
    }

    private void UpdateVisibility()
    {
        var value = data as CheatEntryValue;
        // A button carries its name on itself, so the label beside it stays hidden.
        Label.ShowIfAny(data is CheatEntryButton ? null : data.Options.Name);
        Description.ShowIfAny(data.Options.Description);
        Words.Active = Label.Object.Active || Description.Object.Active;
        Button.Object.Active = data is CheatEntryButton;
        SelectValueButton.Object.Active = data is CheatEntrySelectValue;
        Toggle.Object.Active = value?.ValueType == typeof(bool);
        InfoTextContainer.Active = value is { ScrollableByDragging: true };
        ValueText.Object.Active = value is not null && !Toggle.Object.Active && !InfoTextContainer.Active;
    }

    private void Refresh() => Try(data is CheatEntrySelectValue ? "Can not update selectable value" : "Can not update value", () =>
    {
        // Whether the entry is enabled is asked again at the press.
        Controls.Interactable = data is not CheatEntryValue { SetValue: null };
        Controls.Alpha = data.IsEnabled && Controls.Interactable ? 1 : DisabledAlpha;
        ButtonLabel.Text = data.Options.Name ?? "";
        SelectValueText.Text = (data as CheatEntrySelectValue)?.SelectedValue()?.Name ?? "";
        if (data is not CheatEntryValue entry)
            return;

        var value = entry.GetValue();
        InfoText.Text = value?.ToString() ?? "";
        // Set without raising Changed, which would send the value just read back to the entry
        // through OnToggled.
        Toggle.SetSilently(value is true);
        // Text that is being typed must not be overwritten by an automatic refresh.
        if (!ValueText.IsEditing)
            ValueText.Text = InfoText.Text;
    });

    private void OnToggled(bool isOn)
    {
        if (data is not CheatEntryValue { IsEnabled: true, SetValue: { } setValue })
        {
            // The switch has already flipped on screen; reading the value again turns it back.
            Refresh();
            return;
        }

        setValue(isOn);
        onApplied();
    }

    private void OnEditEnded(string text)
    {
        if (data is not CheatEntryValue entry)
            return;

        WhenEnabled($"Could not convert value '{text}' to '{entry.ValueType.Name}'", () =>
        {
            try
            {
                if (entry.TrySetValue(text))
                    onApplied();
            }
            catch (Exception)
            {
                // A throw from TrySetValue or onApplied lands here: the type's default is written
                // and shown, then the throw goes on to Try for the complaint, such as Could not
                // convert value 'abc' to 'Int32'. When TrySetValue returns false, nothing is reset
                // or applied.
                var zero = CheatPanelReflectionUtils.DefaultValue(entry.ValueType);
                entry.SetValue?.Invoke(zero);
                ValueText.Text = zero?.ToString() ?? "";
                throw;
            }
        });
    }

    private void WhenEnabled(string complaint, Action step)
    {
        if (data.IsEnabled)
            Try(complaint, step);
    }

    private void Try(string complaint, Action step)
    {
        try
        {
            step();
        }
        catch (Exception failure)
        {
            // The complaint takes the place of the description until the next Init. Words may have
            // been hidden for want of a name and a description, so it is switched on too.
            Description.ShowIfAny(complaint);
            Words.Active = true;
            PlatformLog.Error($"{complaint}\n{failure}");
            if (!data.Options.SuppressExceptions)
                throw;
        }
    }
}
