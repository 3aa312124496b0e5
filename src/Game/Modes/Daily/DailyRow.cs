using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The day's puzzle on the events panel.</summary>
public static class DailyRow
{
    private const float TextAt = 140;

    /// <summary>None before the puzzle is open.</summary>
    public static Node? Make()
    {
        if (!DailyPuzzle.IsOpen) return null;
        var won = DailySelectController.getDailyPlayState();
        var row = new Panel("Daily")
        {
            Picture = "ui/panel-cream", Size = (TallCard.Inside, 150),
            Children = [
                new Panel { Picture = "ui/icon-calendar", Size = (104, 104), Anchor = Left, X = 70 },
                new Label { Text = "Daily puzzle", TextSize = 38, Color = Theme.Blue.Dark, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (TextAt, 20), Size = (260, 50) },
                new Label
                {
                    Text = won ? "Won! A new one tomorrow" : "Waiting for you", TextSize = Theme.Small, Color = Theme.Ink, Align = Align.Left,
                    Anchor = Left, Pivot = (0, 0.5f), Position = (TextAt, -28), Size = (270, 30),
                },
                new Button(Theme.Blue, won ? "Look" : "Play", Theme.Body) { Picture = Theme.Blue.Small, Size = (152, 78), Anchor = Right, X = -88, Click = DailyItem.Go },
            ],
        };
        if (!won) row.Add(new Badge("New") { Anchor = TopLeft, Position = (34, -18) });
        return row;
    }
}
