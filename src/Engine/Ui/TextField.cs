namespace Quillet.Engine;

/// <summary>A field for one line of text.</summary>
public class TextField : Panel, IPointerTarget, IDragTarget, IKeyTarget, IWidget
{
    /// <summary>A second press within this time selects the whole text. In seconds.</summary>
    private const double MaxDoubleClickPause = 0.35;

    private const float CaretWidth = 3;
    private const char PasswordDot = '•';

    private string text = "";

    /// <summary>The position of the text cursor (caret): the number of letters before it.</summary>
    private int caret;

    /// <summary>The other end of the selection. It equals <see cref="caret"/> if nothing is selected.</summary>
    private int selectionAnchor;

    /// <summary>When the player last used the text field, in <see cref="Clock.RealTime"/>. The cursor doesn't blink right after that.</summary>
    private double lastInputTime;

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

    /// <summary>The text in the field. Setting this raises <see cref="Changed"/>, like typing does.</summary>
    public string Text
    {
        get => text;
        set
        {
            var allowed = RemoveInvalid(value);
            if (MaxLength > 0 && allowed.Length > MaxLength) allowed = allowed[..MaxLength];
            caret = allowed.Length;
            selectionAnchor = allowed.Length;
            ChangeText(allowed);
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
    public string SelectedText => text[SelectionStart..SelectionEnd];
    private int SelectionStart => Math.Min(caret, selectionAnchor);
    private int SelectionEnd => Math.Max(caret, selectionAnchor);

    public void Focus() => Stage.Input.Focus = this;

    public void SelectAll()
    {
        selectionAnchor = 0;
        caret = text.Length;
    }

    protected override void OnActiveChanged(bool isActive)
    {
        if (isActive) Stage.Widgets.Add(this);
        UpdateParts();
    }

    // ---- editing ----

    void IKeyTarget.OnFocus(bool focused)
    {
        if (focused) RestartBlinking();
        else selectionAnchor = caret;
    }

    void IKeyTarget.OnType(string typed) => ReplaceSelection(typed);

    bool IKeyTarget.OnKey(Key key)
    {
        RestartBlinking();
        var input = Stage.Input;
        var hasSelection = caret != selectionAnchor;
        switch (key)
        {
            case Key.Escape:
                input.Focus = null;
                return false;
            case Key.Enter:
                input.Focus = null;
                Submitted?.Invoke(text);
                break;
            case Key.Backspace:
                if (!hasSelection) selectionAnchor = GetNextPosition(-1, input.IsCommandHeld);
                ReplaceSelection("");
                break;
            case Key.Delete:
                if (!hasSelection) selectionAnchor = GetNextPosition(1, input.IsCommandHeld);
                ReplaceSelection("");
                break;
            case Key.Left or Key.Right when hasSelection && !input.IsShiftHeld:
                caret = key == Key.Left ? SelectionStart : SelectionEnd;
                selectionAnchor = caret;
                break;
            case Key.Left or Key.Right:
                MoveCaret(GetNextPosition(key == Key.Left ? -1 : 1, input.IsCommandHeld));
                break;
            case Key.Home or Key.Up:
                MoveCaret(0);
                break;
            case Key.End or Key.Down:
                MoveCaret(text.Length);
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
        else if (key is Key.C or Key.X && caret != selectionAnchor && !IsPassword)
        {
            Stage.Input.Clipboard.Text = SelectedText;
            if (key == Key.X) ReplaceSelection("");
        }
    }

    /// <summary>
    /// Replaces the selected text, or inserts a text at the cursor. If the result is longer than <see cref="MaxLength"/>, the end is cut off.
    /// </summary>
    private void ReplaceSelection(string replacement)
    {
        var start = SelectionStart;
        var end = SelectionEnd;
        replacement = RemoveInvalid(replacement);
        var remainingLength = text.Length - (end - start);
        var maxLength = MaxLength > 0 ? Math.Max(MaxLength - remainingLength, 0) : int.MaxValue;
        if (replacement.Length > maxLength) replacement = replacement[..maxLength];
        caret = start + replacement.Length;
        selectionAnchor = caret;
        RestartBlinking();
        ChangeText(string.Concat(text.AsSpan(0, start), replacement, text.AsSpan(end)));
    }

    /// <summary>
    /// Removes all characters that can't be entered: control characters such as line breaks, emoji, and those that <see cref="Accepts"/> rejects.
    /// </summary>
    private string RemoveInvalid(string characters) =>
        string.Concat(characters.Where(c => !char.IsControl(c) && !char.IsSurrogate(c) && Accepts?.Invoke(c) != false));

    private void ChangeText(string newText)
    {
        if (newText == text) return;
        text = newText;
        UpdateParts();
        Changed?.Invoke(newText);
    }

    /// <summary>Moves the text cursor. Extends the selection if the player holds Shift.</summary>
    private void MoveCaret(int position)
    {
        caret = position;
        if (!Stage.Input.IsShiftHeld) selectionAnchor = position;
    }

    /// <summary>Returns the position that is one letter or one word away from the text cursor.</summary>
    /// <param name="direction">1 for forward, -1 for back.</param>
    private int GetNextPosition(int direction, bool byWord)
    {
        var position = caret;
        do position += direction;
        while (byWord && !IsWordBoundary(position));
        return Math.Clamp(position, 0, text.Length);
    }

    /// <summary>Whether a word begins at a position. Also true at the start and the end of the text.</summary>
    private bool IsWordBoundary(int position) =>
        position <= 0 || position >= text.Length || (text[position - 1] == ' ' && text[position] != ' ');

    // ---- pointer ----

    void IPointerTarget.OnPress(Vec2 screenPosition)
    {
        var isDoubleClick = IsFocused && Stage.Clock.RealTime - lastInputTime < MaxDoubleClickPause;
        Focus();
        if (isDoubleClick) SelectAll();
        else MoveCaret(GetPositionAt(screenPosition));
        RestartBlinking();
    }

    bool IDragTarget.WantsDrag(Vec2 direction) => IsFocused && Math.Abs(direction.X) > Math.Abs(direction.Y);

    void IDragTarget.OnDrag(Vec2 screenPosition) => caret = GetPositionAt(screenPosition);

    /// <summary>Returns the position between two letters that is closest to a point on the screen.</summary>
    private int GetPositionAt(Vec2 screenPosition)
    {
        var x = Picking.ScreenToLocal(Label, screenPosition).X;
        var position = 0;
        while (position < text.Length && (GetWidthBefore(position) + GetWidthBefore(position + 1)) / 2 < x) position++;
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
        Selection.Active = isFocused && caret != selectionAnchor;
        Caret.Active = isFocused;
        if (!isFocused)
        {
            label.X = 0;
            return;
        }
        var caretX = GetWidthBefore(caret);
        var anchorX = GetWidthBefore(selectionAnchor);
        var textWidth = GetWidthBefore(text.Length);
        var visibleWidth = TextArea.RealSize.X - CaretWidth;
        // A long text is scrolled so that the cursor stays visible, but not beyond its end.
        var scrolledX = Math.Clamp(label.X, -caretX, visibleWidth - caretX);
        label.X = Math.Clamp(scrolledX, Math.Min(visibleWidth - textWidth, 0), 0);
        Caret.Position = (label.X + caretX + CaretWidth / 2, 0);
        Caret.Size = (CaretWidth, label.TextSize * 1.1f);
        Caret.Alpha = (Stage.Clock.RealTime - lastInputTime) % 1 < 0.5 ? 1 : 0;
        Selection.Position = (label.X + Math.Min(caretX, anchorX), 0);
        Selection.Size = (Math.Abs(caretX - anchorX), label.TextSize * 1.2f);
    }

    private void UpdateLabelText(Label label)
    {
        var wantedText = text == "" ? Placeholder : text;
        if (ReferenceEquals(wantedText, shownText)) return;
        shownText = wantedText;
        label.Alpha = text == "" ? 0.45f : 1;
        // A carriage return after each '<' keeps the label from reading typed text as a tag. Labels don't draw carriage returns.
        label.Text = IsPassword && text != "" ? new string(PasswordDot, text.Length) : wantedText.Replace("<", "<\r");
    }

    /// <summary>Returns the width of the text's first letters.</summary>
    private float GetWidthBefore(int letterCount)
    {
        var glyphs = Label.Font.Glyphs;
        var width = 0f;
        var previous = -1;
        for (var i = 0; i < Math.Min(letterCount, text.Length); i++)
        {
            var glyph = glyphs.GetIndex(IsPassword ? PasswordDot : text[i]);
            if (previous >= 0) width += glyphs.GetKerning(previous, glyph);
            width += glyphs[glyph].Advance;
            previous = glyph;
        }
        return width * Label.TextSize / glyphs.Size;
    }
}
