using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The panel of the shop bonus, an activity that rewards players for spending money. Progress is counted in dollars. The steps are rows beside a
/// vertical bar.
/// </summary>
public sealed class CoinsPanel() : ClimbPanel(ActivityEnum.Coin)
{
    /// <summary>The scale of the path on this panel, compared with the heights in <see cref="ClimbPanel"/>.</summary>
    private const float PathScale = 0.775f;

    private const float RowHeight = 100, BarWidth = 28, ScrollDuration = 0.5f;

    private readonly Meter progressBar = new() { Rotation = 90, Anchor = BottomLeft };
    private readonly Dictionary<ActivityItemGearData, Node> stepRows = [];

    /// <summary>The height on the path at which the progress bar is full.</summary>
    private float PathHeight => FirstStepHeight + StepSpacing * (stepRows.Count - 1);

    public static Node Create() => new CoinsPanel().CreateNode();

    protected override string GetRewardTitle(ActivityItemGearData step) => FormatText("Activity_Complete_Des", step);
    protected override void Report(ActivityItemGearData step) => ReportDataManager.PlayerFinishActivity("Coins", $"{step.TargetCount}");
    protected override void Go() => CUtils.GoToShop();

    protected override void Build(IReadOnlyList<ActivityItemGearData> steps, ActivitysProgress progress)
    {
        foreach (var step in steps) stepRows[step] = CreateStepRow(step, progress[step].IsClaimed);
        var isComplete = progress.Progress >= steps[^1].TargetCount;
        Card.Rows.Add(CreateHeader(isComplete ? LanguageManager.Get("Common_Text_Max") : $"${progress.Progress}"));
        AddPath();
        // Scrolls to the next step that the player can reach. If an advertising banner makes the card smaller, the first step isn't visible without this.
        var nextStep = steps.FirstOrDefault(step => step.TargetCount > progress.LastDisplayProgress) ?? steps[^1];
        Card.Scroller.ScrollTo(stepRows[nextStep]);
    }

    protected override IEnumerator<Wait> AnimateToStep(ActivityItemGearData step)
    {
        Card.Scroller.ScrollTo(stepRows[step], ScrollDuration);
        return base.AnimateToStep(step);
    }

    protected override void ShowHeight(float height) => progressBar.Value = height / PathHeight;

    protected override void ShowStepReached(ActivityItemGearData step) => ShowCheckMark(stepRows[step]);

    private Row CreateHeader(string progressText) => new()
    {
        FitWidth = true, FitHeight = true, Spacing = 28,
        Children = [
            new Panel { Picture = ActivityLook.Get(Kind).Picture, Size = (60, 60) },
            new Label { Text = progressText, TextSize = Theme.Heading, Color = Theme.Ink },
            Countdown,
        ],
    };

    /// <summary>Adds the vertical progress bar, with a row for each step beside it.</summary>
    private void AddPath()
    {
        var path = Card.Rows.Add(new Node("Road") { Size = (TallCard.InnerWidth, PathHeight * PathScale + RowHeight) });
        // The progress bar is rotated, so its width is its height on the screen. It begins below the middle of the first row, because the path begins
        // below the first step.
        const float firstRowMiddle = RowHeight / 2;
        const float startToFirstStep = FirstStepHeight * PathScale;
        progressBar.Size = (PathHeight * PathScale, BarWidth);
        progressBar.Position = (34, progressBar.Width / 2 + firstRowMiddle - startToFirstStep);
        path.Add(progressBar);
        foreach (var (i, row) in stepRows.Values.Index())
        {
            var rowMiddle = firstRowMiddle + StepSpacing * i * PathScale;
            path.Add(row).Position = (-row.Width / 2, rowMiddle);
        }
    }

    private static Panel CreateStepRow(ActivityItemGearData step, bool isClaimed)
    {
        var row = new Panel($"Step {step.TargetCount}")
        {
            Picture = isClaimed ? "ui/panel-blue" : "ui/panel-cream", Size = (TallCard.InnerWidth - 82, RowHeight - 4), Anchor = BottomRight,
            Children = [
                new Label { Text = $"${step.TargetCount}", TextSize = 36, Color = Theme.Ink, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), X = 28 },
                new Row
                {
                    Name = "Gifts", FitWidth = true, FitHeight = true, Spacing = 26, X = 56,
                    Children = [.. step.Gift.RewardCounts.Select(static reward => RewardUtils.Instance.GetRewardObj(reward.Id, reward.Count)).OfType<Node>()],
                },
            ],
        };
        if (isClaimed) ShowCheckMark(row);
        return row;
    }

    private static void ShowCheckMark(Node row)
    {
        row.Find("Gifts")!.Alpha = 0.5f;
        var check = row.Add(new CheckMark(50) { Anchor = Right, X = -48 });
        check.PunchScale((0.3f, 0.3f), 0.4f, 2);
    }
}
