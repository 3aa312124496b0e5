namespace Quillet.Game;

// Animates the whole cell: its entrance and exit, and highlights that draw attention to it.
public sealed partial class Cell
{
    private static readonly Color AssistColor = "#2fae4a";

    private readonly PooledNode lastWordHighlight = new(static () => Pool.LastWordImagePool);
    private readonly PooledNode butterflyHighlight = new(static () => Pool.ButterflyLastWordImagePool);
    private Tween? punchTween;

    /// <summary>Plays the cell's entrance animation.</summary>
    public void CellShowAni()
    {
        Node.Scale = (0.3f, 0.3f);
        Node.ScaleTo(1, 0.33f).Ease(Ease.BackOut);
        if (ConsoleManager.Instance?.ShowAssistAnswer == true) ShowAnswerToTester();
    }

    /// <summary>Shows a hidden letter in another colour, for testers.</summary>
    private void ShowAnswerToTester()
    {
        if (isShown) return;
        letterText.Text = Letter;
        letterText.Color = AssistColor;
    }

    /// <summary>Shakes the cell in the direction of its word, to show that the word was found before.</summary>
    public void CellPunch(bool isHorizontal)
    {
        Game.Parts.ShownCells.Add(Node);
        StopPunch();
        punchTween = Node.PunchPosition(isHorizontal ? (5, 0) : (0, 5), 1, swings: 10);
    }

    private void StopPunch()
    {
        punchTween?.Kill();
        Node.LocalPosition = originCellLocalPosition;
    }

    /// <summary>Highlights the cell as a part of the last missing word.</summary>
    public void DoSliderAnim()
    {
        var isNew = !lastWordHighlight.IsInUse;
        var highlight = AddHighlight(lastWordHighlight);
        // Directly behind the cell's last child, usually the letter.
        if (isNew) highlight.Index = Node.Children.Count - 2;
        highlight.Get<Animator>()?.Play(CellEffects.HighlightClip);
    }

    /// <summary>Plays this cell's part of a highlight that runs over the whole board.</summary>
    public void DoButerflySliderAnim()
    {
        var highlight = AddHighlight(butterflyHighlight);
        highlight.Index = 1;
        highlight.Get<Animator>()?.Play(CellEffects.HighlightClip);
    }

    /// <summary>Returns a highlight that covers the cell. It is taken from its pool unless it is already in use.</summary>
    private Node AddHighlight(PooledNode highlight)
    {
        if (!highlight.IsInUse) SetRectTransform(highlight.Allocate(), Node);
        return highlight.Allocate();
    }

    /// <summary>Plays the cell's exit animation when the level is won.</summary>
    private void PlayExitAnimation()
    {
        if (!Node.ActiveInHierarchy) return;
        Node.Rotation = 0;
        Node.RotateTo(-45, 0.5f);
        Node.ScaleTo(0.3f, 0.5f);
        Node.FadeTo(0, 0.5f);
    }
}
