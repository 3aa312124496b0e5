namespace Quillet.Engine;

/// <summary>A line that can be typed into.</summary>
public class TextField : Panel, IPointerTarget, IDragTarget, IKeyTarget, IWidget
{
    private const double DoubleClick = 0.35;
    private const float CaretWidth = 3;
    private const char Dot = '•';

    private string text = "";
    private int caret;
    /// <summary>The other end of what is selected.</summary>
    private int mark;
    private double touched;
    /// <summary>What the label shows now.</summary>
    private string? written;

    public TextField()
    {
        Touchable = true;
        (Picture, Size) = ("ui/text-field", (400, 72));
        var window = Add(new Node("Window") { Anchor = Anchor.Fill, Size = (-44, 0), Clip = true });
        window.Add(new Panel("Selection") { Anchor = Anchor.Left, Pivot = (0, 0.5f), Color = Theme.Blue.Color.Fade(0.3f) });
        window.Add(new Label("Text") { Anchor = Anchor.Left, Pivot = (0, 0.5f), Align = Align.Left, Font = Font.Medium, Color = Theme.Ink });
        window.Add(new Panel("Caret") { Anchor = Anchor.Left, Color = Theme.Blue });
    }

    // Found anew each time, so that a copy of the field shows its own parts.
    private Node View => Children[0];
    private Panel Selection => (Panel)View.Children[0];
    private Panel Caret => (Panel)View.Children[2];
    /// <summary>Its font, size and colour are those of the field.</summary>
    public Label Label => (Label)View.Children[1];

    /// <summary>A change by code is told as one by hand is.</summary>
    public string Text
    {
        get => text;
        set
        {
            var clean = Clean(value);
            if (MaxLength > 0 && clean.Length > MaxLength) clean = clean[..MaxLength];
            caret = mark = clean.Length;
            Change(clean);
        }
    }

    /// <summary>Shown while nothing is written.</summary>
    public string Placeholder { get; set; } = "";
    /// <summary>0 for any length.</summary>
    public int MaxLength { get; set; }
    /// <summary>Which letters it takes: <c>char.IsAsciiDigit</c> for numbers.</summary>
    public Func<char, bool>? Accepts { get; set; }
    /// <summary>Shows dots and can't be copied from.</summary>
    public bool IsPassword
    {
        get;
        set
        {
            field = value;
            written = null;
        }
    }

    public Action<string>? Changed { get; set; }
    /// <summary>The player pressed Enter.</summary>
    public Action<string>? Submitted { get; set; }

    public bool IsFocused => Stage.Input.Focus == this;
    public string SelectedText => text[Math.Min(caret, mark)..Math.Max(caret, mark)];

    public void Focus() => Stage.Input.Focus = this;

    public void SelectAll() => (mark, caret) = (0, text.Length);

    protected override void OnActiveChanged(bool alive)
    {
        if (alive) Stage.Widgets.Add(this);
        Show();
    }

    // ---- writing ----

    void IKeyTarget.OnFocus(bool focused)
    {
        if (focused) Touch();
        else mark = caret;
    }

    void IKeyTarget.OnType(string typed) => Insert(typed);

