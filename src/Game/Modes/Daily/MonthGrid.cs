namespace Quillet.Game;

/// <summary>The days of a month in the calendar of the daily puzzles.</summary>
public sealed class MonthGrid : Node
{
    /// <summary>The grid has a column for each day of the week, and six rows, which are enough for every month.</summary>
    private const int ColumnCount = 7, RowCount = 6;

    private const float ColumnWidth = 80, RowHeight = 85;

    private readonly Action onPlay;
    private readonly List<Node> cells = [];

    /// <param name="onPlay">Called when the player clicks today's puzzle.</param>
    public MonthGrid(Action onPlay) : base("Days")
    {
        this.onPlay = onPlay;
        // The first row is at height 0, and the others follow below.
        const float lastRowY = (1 - RowCount) * RowHeight;
        Add(new Panel { Picture = "ui/panel-blue", Size = (ColumnCount * ColumnWidth + 16, 96 - lastRowY), Y = lastRowY / 2 });
        for (var i = 0; i < ColumnCount; i++)
            Add(new Label { Text = $"{"SMTWTFS"[i]}", TextSize = 26, Color = "#56708c", Position = ((i - 3) * ColumnWidth, 68) });
    }

    /// <summary>The cell of the day whose puzzle the player has opened last; null if another month is shown.</summary>
    public Node? PlayedDay { get; private set; }

    /// <param name="month">The first day of the month.</param>
    public void Show(DateTime month)
    {
        foreach (var cell in cells) cell.DestroyNow();
        cells.Clear();
        PlayedDay = null;
        var firstDay = month.AddDays(-(int)month.DayOfWeek);
        for (var i = 0; i < ColumnCount * RowCount; i++)
        {
            var day = firstDay.AddDays(i);
            var cell = day.Month == month.Month ? CreateDay(day) : CreateDayOfOtherMonth(day);
            if (day == DailyPuzzle.PuzzleDate) PlayedDay = cell;
            cell.Position = ((i % ColumnCount - 3) * ColumnWidth, -(i / ColumnCount) * RowHeight);
            cells.Add(Add(cell));
        }
        // Today's cell is larger than the others, so it is drawn in front of them.
        FindDeep("Today")?.MoveToFront();
    }

    private static Node CreateDayOfOtherMonth(DateTime day) => new Label { Text = $"{day.Day}", TextSize = 26, Font = Font.Medium, Color = "#4f6883" };

    private Node CreateDay(DateTime day)
    {
        if (day == DailyPuzzle.Today && DailyPuzzle.CanPlayToday) return CreatePlayButton(day);
        var isWon = DailyPuzzle.IsWon(day);
        var isOver = day < DailyPuzzle.Today;
        var cell = new Button { Name = "Day", Size = (72, 76), Click = () => Toast.Instance?.ShowMessage(GetMessage(isWon, isOver)) };
        var (faceColor, textColor) = GetColors(isWon, isOver);
        // Only the cells of today and of later days get a lower edge. Without it, past days look flat.
        if (!isOver) cell.Add(new Panel { Picture = "ui/box-20", Color = isWon ? "#f5d79b" : "#c9def0", Size = (72, 76) });
        cell.Add(new Panel { Picture = "ui/box-20", Color = faceColor, Size = (72, 72), Y = isOver ? 0 : 2 });
        cell.Add(new Label { Text = $"{day.Day}", TextSize = 30, Color = textColor, Y = isWon ? 14 : 1 });
        AddStars(cell, DailyPuzzle.GetStars(day));
        return cell;
    }

    private Button CreatePlayButton(DateTime day) => new()
    {
        Name = "Today", Picture = Theme.Green.Square, Size = (96, 96), Click = onPlay,
        Children = [new Caption($"{day.Day}", Theme.Body, Theme.Green) { Y = 15 }, new Panel { Picture = "ui/play", Size = (26, 26), Y = -18 }],
    };

    private static void AddStars(Node cell, int count)
    {
        for (var i = 0; i < count; i++)
            cell.Add(new Panel { Picture = "ui/star", Color = "#ffae2f", Size = (22, 22), Position = ((i - (count - 1) / 2f) * 20.5f, -17) });
    }

    private static (Color Face, Color Text) GetColors(bool isWon, bool isOver)
    {
        if (isWon) return ("#fff3d9", Theme.Ink);
        return isOver ? ("#d2e6f5", "#4f6883") : (Color.White, "#56708c");
    }

    /// <summary>Returns the message for a click on a day whose puzzle can't be played.</summary>
    private static string GetMessage(bool isWon, bool isOver)
    {
        if (isOver) return "This day is over.";
        return isWon ? "The next puzzle comes tomorrow." : "This puzzle can't be played yet.";
    }
}
