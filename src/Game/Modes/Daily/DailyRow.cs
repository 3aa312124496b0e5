using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The row for the daily puzzle on the events panel.</summary>
public static class DailyRow
{
    /// <summary>Creates the row. Returns null if the daily puzzle isn't unlocked yet.</summary>
    public static Node? Create()
    {
        if (!DailyPuzzle.IsUnlocked) return null;
        var canPlay = DailyPuzzle.CanPlayToday;
        var row = new EventRow("Daily puzzle", Theme.Blue, "ui/icon-calendar", canPlay ? "Play" : "View", DailyItem.Go) { Name = "Daily" };
        if (canPlay)
        {
            row.Description = "Waiting for you";
            row.Add(new Badge("New") { Anchor = TopLeft, Position = (34, -18) });
        }
        else row.Description = DailyPuzzle.IsTodayWon ? "Won! More tomorrow" : "More tomorrow";
        return row;
    }
}
