/*
 * Builds the calendar screen and refreshes it in place. Field initializers create the fixed nodes,
 * and CreateView connects them into one tree when Create runs. After that, UpdatePage is the path
 * for a changed month or a switch of pages: it reads whether the stones page is active, sets title
 * and buttons, and has UpdateDays rebuild the day cells. ShowStars separately refreshes the star
 * bar and the stones for a given total. UpdateDays also remembers the cell of the last opened
 * puzzle, where FlyStar starts its animation.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

// This part creates the nodes of the calendar. The handlers of its buttons are in DailySelectController.cs.
public sealed partial class DailySelectController
{
    /// <summary>The calendar has space for six weeks, which is enough for every month.</summary>
    private const int DayCount = 42;

    private const int ColumnCount = 7, StonesPerRow = 5;
    private const float ColumnWidth = 80, RowHeight = 85, Width = 660;

    /// <summary>
    /// CreateView gives this button no click handler. SetNecessaryElement does, because closing the
    /// panel needs the sidebar passed there.
    /// </summary>
    private readonly Button exitButton = new()
    {
        Name = "Close", Picture = Theme.Blue.Square, Icon = "ui/back", Size = (92, 92),
        Anchor = TopLeft, Position = (46, 29),
    };
    private readonly Button helpButton = new()
    {
        Name = "Help", Picture = Theme.Blue.Square, Icon = "ui/question", IconSize = 40, Size = (92, 92),
        Anchor = TopRight, Position = (-46, 29),
    };
    private readonly Meter starBar = new() { Picture = "ui/track-dark", BarPicture = "ui/fill-gold", Size = (470, 46), Anchor = Top, Position = (0, -104) };
    private readonly Caption starSumText = new("", Theme.Body, Theme.Gold);
    private readonly Panel starIcon = new("Star") { Picture = "ui/icon-star", Size = (108, 108), Anchor = Left, X = -10 };
    private readonly Button nextStoneButton = new() { Name = "NextStone", Size = (118, 118), Anchor = Right, X = 10 };
    private readonly Button previousMonthButton = CreateArrow("LastMonth", "ui/arrow-left", -1);
    private readonly Button nextMonthButton = CreateArrow("NextMonth", "ui/arrow-right", 1);
    private readonly Ribbon pageTitle = new("", Theme.Purple) { Anchor = Top, Y = -20, Width = Width + 40 + Ribbon.ExtraWidth };
    private readonly Node grid = new("Days") { Anchor = Top, Y = -190 };
    /// <summary>
    /// Its Active flag is the only record of which page is open. Its children must stay exactly the
    /// stone buttons in the order of Stone.All, because ShowStars colors them by index.
    /// </summary>
    private readonly Node stonesPage = new("Stones") { Anchor = Top, Y = -168, Active = false };
    private readonly Button playButton = new(Theme.Green, "Play") { Name = "PlayDaily", Anchor = Bottom, Y = 118 };
    private readonly Panel page = new("Month") { Picture = "ui/card", Size = (Width + 40, 858), Anchor = Top, Pivot = (0.5f, 1), Y = -192, Touchable = true };

    /// <summary>The cells for the days of the month that is shown.</summary>
    private readonly List<Node> dayCells = [];

    /// <summary>The cell of the day whose puzzle the player has opened last; null if another month is shown.</summary>
    private Node? playedDayCell;

    public static Node Create()
    {
        var controller = new DailySelectController();
        return new Node("Calendar") { Anchor = Fill, Children = [controller.CreateView()], Components = [controller] };
    }

    /// <summary>
    /// The clicks are set here because a C# field initializer can't refer to methods of the
    /// instance.
    /// </summary>
    private Node CreateView()
    {
        playButton.Click = PlayClick;
        nextStoneButton.Click = ToggleStones;
        previousMonthButton.Click = LastMonth;
        nextMonthButton.Click = NestMonth;
        helpButton.Click = static () => DialogController.Instance?.Open(new StonesHelpDialog());
        starBar.Add(starSumText);
        starBar.Add(starIcon);
        starBar.Add(nextStoneButton);
        foreach (var part in (Node[])[pageTitle, previousMonthButton, nextMonthButton, grid, stonesPage, playButton]) page.Add(part);
        // The rows lie at heights 0 to -425, so a panel 521 high, centered at -212.5, extends 48
        // beyond the first and the last row. It isn't in dayCells, so it stays when the days are
        // rebuilt.
        grid.Add(new Panel { Picture = "ui/panel-blue", Size = (ColumnCount * ColumnWidth + 16, 5 * RowHeight + 96), Y = -2.5f * RowHeight });
        // Sunday comes first, which must match the calculation of firstDay in UpdateDays. Column 3
        // is the center, so x runs from -240 to 240.
        for (var i = 0; i < ColumnCount; i++)
            grid.Add(new Label { Text = $"{"SMTWTFS"[i]}", TextSize = 26, Color = "#56708c", Position = ((i - 3) * ColumnWidth, 68) });
        for (var i = 0; i < Stone.All.Count; i++) stonesPage.Add(CreateStoneButton(Stone.All[i], i));
        return new Node("Page")
        {
            Size = (Width, 1068), Y = 11,
            Children = [exitButton, helpButton, new Caption("Daily puzzle", Theme.Heading, Theme.Blue) { Anchor = Top, Y = 29 }, starBar, page],
        };
    }

    /// <param name="side">-1 for the arrow on the left of the title, 1 for the arrow on the right.</param>
    private static Button CreateArrow(string name, Picture icon, int side) =>
        new() { Name = name, Icon = icon, IconSize = 44, Size = (90, 90), Anchor = Top, Position = (side * 212, -11) };

    /// <summary>
    /// Index 7, for example, is in column 2 of row 1, so it gets the position (0, -112). The click
    /// passes the stone's own number, not this index.
    /// </summary>
    private Button CreateStoneButton(Stone stone, int index) => new()
    {
        Name = stone.Name, Picture = stone.Picture, Size = (104, 104), Position = ((index % StonesPerRow - 2) * 112, -(index / StonesPerRow) * 112),
        Click = () => ClickStone(stone.Number),
    };

    /// <summary>Switches between the calendar and the page with the stones, which the player collects.</summary>
    private void ToggleStones()
    {
        // The flag must change before UpdatePage, which reads it to choose the page.
        stonesPage.Active = !stonesPage.Active;
        UpdatePage();
        // Stops a bounce that is still running after a quick second click, so that two tweens
        // don't change the scale at once.
        page.KillTweens();
        page.Scale = (0.9f, 1);
        page.ScaleTo(1, 0.35f).Ease(Ease.BackOut);
    }

    /// <summary>Shows the days of <see cref="ShownMonth"/>, or the page with the stones if it is open.</summary>
    private void UpdatePage()
    {
        var showsStones = stonesPage.Active;
        // The year is added only if it differs from the current one.
        var monthName = ShownMonth.Year == Today.Year ? $"{ShownMonth:MMMM}" : $"{ShownMonth:MMM yyyy}";
        pageTitle.Text = showsStones ? "Stones" : monthName;
        previousMonthButton.Active = !showsStones;
        nextMonthButton.Active = !showsStones;
        grid.Active = !showsStones;
        // The days are rebuilt even while the stones hide them, so the grid is up to date when it
        // appears again.
        UpdateDays();
        playButton.Active = !showsStones;
        // The button stays visible in each month, since it starts today's puzzle whichever month
        // is shown. Its text depends only on a win, so a disabled button can still say "Play".
        playButton.Interactable = CanPlayToday;
        playButton.Text = IsTodayWon ? "Tomorrow" : "Play";
    }

    private void UpdateDays()
    {
        // The old cells must be gone before new ones are added, because the cell named "Today" is
        // looked up by name below.
        foreach (var cell in dayCells) cell.DestroyNow();
        dayCells.Clear();
        // Goes back to the Sunday on or before the first of the month. If the month starts on a
        // Wednesday (3), the grid begins three days earlier. At worst, 6 leading days and 31 days
        // of the month fill 37 of the 42 cells.
        var firstDay = ShownMonth.AddDays(-(int)ShownMonth.DayOfWeek);
        playedDayCell = null;
        for (var i = 0; i < DayCount; i++)
        {
            var date = firstDay.AddDays(i);
            var cell = CreateDay(date);
            // Compares the whole date, so a pale day of a neighboring month can match too.
            if (date == DailyPuzzle.PuzzleDate) playedDayCell = cell;
            // For example, i = 9 is column 2 of row 1, at (-80, -85).
            cell.Position = ((i % ColumnCount - 3) * ColumnWidth, -(i / ColumnCount) * RowHeight);
            dayCells.Add(grid.Add(cell));
        }
        // Today's cell is larger than the others, so it is drawn in front of them.
        grid.FindDeep("Today")?.MoveToFront();
    }

    private Node CreateDay(DateTime day)
    {
        // Days of neighboring months only fill the grid: they are plain labels without stars or a
        // click.
        if (day.Month != ShownMonth.Month) return new Label { Text = $"{day.Day}", TextSize = 26, Font = Font.Medium, Color = "#4f6883" };
        // Once today can't be played, it falls through to an ordinary cell that answers with a
        // message.
        if (day == Today && CanPlayToday) return CreatePlayButton(day);
        var stars = DailyPuzzle.GetStars(day);
        var isWon = DailyPuzzle.IsWon(day);
        var isOver = day < Today;
        var cell = new Button { Name = "Day", Size = (72, 76), Click = () => Toast.Instance?.ShowMessage(GetMessage(isWon, isOver)) };
        var (faceColor, textColor) = GetDayColors(isWon, isOver);
        // Only the cells of today and of later days get a lower edge. Without it, past days look flat.
        if (!isOver) cell.Add(new Panel { Picture = "ui/box-20", Color = isWon ? "#f5d79b" : "#c9def0", Size = (72, 76) });
        // The face is 4 lower than the panel behind it. Raised by 2, it meets the upper edge and
        // leaves 4 visible below.
        cell.Add(new Panel { Picture = "ui/box-20", Color = faceColor, Size = (72, 72), Y = isOver ? 0 : 2 });
        cell.Add(new Label { Text = $"{day.Day}", TextSize = 30, Color = textColor, Y = isWon ? 14 : 1 });
        // Centers the row of stars: three are at -20.5, 0 and 20.5, two at -10.25 and 10.25.
        for (var i = 0; i < stars; i++)
            cell.Add(new Panel { Picture = "ui/star", Color = "#ffae2f", Size = (22, 22), Position = ((i - (stars - 1) / 2f) * 20.5f, -17) });
        return cell;
    }

    private static (Color Face, Color Text) GetDayColors(bool isWon, bool isOver)
    {
        // A win is checked first, so a won day keeps its gold color after it is over.
        if (isWon) return ("#fff3d9", Theme.Ink);
        return isOver ? ("#d2e6f5", "#4f6883") : (Color.White, "#56708c");
    }

    /// <summary>Returns the message for a click on a day whose puzzle can't be played.</summary>
    private static string GetMessage(bool isWon, bool isOver)
    {
        // Here the past is checked first, unlike in GetDayColors. The message about tomorrow is
        // therefore left for a won day that isn't over.
        if (isOver) return "This day is over.";
        return isWon ? "The next puzzle comes tomorrow." : "This puzzle can't be played yet.";
    }

    private Button CreatePlayButton(DateTime day) => new()
    {
        Name = "Today", Picture = Theme.Green.Square, Size = (96, 96), Click = PlayClick,
        Children = [new Caption($"{day.Day}", Theme.Body, Theme.Green) { Y = 15 }, new Panel { Picture = "ui/play", Size = (26, 26), Y = -18 }],
    };

    /// <summary>Shows how many stars the player has, and how many are needed for the next stone.</summary>
    private void ShowStars(int stars)
    {
        var unlockedStones = Stone.CountUnlocked(stars);
        var hasAllStones = unlockedStones == Stone.All.Count;
        // GetRequiredStars takes a count of stones, hence the + 1 for the next one. With all
        // stones unlocked there is no next one, and the result isn't used below.
        var requiredStars = Stone.GetRequiredStars(hasAllStones ? unlockedStones : unlockedStones + 1);
        starSumText.Text = hasAllStones ? $"{stars:N0}" : $"{stars} / {requiredStars}";
        // The bar shows the total against the next stone's requirement, not the progress since the
        // last stone. The cast prevents an integer division.
        starBar.Value = hasAllStones ? 1 : stars / (float)requiredStars;
        // The count of unlocked stones is also the index of the next one. The limit keeps the last
        // stone's picture when all are unlocked.
        nextStoneButton.Picture = Stone.All[Math.Min(unlockedStones, Stone.All.Count - 1)].Picture;
        for (var i = 0; i < stonesPage.Children.Count; i++)
            stonesPage.Children[i].Color = i < unlockedStones ? Color.White : new Color(0.55f, 0.6f, 0.72f, 0.55f);
    }

    private void FlyStar(Action onArrived)
    {
        var flyingStar = Node.Add(new Panel("FlyingStar") { Picture = "ui/icon-star", Size = (60, 60), IgnoresPointer = true });
        // Without a cell for the last opened puzzle, the star starts from the page itself.
        var start = (playedDayCell ?? page).WorldPosition;
        flyingStar.WorldPosition = start;
        flyingStar.Scale = Vec2.Zero;
        flyingStar.ScaleTo(1, 0.25f).Ease(Ease.BackOut);
        var middle = CUtils.GetMiddlePoint(start, starIcon.WorldPosition, 0.8f);
        // The flight starts after 0.2 seconds, just before the star has grown to full size at
        // 0.25.
        flyingStar.FollowPathInWorld([middle, starIcon.WorldPosition], StarFlightDuration).Delay(0.2f).Ease(Ease.QuadInOut).Then(() =>
        {
            flyingStar.Destroy();
            onArrived();
            // Stars can arrive 0.3 seconds apart, while a punch lasts 0.4. Without this reset, the
            // next punch would begin from a distorted scale.
            starIcon.KillTweens();
            starIcon.Scale = Vec2.One;
            starIcon.PunchScale((0.25f, 0.25f), 0.4f, 3);
            Sound.Instance?.Play(Sound.Others.Getmedal, 1);
        });
    }
}
