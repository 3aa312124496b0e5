using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The day's puzzle on the events panel.</summary>
public static class DailyRow
{
    /// <summary>None before the puzzle is open.</summary>
    public static Node? Make()
    {
        if (!DailyPuzzle.IsOpen) return null;
        var won = DailySelectController.getDailyPlayState();
        var row = new EventRow("Daily puzzle", Theme.Blue, "ui/icon-calendar", won ? "View" : "Play", DailyItem.Go) { Name = "Daily", About = won ? "Won! More tomorrow" : "Waiting for you" };
        if (!won) row.Add(new Badge("New") { Anchor = TopLeft, Position = (34, -18) });
        return row;
    }
}