    bool IKeyTarget.OnKey(Key key)
    {
        Touch();
        var input = Stage.Input;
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
                if (caret == mark) mark = Next(-1, input.IsCommandHeld);
                Insert("");
                break;
            case Key.Delete:
                if (caret == mark) mark = Next(1, input.IsCommandHeld);
                Insert("");
                break;
            case Key.Left or Key.Right when caret != mark && !input.IsShiftHeld:
                caret = mark = key == Key.Left ? Math.Min(caret, mark) : Math.Max(caret, mark);
                break;
            case Key.Left or Key.Right:
                MoveCaret(Next(key == Key.Left ? -1 : 1, input.IsCommandHeld));
                break;
            case Key.Home or Key.Up:
                MoveCaret(0);
                break;
            case Key.End or Key.Down:
                MoveCaret(text.Length);
                break;
            default:
                if (input.IsCommandHeld) OnCommand(key);
                return key is not (Key.Tab or >= Key.F1);
        }
        return true;
    }

    private void OnCommand(Key key)
    {
        if (key == Key.A) SelectAll();
        else if (key == Key.V) Insert(Stage.Input.Clipboard.Text);
        else if (key is Key.C or Key.X && caret != mark && !IsPassword)
        {
            Stage.Input.Clipboard.Text = SelectedText;
            if (key == Key.X) Insert("");
        }
    }

    /// <summary>Puts letters in place of what is selected, as many as there is room for.</summary>
    private void Insert(string letters)
    {
        var (start, end) = (Math.Min(caret, mark), Math.Max(caret, mark));
        letters = Clean(letters);
        var room = MaxLength > 0 ? Math.Max(MaxLength - (text.Length - (end - start)), 0) : int.MaxValue;
        if (letters.Length > room) letters = letters[..room];
        caret = mark = start + letters.Length;
        Touch();
        Change(string.Concat(text.AsSpan(0, start), letters, text.AsSpan(end)));
    }

    /// <summary>Without what no line can show.</summary>
    private string Clean(string letters) =>
        string.Concat(letters.Where(letter => !char.IsControl(letter) && !char.IsSurrogate(letter) && Accepts?.Invoke(letter) != false));

    private void Change(string to)
    {
        if (to == text) return;
        text = to;
        Show();
        Changed?.Invoke(to);
    }

    private void MoveCaret(int to)
    {
        caret = to;
        if (!Stage.Input.IsShiftHeld) mark = to;
    }

    /// <summary>The place one letter or one word further.</summary>
    private int Next(int way, bool word)
    {
        var at = caret;
        do at += way;
        while (word && at > 0 && at < text.Length && !(text[at - 1] == ' ' && text[at] != ' '));
        return Math.Clamp(at, 0, text.Length);
    }

    // ---- pointer ----

    void IPointerTarget.OnPress(Vec2 screen)
    {
        var again = IsFocused && Stage.Clock.RealTime - touched < DoubleClick;
        Focus();
        if (again) SelectAll();
        else MoveCaret(LetterAt(screen));
        Touch();
    }

    bool IDragTarget.WantsDrag(Vec2 direction) => IsFocused && Math.Abs(direction.X) > Math.Abs(direction.Y);

    void IDragTarget.OnDrag(Vec2 screen) => caret = LetterAt(screen);

    private int LetterAt(Vec2 screen)
    {
        var x = Picking.ScreenToLocal(Label, screen).X;
        var at = 0;
        while (at < text.Length && (PenAt(at) + PenAt(at + 1)) / 2 < x) at++;
        return at;
    }

    // ---- look ----

    private void Touch() => touched = Stage.Clock.RealTime;

    void IWidget.UpdateLayout() => Show();

    private void Show()
    {
        var (label, focused) = (Label, ActiveInHierarchy && IsFocused);
        Write(label);
        Selection.Active = focused && caret != mark;
        Caret.Active = focused;
        if (!focused)
        {
            label.X = 0;
            return;
        }
        var (at, from, all, room) = (PenAt(caret), PenAt(mark), PenAt(text.Length), View.RealSize.X - CaretWidth);
        // The text moves so that the caret is seen, and leaves no empty end.
        label.X = Math.Clamp(Math.Clamp(label.X, -at, room - at), Math.Min(room - all, 0), 0);
        Caret.Position = (label.X + at + CaretWidth / 2, 0);
        Caret.Size = (CaretWidth, label.TextSize * 1.1f);
        Caret.Alpha = (Stage.Clock.RealTime - touched) % 1 < 0.5 ? 1 : 0;
        Selection.Position = (label.X + Math.Min(at, from), 0);
        Selection.Size = (Math.Abs(at - from), label.TextSize * 1.2f);
    }

    private void Write(Label label)
    {
        var wanted = text == "" ? Placeholder : text;
        if (ReferenceEquals(wanted, written)) return;
        written = wanted;
        label.Alpha = text == "" ? 0.45f : 1;
        // A return is no letter; behind a bracket it keeps what is typed from being read as a tag.
        label.Text = IsPassword && text != "" ? new string(Dot, text.Length) : wanted.Replace("<", "<\r");
    }

    /// <summary>How far from the start of the text so many letters reach.</summary>
    private float PenAt(int count)
    {
        var letters = Label.Font.Glyphs;
        var (pen, last) = (0f, -1);
        for (var i = 0; i < Math.Min(count, text.Length); i++)
        {
            var letter = letters.GetIndex(IsPassword ? Dot : text[i]);
            if (last >= 0) pen += letters.GetKerning(last, letter);
            pen += letters[letter].Advance;
            last = letter;
        }
        return pen * Label.TextSize / letters.Size;
    }
}
