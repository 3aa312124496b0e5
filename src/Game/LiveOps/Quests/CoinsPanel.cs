using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>It thanks those who buy: its steps are dollars, each a row beside a bar that climbs, and its button leads to the shop.</summary>
public sealed class CoinsPanel() : ClimbPanel(ActivityEnum.Coin)
{
    /// <summary>Of a unit of the way on the screen.</summary>
    private const float Scale = 0.775f;
    private const float RowHeight = 100, BarWidth = 28, RollTime = 0.5f;

    private readonly Meter progressBar = new() { Rotation = 90, Anchor = BottomLeft };
    private readonly Dictionary<ActivityItemGearData, Node> marks = [];

    private float Top => FirstMark + BetweenMarks * (marks.Count - 1);

    public static Node Make() => new CoinsPanel().Show();

    protected override string Title(ActivityItemGearData gear) => Text("Activity_Complete_Des", gear);
    protected override void Report(ActivityItemGearData gear) => ReportDataManager.PlayerFinishActivity("Coins", $"{gear.gear}");
    protected override void Go() => CUtils.Go(1);

    protected override void Build(IReadOnlyList<ActivityItemGearData> steps, ActivitysProgress progress)
    {
        foreach (var gear in steps) marks[gear] = Step(gear, progress[gear].rewarded);
        Card.Rows.Add(new Row
        {
            FitWidth = true, FitHeight = true, Spacing = 28,
            Children = [
                new Panel { Picture = ActivityLook.Of(Kind).Picture, Size = (60, 60) },
                new Label
                {
                    Text = progress.Progress >= steps[^1].gear ? LanguageManager.Get("Common_Text_Max") : $"${progress.Progress}",
                    TextSize = Theme.Heading, Color = Theme.Ink,
                },
                Clock,
            ],
        });
        var road = Card.Rows.Add(new Node("Road") { Size = (TallCard.Inside, Top * Scale + RowHeight) });
        progressBar.Size = (Top * Scale, BarWidth);
        progressBar.Position = (34, progressBar.Width / 2 + RowHeight / 2 - FirstMark * Scale);
        road.Add(progressBar);
        foreach (var (place, row) in marks.Values.Index()) road.Add(row).Position = (-row.Width / 2, RowHeight / 2 + BetweenMarks * place * Scale);
        // Over a banner the lowest lies below the card's edge, and is the next one for most.
        Card.Scroller.ScrollTo(marks[steps.FirstOrDefault(gear => gear.gear > progress.LastDisplayProgress) ?? steps[^1]]);
    }

    protected override IEnumerator<Wait> Reach(ActivityItemGearData gear)
    {
        Card.Scroller.ScrollTo(marks[gear], RollTime);
        return base.Reach(gear);
    }

    protected override void ShowHight(float hight) => progressBar.Value = hight / Top;

    protected override void Tick(ActivityItemGearData gear) => Tick(marks[gear]);

    private static Panel Step(ActivityItemGearData gear, bool paid)
    {
        var row = new Panel($"Step {gear.gear}")
        {
            Picture = paid ? "ui/panel-blue" : "ui/panel-cream", Size = (TallCard.Inside - 82, RowHeight - 4), Anchor = BottomRight,
            Children = [
                new Label { Text = $"${gear.gear}", TextSize = 36, Color = Theme.Ink, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), X = 28 },
                new Row
                {
                    Name = "Gifts", FitWidth = true, FitHeight = true, Spacing = 26, X = 56,
                    Children = [.. gear.Gift.Numbers.Select(static reward => RewardUtils.Instance.GetRewardObj(reward.Id, reward.Count)).OfType<Node>()],
                },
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
