using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A bar that climbs from step to step. Each step stands beside it with its reward.</summary>
public class LevelPanel(ActivityEnum kind = ActivityEnum.Level) : GearPanel(kind)
{
    /// <summary>Units of the bar for a second and for a unit of the screen.</summary>
    private const float Speed = 150, Scale = 0.86f;
    private const float FirstMark = 40, BetweenMarks = 140, Last = 10, RowHeight = 100, BarWidth = 28;

    private readonly Label currentProgressText = new() { TextSize = Theme.Heading, Color = Theme.Ink };
    private readonly Meter progressBar = new() { Rotation = 90, Anchor = BottomLeft };
    private readonly Dictionary<ActivityItemGearData, Node> marks = [];
    private int[] gears = [];
    private ActivitysProgress progress = new();
    private float hight;

    private float Top => FirstMark + BetweenMarks * (gears.Length - 1);

    public static Node Make() => new LevelPanel().Show();

    /// <summary>How high the bar stands at a count, with the steps in rising order: it grows evenly between two of them.</summary>
    public static float GetProgressBarHight(IReadOnlyList<int> gears, int count)
    {
        var (counts, last) = ((List<int>)[0, .. gears, gears[^1] + 1], gears.Count + 1);
        var next = counts.FindIndex(mark => mark > count);
        return next < 0 ? Mark(last) : Mark(next - 1) + (count - counts[next - 1]) / (float)(counts[next] - counts[next - 1]) * (Mark(next) - Mark(next - 1));

        float Mark(int number) => number == 0 ? 0 : number == last ? Mark(last - 1) + Last : FirstMark + BetweenMarks * (number - 1) - (number == last - 1 ? Last : 0);
    }

    protected virtual string Amount(int count) => $"{count} wins";
    protected override string Title(ActivityItemGearData gear) => Text("Quest_Lv_Des", gear);
    protected override void Report(ActivityItemGearData gear) => ReportDataManager.PlayerFinishActivity("Levels", $"{gear.gear}");

    protected static string Text(string key, ActivityItemGearData gear) => LanguageManager.Get(key).Replace("{0}", $"{gear.gear}");

    protected override void Build(ActivityItemData activity)
    {
        progress = activity.GetActivitysProgress();
        gears = [.. activity.gearItems.Select(static gear => gear.gear).Order()];
        hight = GetProgressBarHight(gears, progress.LastDisplayProgress);
        currentProgressText.Text = progress.Progress >= gears[^1] ? LanguageManager.Get("Common_Text_Max") : Amount(progress.Progress);
        Card.Rows.Add(new Row
        {
            FitWidth = true, FitHeight = true, Spacing = 28,
            Children = [new Panel { Picture = ActivityLook.Of(Kind).Picture, Size = (60, 60) }, currentProgressText, new OfferClock(() => Activities.Left(Kind))],
        });
        var road = Card.Rows.Add(new Node("Road") { Size = (TallCard.Inside, Top * Scale + RowHeight) });
        progressBar.Size = (Top * Scale, BarWidth);
        progressBar.Position = (34, progressBar.Width / 2 + RowHeight / 2 - FirstMark * Scale);
        road.Add(progressBar);
        foreach (var (place, gear) in activity.gearItems.OrderBy(static gear => gear.gear).Index())
        {
            var row = marks[gear] = road.Add(Step(gear, progress[gear].rewarded));
            row.Position = (-row.Width / 2, RowHeight / 2 + BetweenMarks * place * Scale);
        }
        ShowBar();

        // The bar's way is shown once, however early the player leaves.
        progress.LastDisplayProgress = progress.Progress;
        Activities.SaveActivityData();
    }

    protected override IEnumerator<Wait> Reach(ActivityItemGearData gear)
    {
        yield return Wait.For(Climb(GetProgressBarHight(gears, gear.gear)));
        Tick(marks[gear]);
    }

    protected override IEnumerator<Wait> GoOn() => Climb(GetProgressBarHight(gears, progress.Progress));

    private IEnumerator<Wait> Climb(float to)
    {
        if (hight >= to) yield break;
        yield return Wait.For(this.Number(hight, to, (to - hight) / Speed, value =>
        {
            hight = value;
            ShowBar();
        }).Ease(Ease.SineInOut));
    }

    private void ShowBar() => progressBar.Value = hight / Top;

    private Panel Step(ActivityItemGearData gear, bool paid)
    {
        var row = new Panel($"Step {gear.gear}")
        {
            Picture = paid ? "ui/panel-blue" : "ui/panel-cream", Size = (TallCard.Inside - 82, RowHeight - 4), Anchor = BottomRight,
            Children = [
                new Label { Text = Amount(gear.gear), TextSize = 36, Color = Theme.Ink, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), X = 28 },
                new Row { Name = "Gifts", FitWidth = true, FitHeight = true, Spacing = 26, X = 56, Children = [.. gear.Gift.Numbers.Select(static reward => RewardUtils.Instance.GetRewardObj(reward.Id, reward.Count)).OfType<Node>()] },
            ],
        };
        if (paid) Tick(row);
        return row;
    }

    private static void Tick(Node row)
    {
        row.Find("Gifts")!.Alpha = 0.5f;
        var check = row.Add(new Check(50) { Anchor = Right, X = -48 });
        check.PunchScale((0.3f, 0.3f), 0.4f, 2);
    }
}

/// <summary>It thanks those who buy: its steps are dollars, and its button leads to the shop.</summary>
public sealed class CoinsPanel() : LevelPanel(ActivityEnum.Coin)
{
    public static new Node Make() => new CoinsPanel().Show();

    protected override string Amount(int count) => $"${count}";
    protected override string Title(ActivityItemGearData gear) => Text("Activity_Complete_Des", gear);
    protected override void Report(ActivityItemGearData gear) => ReportDataManager.PlayerFinishActivity("Coins", $"{gear.gear}");
    protected override void Go() => CUtils.Go(1);
}
