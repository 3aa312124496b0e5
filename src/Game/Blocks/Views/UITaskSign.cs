namespace Quillet.Game.Blocks;

/// <summary>A sign that shows the target at the start of a level. It then flies to the place above the board where the target is displayed.</summary>
public sealed class UITaskSign : Panel
{
    private const float DropDuration = 0.35f, ShowDuration = 1.5f, FlightDuration = 0.4f;

    public UITaskSign(GameMode mode)
    {
        Name = "TaskSign";
        Picture = "ui/panel-cream";
        Size = (560, 300);
        Y = 1300;
        var title = mode.ModeType switch
        {
            GameModeType.Journey_CollectProp => "Collect",
            GameModeType.Journey_EraseCellsCount => "Clear",
            _ => "Score",
        };
        Add(new Label { Text = title, TextSize = Theme.Title, Color = Theme.Ink, Y = 74 });
        if (mode is GameMode_Journey_EraseCellsCount eraseMode) AddEraseTarget(eraseMode);
        else AddTarget(TargetView.Create(mode));
    }

    private void AddTarget(TargetView target)
    {
        target.Refresh();
        target.Y = -44;
        Add(target);
    }

    /// <summary>Adds the target with a text. The text explains two icons that are also displayed above the board.</summary>
    private void AddEraseTarget(GameMode_Journey_EraseCellsCount mode) => Add(new Column
    {
        Y = -40, Spacing = 10, FitWidth = true, FitHeight = true,
        Children = [
            CreateLine(Cell.GetCellSprite(mode.PieceColor!.Value), $"{mode.Target} squares"),
            CreateLine("ui/icon-puzzle", $"with {mode.ResiduePuzzles} pieces"),
        ],
    });

    private static Row CreateLine(Picture icon, string text) => new()
    {
        Spacing = 16, FitWidth = true, FitHeight = true,
        Children = [new Panel { Picture = icon, Size = (58, 58) }, new Label { Text = text, TextSize = Theme.Heading, Color = Theme.Ink }],
    };

    /// <param name="targetPosition">Where the sign flies to: the place above the board where the target is displayed.</param>
    public IEnumerator<Wait> Play(Vec2 targetPosition)
    {
        yield return Wait.For(this.MoveYTo(0, DropDuration).Ease(Ease.BackOut));
        // The sign stays for a moment. The player can click to continue earlier.
        var endTime = Stage.Clock.Time + ShowDuration;
        while (Stage.Clock.Time < endTime && !Stage.Input.WasPointerPressed) yield return Wait.Frame;
        this.ScaleTo(0.3f, FlightDuration);
        this.FadeTo(0, FlightDuration).Ease(Ease.QuadIn);
        yield return Wait.For(this.MoveTo(targetPosition, FlightDuration));
        Destroy();
    }
}
