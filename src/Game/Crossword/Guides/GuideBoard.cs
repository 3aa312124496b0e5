namespace Quillet.Game;

/// <summary>The card with the text of a tutorial. It can point at a node, and can have a button to confirm the text.</summary>
public sealed class GuideBoard : Column
{
    // Names of the card's animations.
    public const string ShowClip = "show";
    public const string CloseClip = "close";

    /// <summary>The width of the shadow in the card's picture. The card's size includes the shadow.</summary>
    public const float Shadow = 20;

    private readonly GuidePointer pointer;

    /// <summary>Creates the card with its text.</summary>
    /// <param name="hasButton">Whether the card has a button that closes the tutorial.</param>
    /// <param name="rows">Additional content below the text.</param>
    public GuideBoard(string text, bool hasButton = true, params ReadOnlySpan<Node> rows)
    {
        Name = "Board";
        Picture = "ui/card-plain";
        Width = 620;
        FitHeight = true;
        Spacing = 20;
        Touchable = true;
        Padding = (Shadow + 24, Shadow + 26);
        TextLabel = Add(new Paragraph(text) { Name = "Text_Des", Width = 520 });
        foreach (var row in rows) Add(row);
        if (hasButton)
            Add(new Button(Theme.Green, "Got it", Theme.Heading) { Name = "GotIt", Size = (270, 100), Components = [new GotItButton()] });
        pointer = new GuidePointer(this);
        Add(pointer.Arrow);
        Add<Animator>().Add(ShowClip, Appear).Add(CloseClip, () => new Sequence(this).Insert(0, this.FadeTo(0, 0.15f)));
        AddComponent(pointer);
    }

    public Label TextLabel { get; }

    /// <inheritdoc cref="GuidePointer.PointAt"/>
    public void PointAt(Node target, float gap = 14, bool? below = null) => pointer.PointAt(target, gap, below);

    private Sequence Appear() => new Sequence(this)
        .Insert(0, () =>
        {
            Scale = (0.8f, 0.8f);
            Alpha = 0;
        })
        .Insert(0, this.FadeTo(1, 0.15f))
        .Insert(0, this.ScaleTo(1, 0.3f).Ease(Ease.BackOut));
}
