/*
 * Keeps an edited string together with a caret and a selection, and shows all three through a
 * label and an image. Keyboard focus lives in the input system, so the field is being edited
 * exactly while it is the focus there. Typing, pasting, deleting and setting the text all end in
 * Replace, which filters, stores, redraws and then raises Changed. Plain caret moves go through
 * MoveCaret, and both ways lead to ShowCaret, which slides the label and places the caret image.
 */
namespace Tidecall.Engine;

/// <summary>One line of text to type into. A tap gives it the keyboard; Enter, Escape or a tap elsewhere takes it away.</summary>
public sealed class TextField : Control, IClickHandler, IKeyboardFocus
{
    private const float BlinkPeriod = 1;

    private static readonly char[] LineBreaks = ['\r', '\n', '\t'];

    private string text = "";
    /// <summary>
    /// Places between letters, from 0 to the text's length. The anchor stays put while the caret
    /// extends a selection: in "abcd", anchor 3 and caret 1 select "bc".
    /// </summary>
    private int caret, anchor;
    private float blinkStart;

    /// <summary>
    /// Left-aligned, unbroken and literal. It fills its parent, which masks it, and slides in it to keep the caret in view.
    /// </summary>
    public Label Label { get; init; } = null!;

    /// <summary>Shown while the text is empty and nobody is typing.</summary>
    public SceneObject? Placeholder { get; init; }

