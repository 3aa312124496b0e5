using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The day's puzzle on the events panel.</summary>
public static class DailyRow
{
    /// <summary>None before the puzzle is open.</summary>
    public static Node? Create()
    {
        if (!DailyPuzzle.IsUnlocked) return null;
        var waits = DailySelectController.CanPlayToday;
        var row = new EventRow("Daily puzzle", Theme.Blue, "ui/icon-calendar", waits ? "Play" : "View", DailyItem.Go) { Name = "Daily" };
        row.Description = waits ? "Waiting for you" : DailySelectController.getDailyPlayState() ? "Won! More tomorrow" : "More tomorrow";
        if (waits) row.Add(new Badge("New") { Anchor = TopLeft, Position = (34, -18) });
        return row;
    }
}
