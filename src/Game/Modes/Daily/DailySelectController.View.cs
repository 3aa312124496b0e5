using static Quillet.Engine.Anchor;

namespace Quillet.Game;

public sealed partial class DailySelectController
{
    private const int Columns = 7, Cells = 42;
    private const float Pitch = 80, High = 85, Width = 660;

    private readonly Button exitButton = new()
    {
        Name = "Close", Picture = Theme.Blue.Square, Icon = "ui/back", Size = (92, 92),
        Anchor = TopLeft, Position = (46, 29),
    };
    private readonly Button help = new()
    {
        Name = "Help", Picture = Theme.Blue.Square, Icon = "ui/question", IconSize = 40, Size = (92, 92),
        Anchor = TopRight, Position = (-46, 29),
    };
    private readonly Meter sum = new() { Picture = "ui/track-dark", Bar = "ui/fill-gold", Size = (470, 46), Anchor = Top, Position = (0, -104) };
    private readonly Caption AllstarsText = new("", Theme.Body, Theme.Gold);
    private readonly Panel star = new("Star") { Picture = "ui/icon-star", Size = (108, 108), Anchor = Left, X = -10 };
    private readonly Button next = new() { Name = "NextStone", Size = (118, 118), Anchor = Right, X = 10 };
    private readonly Ribbon monthNameText = new("", Theme.Purple) { Anchor = Top, Y = -20, Width = Width + 40 + Ribbon.ExtraWidth };
    private readonly Node grid = new("Days") { Anchor = Top, Y = -190 };
    private readonly Node StoneGameObject = new("Stones") { Anchor = Top, Y = -168, Active = false };
    private readonly Button PlayButtonGameObject = new(Theme.Green, "Play") { Name = "PlayDaily", Anchor = Bottom, Y = 118 };
    private readonly Panel month = new("Month") { Picture = "ui/card", Size = (Width + 40, 858), Anchor = Top, Pivot = (0.5f, 1), Y = -192, Touchable = true };
    /// <summary>The day whose puzzle was opened last, also past its midnight.</summary>
    private Node? played;

    public static Node Create()
    {
        var calendar = new DailySelectController();
        return new Node("Calendar") { Anchor = Fill, Children = [calendar.View()], Components = [calendar] };
    }

    private Node View()
    {
        PlayButtonGameObject.Click = PlayClick;
        next.Click = TurnOver;
        help.Click = static () => DialogController.instance?.Open(new StonesHelpDialog());
        sum.Add(AllstarsText);
        sum.Add(star);
        sum.Add(next);
        Node[] parts =
        [
            monthNameText, Arrow("LastMonth", "ui/arrow-left", -1, LastMonth), Arrow("NextMonth", "ui/arrow-right", 1, NestMonth),
            grid, StoneGameObject, PlayButtonGameObject,
        ];
        foreach (var part in parts) month.Add(part);
        grid.Add(new Panel { Picture = "ui/panel-blue", Size = (Columns * Pitch + 16, 5 * High + 96), Y = -2.5f * High });
        for (var i = 0; i < Columns; i++)
            grid.Add(new Label { Text = $"{"SMTWTFS"[i]}", TextSize = 26, Color = "#56708c", Position = ((i - 3) * Pitch, 68) });
        for (var i = 0; i < Stone.All.Count; i++) StoneGameObject.Add(Pebble(Stone.All[i], i));
        // On wide windows it stays as it is; on tall ones it stands in the middle.
        return new Node("Page")
        {
            Size = (Width, 1068), Y = 11,
            Children = [exitButton, help, new Caption("Daily puzzle", Theme.Heading, Theme.Blue) { Anchor = Top, Y = 29 }, sum, month],
        };
    }

    private static Button Arrow(string name, Picture sign, int side, Action turn) => new()
    {
        Name = name, Icon = sign, IconSize = 44, Size = (90, 90), Anchor = Top, Position = (side * 212, -11), Click = turn,
    };

    private Button Pebble(Stone stone, int index) => new()
    {
        Name = stone.Name, Picture = stone.Picture, Size = (104, 104), Position = ((index % 5 - 2) * 112, -(index / 5) * 112),
        Click = () => ClickStone(stone.Number),
    };

    /// <summary>The stones lie on the back of the month.</summary>
    private void TurnOver()
    {
        StoneGameObject.Active = !StoneGameObject.Active;
        GetShowMonth();
        month.KillTweens();
        month.Scale = (0.9f, 1);
        month.ScaleTo(1, 0.35f).Ease(Ease.BackOut);
    }

