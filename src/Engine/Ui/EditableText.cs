namespace Quillet.Engine;

/// <summary>The text in a <see cref="TextField"/>, with its text cursor (caret) and its selection. Positions are numbers of letters.</summary>
internal struct EditableText()
{
    /// <summary>The end of the selection that doesn't move. It equals <see cref="Caret"/> if nothing is selected.</summary>
    private int anchor;

    public string Text { get; private set; } = "";

    /// <summary>The position of the text cursor: the number of letters before it.</summary>
    public int Caret { get; private set; }

    public readonly bool HasSelection => Caret != anchor;
    public readonly int SelectionStart => Math.Min(Caret, anchor);
    public readonly int SelectionEnd => Math.Max(Caret, anchor);
    public readonly string SelectedText => Text[SelectionStart..SelectionEnd];

    /// <summary>Replaces the whole text, and moves the cursor to its end.</summary>
    public void Set(string text)
    {
        Text = text;
        MoveCaret(text.Length);
    }

    /// <summary>Replaces the selected text, or inserts a text at the cursor.</summary>
    public void ReplaceSelection(string replacement)
    {
        var start = SelectionStart;
        Text = string.Concat(Text.AsSpan(0, start), replacement, Text.AsSpan(SelectionEnd));
        MoveCaret(start + replacement.Length);
    }

    /// <param name="extendsSelection">Whether the text between the old and the new position gets selected. If not, the selection ends.</param>
    public void MoveCaret(int position, bool extendsSelection = false)
    {
        Caret = position;
        if (!extendsSelection) anchor = position;
    }

    public void SelectAll()
    {
        anchor = 0;
        Caret = Text.Length;
    }

    /// <summary>Returns the position that is one letter or one word away from the cursor.</summary>
    /// <param name="direction">1 for forward, -1 for back.</param>
    public readonly int GetNextPosition(int direction, bool byWord)
    {
        var position = Caret;
        do position += direction;
        while (byWord && !IsWordBoundary(position));
        return Math.Clamp(position, 0, Text.Length);
    }

    /// <summary>Whether a word begins at a position. Words are separated by spaces only. Also true at the start and the end of the text.</summary>
    private readonly bool IsWordBoundary(int position) =>
        position <= 0 || position >= Text.Length || (Text[position - 1] == ' ' && Text[position] != ' ');
}
