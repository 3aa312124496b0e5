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

    private float Top => FirstStepHeight + StepSpacing * (marks.Count - 1);

    public static Node Create() => new CoinsPanel().CreateNode();

    protected override string GetRewardTitle(ActivityItemGearData gear) => FormatText("Activity_Complete_Des", gear);
    protected override void Report(ActivityItemGearData gear) => ReportDataManager.PlayerFinishActivity("Coins", $"{gear.gear}");
    protected override void Go() => CUtils.Go(1);

    protected override void Build(IReadOnlyList<ActivityItemGearData> steps, ActivitysProgress progress)
    {
        foreach (var gear in steps) marks[gear] = Step(gear, progress[gear].rewarded);
        Card.Rows.Add(new Row
        {
            FitWidth = true, FitHeight = true, Spacing = 28,
            Children = [
                new Panel { Picture = ActivityLook.For(Kind).Picture, Size = (60, 60) },
                new Label
                {
                    Text = progress.Progress >= steps[^1].gear ? LanguageManager.Get("Common_Text_Max") : $"${progress.Progress}",
                    TextSize = Theme.Heading, Color = Theme.Ink,
                },
                Countdown,
            ],
        });
        var road = Card.Rows.Add(new Node("Road") { Size = (TallCard.InnerWidth, Top * Scale + RowHeight) });
        progressBar.Size = (Top * Scale, BarWidth);
        progressBar.Position = (34, progressBar.Width / 2 + RowHeight / 2 - FirstStepHeight * Scale);
        road.Add(progressBar);
        foreach (var (place, row) in marks.Values.Index()) road.Add(row).Position = (-row.Width / 2, RowHeight / 2 + StepSpacing * place * Scale);
        // Over a banner the lowest lies below the card's edge, and is the next one for most.
        Card.Scroller.ScrollTo(marks[steps.FirstOrDefault(gear => gear.gear > progress.LastDisplayProgress) ?? steps[^1]]);
    }

    protected override IEnumerator<Wait> AnimateToStep(ActivityItemGearData gear)
    {
        Card.Scroller.ScrollTo(marks[gear], RollTime);
        return base.AnimateToStep(gear);
    }

    protected override void ShowHeight(float hight) => progressBar.Value = hight / Top;

    protected override void ShowStepReached(ActivityItemGearData gear) => Tick(marks[gear]);

    private static Panel Step(ActivityItemGearData gear, bool paid)
    {
        var row = new Panel($"Step {gear.gear}")
        {
            Picture = paid ? "ui/panel-blue" : "ui/panel-cream", Size = (TallCard.InnerWidth - 82, RowHeight - 4), Anchor = BottomRight,
            Children = [
                new Label { Text = $"${gear.gear}", TextSize = 36, Color = Theme.Ink, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), X = 28 },
                new Row
                {
                    Name = "Gifts", FitWidth = true, FitHeight = true, Spacing = 26, X = 56,
                    Children = [.. gear.Gift.RewardCounts.Select(static reward => RewardUtils.Instance.GetRewardObj(reward.Id, reward.Count)).OfType<Node>()],
                },
            ],
        };
        if (paid) Tick(row);
        return row;
    }

    private static void Tick(Node row)
    {
        row.Find("Gifts")!.Alpha = 0.5f;
        var check = row.Add(new CheckMark(50) { Anchor = Right, X = -48 });
        check.PunchScale((0.3f, 0.3f), 0.4f, 2);
    }
}