    private void GetShowMonth()
    {
        var stones = StoneGameObject.Active;
        monthNameText.Text = stones ? "Stones" : Shown.Year == Today.Year ? $"{Shown:MMMM}" : $"{Shown:MMM yyyy}";
        foreach (var part in month.Children)
            if (part is Button { Name: "LastMonth" or "NextMonth" }) part.Active = !stones;
        grid.Active = !stones;
        for (var i = grid.Children.Count - 1; i > Columns; i--) grid.Children[i].DestroyNow();
        var first = Shown.AddDays(-(int)Shown.DayOfWeek);
        played = null;
        for (var i = 0; i < Cells; i++)
        {
            var date = first.AddDays(i);
            var day = Cell(date);
            if (date == DailyPuzzle.PuzzleDate) played = day;
            day.Position = ((i % Columns - 3) * Pitch, -(i / Columns) * High);
            grid.Add(day);
        }
        grid.FindDeep("Today")?.ToFront();
        PlayButtonGameObject.Active = !stones;
        PlayButtonGameObject.Interactable = CanPlayToday;
        PlayButtonGameObject.Text = getDailyPlayState() ? "Tomorrow" : "Play";
    }

    private Node Cell(DateTime day)
    {
        if (day.Month != Shown.Month) return new Label { Text = $"{day.Day}", TextSize = 26, Font = Font.Medium, Color = "#4f6883" };
        if (day == Today && CanPlayToday) return PlayCell(day);
        var stars = DailyPuzzle.GetStars(day);
        var (won, over) = (DailyPuzzle.IsWon(day), day < Today);
        var answer = over ? "This day is over." : won ? "The next puzzle comes tomorrow." : "This puzzle can't be played yet.";
        var cell = new Button { Name = "Day", Size = (72, 76), Click = () => Toast.instance?.ShowMessage(answer) };
        // A day that is over lies flat.
        if (!over) cell.Add(new Panel { Picture = "ui/box-20", Color = won ? "#f5d79b" : "#c9def0", Size = (72, 76) });
        cell.Add(new Panel { Picture = "ui/box-20", Color = won ? "#fff3d9" : over ? "#d2e6f5" : Color.White, Size = (72, 72), Y = over ? 0 : 2 });
        cell.Add(new Label { Text = $"{day.Day}", TextSize = 30, Color = won ? Theme.Ink : over ? "#4f6883" : "#56708c", Y = won ? 14 : 1 });
        for (var i = 0; i < stars; i++)
            cell.Add(new Panel { Picture = "ui/star", Color = "#ffae2f", Size = (22, 22), Position = ((i - (stars - 1) / 2f) * 20.5f, -17) });
        return cell;
    }

    private Button PlayCell(DateTime day) => new()
    {
        Name = "Today", Picture = Theme.Green.Square, Size = (96, 96), Click = PlayClick,
        Children = [new Caption($"{day.Day}", Theme.Body, Theme.Green) { Y = 15 }, new Panel { Picture = "ui/play", Size = (26, 26), Y = -18 }],
    };

    private void ShowStars(int stars)
    {
        var unlocked = Stone.CountUnlocked(stars);
        var all = unlocked == Stone.All.Count;
        var goal = Stone.GetRequiredStars(all ? unlocked : unlocked + 1);
        AllstarsText.Text = all ? $"{stars:N0}" : $"{stars} / {goal}";
        sum.Value = all ? 1 : stars / (float)goal;
        next.Picture = Stone.All[Math.Min(unlocked, Stone.All.Count - 1)].Picture;
        for (var i = 0; i < StoneGameObject.Children.Count; i++)
            StoneGameObject.Children[i].Color = i < unlocked ? Color.White : new Color(0.55f, 0.6f, 0.72f, 0.55f);
    }

    private void FlyStar(Action landed)
    {
        var flying = Node.Add(new Panel("FlyingStar") { Picture = "ui/icon-star", Size = (60, 60), TouchThrough = true });
        var from = (played ?? month).WorldPosition;
        flying.WorldPosition = from;
        flying.Scale = Vec2.Zero;
        flying.ScaleTo(1, 0.25f).Ease(Ease.BackOut);
        var middle = CUtils.GetMiddlePoint(from, star.WorldPosition, 0.8f);
        flying.FollowPathInWorld([middle, star.WorldPosition], StarFlight).Delay(0.2f).Ease(Ease.QuadInOut).Then(() =>
        {
            flying.Destroy();
            landed();
            star.KillTweens();
            star.Scale = Vec2.One;
            star.PunchScale((0.25f, 0.25f), 0.4f, 3);
            Sound.instance?.Play(Sound.Others.Getmedal, 1);
        });
    }
}