    /// <summary>A child of the label. It widens over the text that is selected.</summary>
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
        // Goes through the same filter and limit as typing and raises Changed too, but IsReadOnly
        // doesn't stop it.
        set => Replace(0, text.Length, value ?? "");
    }

    public bool IsEditing => System.Focus == this;

    public event Action<string>? Changed;

    /// <summary>The font lacks a letter that was typed or pasted, so it was left out. Comes after any <see cref="Changed"/>.</summary>
    public event Action? LetterRefused;

    /// <summary>However the editing ended.</summary>
    public event Action<string>? EditEnded;

    /// <summary>After <see cref="EditEnded"/>, when Enter ended it.</summary>
    public event Action<string>? Submitted;

    private (int From, int To) Selection => (Math.Min(anchor, caret), Math.Max(anchor, caret));

    private bool HasSelection => anchor != caret;

    private static InputSystem System => Host.Current.Get<InputSystem>();

    private static bool IsCommandHeld =>
        Input.IsHeld(Key.LeftControl) || Input.IsHeld(Key.RightControl) || Input.IsHeld(Key.LeftSuper) || Input.IsHeld(Key.RightSuper);

    private static bool IsShiftHeld => Input.IsHeld(Key.LeftShift) || Input.IsHeld(Key.RightShift);

    public void BeginEdit()
    {
        if (IsEditing || !IsActiveAndEnabled || !IsUsable)
            return;

        // The old focus is told of a press on this object, so that another field ends its editing.
        // This has to come before the focus is overwritten, because EndEdit does nothing for a
        // field that no longer has it.
        System.Focus?.OnPress(Object);
        System.Focus = this;
        caret = anchor = text.Length;
        Show();
    }

    public void EndEdit()
    {
        if (!IsEditing)
            return;

        // The focus goes first, so that Show already sees the field as idle: the placeholder may
        // return and the line slides back to its start.
        System.Focus = null;
        caret = anchor = 0;
        Show();
        EditEnded?.Invoke(text);
    }

    void IClickHandler.OnClick(PointerEvent pointer)
    {
        BeginEdit();
        if (!IsEditing)
            return;

        var x = Label.UiRect.ScreenToLocal(pointer.Position).X - Label.UiRect.Rect.X;
        // Every place is tried, including the one after the last letter, and the nearest wins; on
        // a tie, the left one.
        MoveCaret(Enumerable.Range(0, text.Length + 1).MinBy(index => Math.Abs(Offset(index) - x)));
    }

    void IKeyboardFocus.OnPress(SceneObject? hit)
    {
        if (hit == null || !hit.IsAtOrBelow(Object))
            EndEdit();
    }

    void IKeyboardFocus.OnLetter(char letter) => Insert(letter.ToString());

    void IKeyboardFocus.OnKey(Key key)
    {
        switch (key)
        {
            case Key.Backspace or Key.Delete when !IsReadOnly:
                // Without a selection, the neighbouring letter is selected and then removed:
                // Backspace at 3 removes from 2 to 3. At either end of the text the clamp leaves
                // an empty range, so nothing changes.
                if (!HasSelection)
                    anchor = Math.Clamp(caret + (key == Key.Delete ? 1 : -1), 0, text.Length);
                Replace(Selection.From, Selection.To, "");
                break;
            case Key.Left when HasSelection && !IsShiftHeld:
                MoveCaret(Selection.From);
                break;
            case Key.Right when HasSelection && !IsShiftHeld:
                MoveCaret(Selection.To);
                break;
            case Key.Left or Key.Right or Key.Home or Key.End:
                MoveCaret(key switch { Key.Left => caret - 1, Key.Right => caret + 1, Key.Home => 0, _ => text.Length }, IsShiftHeld);
                break;
            case Key.A when IsCommandHeld:
                anchor = 0;
                MoveCaret(text.Length, selects: true);
                break;
            case Key.C or Key.X when IsCommandHeld && HasSelection:
                Device.Current.WriteClipboard(text[Selection.From..Selection.To]);
                // A read-only field still copies on X, but keeps its text.
                if (key == Key.X && !IsReadOnly)
                    Replace(Selection.From, Selection.To, "");
                break;
            case Key.V when IsCommandHeld:
                Paste().Forget();
                break;
            case Key.Escape:
                EndEdit();
                break;
            case Key.Enter or Key.KeypadEnter:
                EndEdit();
                // Reads the text again, so a change made by an EditEnded handler is included.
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

    private async Task Paste()
    {
        var copied = await Device.Current.ReadClipboard();
        // Editing may have ended while the clipboard was being read. Line breaks and tabs become
        // single spaces, "a\r\nb" giving "a b"; the filter would otherwise drop them and join the
        // words.
        if (IsEditing)
            Insert(string.Join(' ', copied.Split(LineBreaks, StringSplitOptions.RemoveEmptyEntries)));
    }

    private void Insert(string typed)
    {
        if (IsReadOnly)
            return;

        // Without this check, a refused letter would still delete the selection.
        if (typed.Any(Accepts))
            Replace(Selection.From, Selection.To, typed);
        if (typed.Any(IsUnknown))
            LetterRefused?.Invoke();
    }

    private void Replace(int from, int to, string inserted)
    {
        // What is replaced makes room: with a limit of 5, replacing 2 of 4 letters leaves room for
        // 3. A negative result, when the text is already over the limit, takes nothing.
        var room = CharacterLimit > 0 ? CharacterLimit - (text.Length - (to - from)) : int.MaxValue;
        inserted = string.Concat(inserted.Where(Accepts).Take(room));
        var before = text;
        text = text[..from] + inserted + text[to..];
        caret = anchor = from + inserted.Length;
        // Text set before creation is only stored; OnEnabled shows it later.
        if (IsCreated)
            Show();
        if (text != before)
            Changed?.Invoke(text);
    }

    private bool Accepts(char letter) => DigitsOnly ? char.IsAsciiDigit(letter) : !char.IsControl(letter) && !IsUnknown(letter);

    private bool IsUnknown(char letter) => !char.IsControl(letter) && Label.Font?.Has(letter) == false;

    private void Show()
    {
        Label.Text = text;
        Placeholder?.Active = text.Length == 0 && !IsEditing;
        MoveCaret(caret);
    }

    private void MoveCaret(int index, bool selects = false)
    {
        (caret, blinkStart) = (Math.Clamp(index, 0, text.Length), Clock.RealTime);
        if (!selects)
            anchor = caret;
        ShowCaret();
    }

    private void ShowCaret()
    {
        var x = IsEditing ? Offset(caret) : 0;
        var line = Label.UiRect;
        // Slides left only when the caret would pass the right edge. With a width of 100 and a
        // caret 4 wide, x = 150 gives -54, so the caret ends exactly at the edge; x = 50 gives 0.
        line.AnchoredPosition = line.AnchoredPosition with { X = Math.Min(0, line.Size.X - CaretWidth - x) };
        if (Caret == null)
            return;

        // Lit for the first half of each period; a selection doesn't blink.
        Caret.Enabled = IsEditing && (HasSelection || (Clock.RealTime - blinkStart) % BlinkPeriod < BlinkPeriod / 2);
        Caret.Alpha = HasSelection ? 0.25f : 1;
        var (left, right) = HasSelection ? (Offset(Selection.From), Offset(Selection.To)) : (x, x + CaretWidth);
        Caret.UiRect.SetOffsets(Caret.UiRect.OffsetMin with { X = left }, Caret.UiRect.OffsetMax with { X = right });
    }

    /// <summary>From the start of the line to the place before this letter.</summary>
    private float Offset(int index)
    {
        float ems = 0;
        // Advances are in ems, hence the font size below: 0.5 and 0.6 at size 20 put index 2 at
        // 22. The Min guards against fewer pieces than letters.
        foreach (ref readonly var piece in Label.Pieces[..Math.Min(index, Label.Pieces.Length)])
            ems += piece.Advance;
        return ems * Label.FontSize;
    }
}
