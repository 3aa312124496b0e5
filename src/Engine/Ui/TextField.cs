namespace Quillet.Engine;

/// <summary>A field for one line of text, which can be selected, copied and replaced.</summary>
public class TextField : Panel, IPointerTarget, IDragTarget, IKeyTarget, IWidget
{
    /// <summary>A second press within this time selects the whole text. In seconds.</summary>
    private const double MaxDoubleClickPause = 0.35;

    private const float CaretWidth = 3;
    private const char PasswordDot = '•';

    private EditableText content = new();

    /// <summary>When the player last used the text field, in <see cref="Clock.RealTime"/>. The cursor doesn't blink right after that.</summary>
    private double lastInputTime;

    /// <summary>When the text field was last pressed, in <see cref="Clock.RealTime"/>.</summary>
    private double lastPressTime = double.NegativeInfinity;

    /// <summary>The text that the label shows at the moment. Null means that the label must be updated.</summary>
    private string? shownText;

    public TextField()
    {
        Touchable = true;
        Picture = "ui/text-field";
        Size = (400, 72);
        var textArea = Add(new Node("Window") { Anchor = Anchor.Fill, Size = (-44, 0), ClipsChildren = true });
        textArea.Add(new Panel("Selection") { Anchor = Anchor.Left, Pivot = (0, 0.5f), Color = Theme.Blue.Color.Fade(0.3f) });
        textArea.Add(new Label("Text") { Anchor = Anchor.Left, Pivot = (0, 0.5f), Align = Align.Left, Font = Font.Medium, Color = Theme.Ink });
        textArea.Add(new Panel("Caret") { Anchor = Anchor.Left, Color = Theme.Blue });
    }

    // These parts aren't stored in fields, because a copy of the text field has its own parts.
    private Node TextArea => Children[0];
    private Panel Selection => (Panel)TextArea.Children[0];
    private Panel Caret => (Panel)TextArea.Children[2];

    /// <summary>The label that shows the text. Its font, size and colour can be changed, but not its text.</summary>
    public Label Label => (Label)TextArea.Children[1];

    /// <summary>The text in the field. Setting this raises <see cref="Changed"/>, like typing does, and moves the cursor to the end.</summary>
    public string Text
    {
        get => content.Text;
        set
        {
            var allowed = RemoveInvalid(value);
            if (MaxLength > 0 && allowed.Length > MaxLength) allowed = allowed[..MaxLength];
            var oldText = Text;
            content.Set(allowed);
            if (allowed != oldText) NotifyChange();
        }
    }

    /// <summary>A text that is shown while the field is empty.</summary>
    public string Placeholder { get; set; } = "";

    /// <summary>The largest number of characters; 0 for any number.</summary>
    public int MaxLength { get; set; }

    /// <summary>Decides which characters can be entered, such as <c>char.IsAsciiDigit</c> for numbers. Null allows all.</summary>
    public Func<char, bool>? Accepts { get; set; }

    /// <summary>Whether the text is shown as dots and can't be copied.</summary>
    public bool IsPassword
    {
        get;
        set
        {
            field = value;
            shownText = null;
        }
    }

    public Action<string>? Changed { get; set; }

    /// <summary>Called when the player presses Enter.</summary>
    public Action<string>? Submitted { get; set; }

    public bool IsFocused => Stage.Input.Focus == this;
    public string SelectedText => content.SelectedText;

    public void Focus() => Stage.Input.Focus = this;

    public void SelectAll() => content.SelectAll();

    protected override void OnActiveChanged(bool isActive)
    {
        if (isActive) Stage.Widgets.Add(this);
        UpdateParts();
    }

    // ---- editing ----

    void IKeyTarget.OnFocus(bool focused)
    {
        if (focused) RestartBlinking();
        else content.MoveCaret(content.Caret);
    }

    void IKeyTarget.OnType(string typed) => ReplaceSelection(typed);

    bool IKeyTarget.OnKey(Key key)
    {
        RestartBlinking();
        var input = Stage.Input;
        switch (key)
        {
            case Key.Escape:
                input.Focus = null;
                return false;
            case Key.Enter:
                input.Focus = null;
                Submitted?.Invoke(Text);
                break;
            case Key.Backspace:
                Delete(direction: -1);
                break;
            case Key.Delete:
                Delete(direction: 1);
                break;
            case Key.Left or Key.Right when content.HasSelection && !input.IsShiftHeld:
                content.MoveCaret(key == Key.Left ? content.SelectionStart : content.SelectionEnd);
                break;
            case Key.Left or Key.Right:
                MoveCaret(content.GetNextPosition(key == Key.Left ? -1 : 1, input.IsCommandHeld));
                break;
            case Key.Home or Key.Up:
                MoveCaret(0);
                break;
            case Key.End or Key.Down:
                MoveCaret(Text.Length);
                break;
            default:
                if (input.IsCommandHeld) OnCommand(key);
                // The text field doesn't use Tab and the function keys, so the game can react to them.
                return key is not (Key.Tab or >= Key.F1);
        }
        return true;
    }

    private void OnCommand(Key key)
    {
        if (key == Key.A) SelectAll();
        else if (key == Key.V) ReplaceSelection(Stage.Input.Clipboard.Text);
        else if (key is Key.C or Key.X && content.HasSelection && !IsPassword)
        {
            Stage.Input.Clipboard.Text = SelectedText;
            if (key == Key.X) ReplaceSelection("");
        }
    }

