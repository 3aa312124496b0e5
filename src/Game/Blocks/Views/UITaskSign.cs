namespace Quillet.Game.Blocks;

/// <summary>Drops in at the start of a level and says what it asks for; then that flies up to its place.</summary>
public sealed class UITaskSign : Panel
{
    private const float DropTime = 0.35f, Stays = 1.1f, FlightTime = 0.4f;

    public UITaskSign(GameMode mode)
    {
        (Name, Picture, Size, Y) = ("TaskSign", "ui/panel-cream", (560, 300), 1300);
        var title = mode.ModeType switch { GameModeType.Journey_CollectProp => "Collect", GameModeType.Journey_EraseCellsCount => "Erase", _ => "Score" };
        Add(new Label { Text = title, TextSize = Theme.Title, Color = Theme.Ink, Y = 74 });
        var target = TargetView.Of(mode);
        target.Refresh();
        Add((Node)target).Y = -44;
    }

    public IEnumerator<Wait> Play(Vec2 up)
    {
        yield return Wait.For(this.MoveYTo(0, DropTime).Ease(Ease.BackOut));
        yield return Wait.Seconds(Stays);
        this.ScaleTo(0.3f, FlightTime);
        this.FadeTo(0, FlightTime).Ease(Ease.QuadIn);
        yield return Wait.For(this.MoveTo(up, FlightTime));
        Destroy();
    }
}
