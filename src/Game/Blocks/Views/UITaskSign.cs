namespace Quillet.Game.Blocks;

/// <summary>Drops in at the start of a level and says what it asks for; then that flies up to its place.</summary>
public sealed class UITaskSign : Panel
{
    private const float DropTime = 0.35f, Stays = 1.5f, FlightTime = 0.4f;

    public UITaskSign(GameMode mode)
    {
        (Name, Picture, Size, Y) = ("TaskSign", "ui/panel-cream", (560, 300), 1300);
        var title = mode.ModeType switch { GameModeType.Journey_CollectProp => "Collect", GameModeType.Journey_EraseCellsCount => "Clear", _ => "Score" };
        Add(new Label { Text = title, TextSize = Theme.Title, Color = Theme.Ink, Y = 74 });
        if (mode is GameMode_Journey_EraseCellsCount cells) Explain(cells);
        else Show(TargetView.Create(mode));
    }

    private void Show(ITargetView target)
    {
        target.Refresh();
        Add((Node)target).Y = -44;
    }

    /// <summary>What the two signs above the board stand for.</summary>
    private void Explain(GameMode_Journey_EraseCellsCount mode) => Add(new Column
    {
        Y = -40, Spacing = 10, FitWidth = true, FitHeight = true,
        Children = [Line(Cell.GetCellSprite(mode.PieceColor!.Value), $"{mode.Target} squares"), Line("ui/icon-puzzle", $"with {mode.ResiduePuzzles} pieces")],
    });

    private static Row Line(Picture sign, string text) => new()
    {
        Spacing = 16, FitWidth = true, FitHeight = true,
        Children = [new Panel { Picture = sign, Size = (58, 58) }, new Label { Text = text, TextSize = Theme.Heading, Color = Theme.Ink }],
    };

    public IEnumerator<Wait> Play(Vec2 up)
    {
        yield return Wait.For(this.MoveYTo(0, DropTime).Ease(Ease.BackOut));
        // Whoever has read it taps it away.
        for (var until = Stage.Clock.Time + Stays; Stage.Clock.Time < until && !Stage.Input.WasPointerPressed;) yield return Wait.Frame;
        this.ScaleTo(0.3f, FlightTime);
        this.FadeTo(0, FlightTime).Ease(Ease.QuadIn);
        yield return Wait.For(this.MoveTo(up, FlightTime));
        Destroy();
    }
}