    /// <summary>Deletes the selected text. If nothing is selected, deletes the letter beside the text cursor, or the whole word with Control.</summary>
    /// <param name="direction">1 for the letter after the cursor, -1 for the one before it.</param>
    private void Delete(int direction)
    {
        if (!content.HasSelection) content.MoveCaret(content.GetNextPosition(direction, Stage.Input.IsCommandHeld), extendsSelection: true);
        ReplaceSelection("");
    }

    /// <summary>
    /// Replaces the selected text, or inserts a text at the cursor. If the result is longer than <see cref="MaxLength"/>, the end is cut off.
    /// </summary>
    private void ReplaceSelection(string replacement)
    {
        var allowed = RemoveInvalid(replacement);
        var oldText = Text;
        var remainingLength = oldText.Length - SelectedText.Length;
        var maxLength = MaxLength > 0 ? Math.Max(MaxLength - remainingLength, 0) : int.MaxValue;
        if (allowed.Length > maxLength) allowed = allowed[..maxLength];
        content.ReplaceSelection(allowed);
        RestartBlinking();
        if (Text != oldText) NotifyChange();
    }

    /// <summary>
    /// Removes all characters that can't be entered: control characters such as line breaks, emoji, and those that <see cref="Accepts"/> rejects.
    /// </summary>
    private string RemoveInvalid(string characters) =>
        string.Concat(characters.Where(c => !char.IsControl(c) && !char.IsSurrogate(c) && Accepts?.Invoke(c) != false));

    private void NotifyChange()
    {
        UpdateParts();
        Changed?.Invoke(Text);
    }

    /// <summary>Moves the text cursor. Extends the selection if the player holds Shift.</summary>
    private void MoveCaret(int position) => content.MoveCaret(position, extendsSelection: Stage.Input.IsShiftHeld);

    // ---- pointer ----

    void IPointerTarget.OnPress(Vec2 screenPosition)
    {
        var isDoubleClick = IsFocused && Stage.Clock.RealTime - lastPressTime < MaxDoubleClickPause;
        lastPressTime = Stage.Clock.RealTime;
        Focus();
        if (isDoubleClick) SelectAll();
        else MoveCaret(GetPositionAt(screenPosition));
        RestartBlinking();
    }

    bool IDragTarget.WantsDrag(Vec2 direction) => IsFocused && Math.Abs(direction.X) > Math.Abs(direction.Y);

    void IDragTarget.OnDrag(Vec2 screenPosition) => content.MoveCaret(GetPositionAt(screenPosition), extendsSelection: true);

    /// <summary>Returns the position between two letters that is closest to a point on the screen.</summary>
    private int GetPositionAt(Vec2 screenPosition)
    {
        var x = Picking.ScreenToLocal(Label, screenPosition).X;
        var position = 0;
        while (position < Text.Length && (GetWidthBefore(position) + GetWidthBefore(position + 1)) / 2 < x) position++;
        return position;
    }

    // ---- appearance ----

    private void RestartBlinking() => lastInputTime = Stage.Clock.RealTime;

    void IWidget.UpdateLayout() => UpdateParts();

    private void UpdateParts()
    {
        var label = Label;
        var isFocused = ActiveInHierarchy && IsFocused;
        UpdateLabelText(label);
        Selection.Active = isFocused && content.HasSelection;
        Caret.Active = isFocused;
        if (!isFocused)
        {
            label.X = 0;
            return;
        }
        var caretX = GetWidthBefore(content.Caret);
        var textWidth = GetWidthBefore(Text.Length);
        var visibleWidth = TextArea.RealSize.X - CaretWidth;
        // A long text is scrolled so that the cursor stays visible, but not beyond its end.
        var scrolledX = Math.Clamp(label.X, -caretX, visibleWidth - caretX);
        label.X = Math.Clamp(scrolledX, Math.Min(visibleWidth - textWidth, 0), 0);
        Caret.Position = (label.X + caretX + CaretWidth / 2, 0);
        Caret.Size = (CaretWidth, label.TextSize * 1.1f);
        var isCaretVisible = (Stage.Clock.RealTime - lastInputTime) % 1 < 0.5;
        Caret.Alpha = isCaretVisible ? 1 : 0;
        if (!content.HasSelection) return;
        var selectionX = GetWidthBefore(content.SelectionStart);
        Selection.Position = (label.X + selectionX, 0);
        Selection.Size = (GetWidthBefore(content.SelectionEnd) - selectionX, label.TextSize * 1.2f);
    }

    private void UpdateLabelText(Label label)
    {
        var isEmpty = Text == "";
        var wantedText = isEmpty ? Placeholder : Text;
        if (ReferenceEquals(wantedText, shownText)) return;
        shownText = wantedText;
        label.Alpha = isEmpty ? 0.45f : 1;
        // A carriage return after each '<' keeps the label from reading typed text as a tag. Labels don't draw carriage returns.
        label.Text = IsPassword && !isEmpty ? new string(PasswordDot, Text.Length) : wantedText.Replace("<", "<\r");
    }

    /// <summary>Returns the width of the text's first letters.</summary>
    private float GetWidthBefore(int letterCount)
    {
        var glyphs = Label.Font.Glyphs;
        var width = 0f;
        var previous = -1;
        foreach (var letter in Text.AsSpan(0, Math.Min(letterCount, Text.Length)))
        {
            var glyph = glyphs.GetIndex(IsPassword ? PasswordDot : letter);
            if (previous >= 0) width += glyphs.GetKerning(previous, glyph);
            width += glyphs[glyph].Advance;
            previous = glyph;
        }
        return width * Label.TextSize / glyphs.Size;
    }
}
