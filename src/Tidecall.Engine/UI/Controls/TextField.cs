namespace Tidecall.Engine;

/// <summary>One line of text to type into. A tap gives it the keyboard; Enter, Escape or a tap elsewhere takes it away.</summary>
public sealed class TextField : Control, IClickHandler, IKeyboardFocus
{
    private const float BlinkPeriod = 1;

    private string text = "";
    private int caret;
    private bool isAllSelected;
    private float blinkStart;

    /// <summary>
    /// Left-aligned, unbroken and literal. It fills its parent, which masks it, and slides in it to keep the caret in view.
    /// </summary>
    public Label Label { get; init; } = null!;

    /// <summary>Shown while the text is empty.</summary>
    public SceneObject? Placeholder { get; init; }

    /// <summary>A child of the label. It widens over the text while all of that is selected.</summary>
    public Image? Caret { get; init; }

    public float CaretWidth { get; init; } = 4;

    /// <summary>0 is no limit.</summary>
    [Authored]
    public int CharacterLimit { get; set; }

    [Authored]
    public bool DigitsOnly { get; set; }

    [Authored]
    public bool IsReadOnly { get; set; }

    [Authored]
    public string Text
    {
        get => text;
        set => Replace(0, text.Length, value ?? "");
    }

    public bool IsEditing => System.Focus == this;

    public event Action<string>? Changed;

    public event Action<string>? Selected;

    /// <summary>However the editing ended.</summary>
    public event Action<string>? EditEnded;

    /// <summary>After <see cref="EditEnded"/>, when Enter ended it.</summary>
    public event Action<string>? Submitted;

    private static InputSystem System => Host.Current.Get<InputSystem>();

    private static bool IsCommandHeld =>
        Input.IsHeld(Key.LeftControl) || Input.IsHeld(Key.RightControl) || Input.IsHeld(Key.LeftSuper) || Input.IsHeld(Key.RightSuper);

    public void BeginEdit()
    {
        if (IsEditing || !IsActiveAndEnabled || !IsUsable)
            return;

        System.Focus?.OnPress(Object);
        System.Focus = this;
        MoveCaret(text.Length);
        Selected?.Invoke(text);
    }

    public void EndEdit()
    {
        if (!IsEditing)
            return;

        System.Focus = null;
        MoveCaret(0);
        EditEnded?.Invoke(text);
    }

    void IClickHandler.OnClick(PointerEvent pointer)
    {
        BeginEdit();
        if (!IsEditing)
            return;

        var x = Label.UiRect.ScreenToLocal(pointer.Position).X - Label.UiRect.Rect.X;
        MoveCaret(Enumerable.Range(0, text.Length + 1).MinBy(index => Math.Abs(Offset(index) - x)));
    }

    void IKeyboardFocus.OnPress(SceneObject? hit)
    {
        if (hit == null || !hit.IsAtOrBelow(Object))
            EndEdit();
    }

    void IKeyboardFocus.OnLetter(char letter) => Edit(caret, caret, letter.ToString());

    void IKeyboardFocus.OnKey(Key key)
    {
        switch (key)
        {
            case Key.Backspace:
                Edit(Math.Max(caret - 1, 0), caret, "");
                break;
            case Key.Delete:
                Edit(caret, Math.Min(caret + 1, text.Length), "");
                break;
            case Key.Left or Key.Right or Key.Home or Key.End:
                MoveCaret(key switch { Key.Left => caret - 1, Key.Right => caret + 1, Key.Home => 0, _ => text.Length });
                break;
            case Key.A when IsCommandHeld:
                isAllSelected = text.Length > 0;
                break;
            case Key.C when IsCommandHeld && isAllSelected:
                Device.Current.WriteClipboard(text);
                break;
            case Key.V when IsCommandHeld:
                Edit(caret, caret, Device.Current.ReadClipboard());
                break;
            case Key.Escape:
                EndEdit();
                break;
            case Key.Enter or Key.KeypadEnter:
                EndEdit();
                Submitted?.Invoke(text);
                break;
        }
    }

    protected override void OnEnabled() => Show();

    protected override void OnDisabled()
    {
        base.OnDisabled();
        EndEdit();
    }

    protected internal override void OnLateUpdate()
    {
        if (IsEditing && !IsUsable)
            EndEdit();
        else if (IsEditing)
            ShowCaret();
    }

    private void Edit(int from, int to, string inserted)
    {
        if (IsReadOnly)
            return;

        if (isAllSelected)
            (from, to) = (0, text.Length);
        Replace(from, to, inserted);
    }

    private void Replace(int from, int to, string inserted)
    {
        var room = CharacterLimit > 0 ? CharacterLimit - (text.Length - (to - from)) : int.MaxValue;
        inserted = string.Concat(inserted.Where(Accepts).Take(room));
        var before = text;
        text = text[..from] + inserted + text[to..];
        (caret, isAllSelected) = (from + inserted.Length, false);
        if (IsCreated)
            Show();
        if (text != before)
            Changed?.Invoke(text);
    }

    private bool Accepts(char letter) => DigitsOnly ? char.IsAsciiDigit(letter) : !char.IsControl(letter) && !char.IsSurrogate(letter);

    private void Show()
    {
        Label.Text = text;
        Placeholder?.Active = text.Length == 0;
        MoveCaret(caret);
    }

    private void MoveCaret(int index)
    {
        (caret, isAllSelected, blinkStart) = (Math.Clamp(index, 0, text.Length), false, Clock.RealTime);
        ShowCaret();
    }

    private void ShowCaret()
    {
        var x = IsEditing ? Offset(caret) : 0;
        var line = Label.UiRect;
        line.AnchoredPosition = line.AnchoredPosition with { X = Math.Min(0, line.Size.X - CaretWidth - x) };
        if (Caret == null)
            return;

        Caret.Enabled = IsEditing && (isAllSelected || (Clock.RealTime - blinkStart) % BlinkPeriod < BlinkPeriod / 2);
        Caret.Alpha = isAllSelected ? 0.25f : 1;
        var (left, right) = isAllSelected ? (0, Offset(text.Length)) : (x, x + CaretWidth);
        Caret.UiRect.SetOffsets(Caret.UiRect.OffsetMin with { X = left }, Caret.UiRect.OffsetMax with { X = right });
    }

    /// <summary>From the start of the line to the place before this letter.</summary>
    private float Offset(int index)
    {
        float ems = 0;
        foreach (ref readonly var piece in Label.Pieces[..Math.Min(index, Label.Pieces.Length)])
            ems += piece.Advance;
        return ems * Label.FontSize;
    }
}
