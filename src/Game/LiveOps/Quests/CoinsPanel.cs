using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The panel of the shop bonus, an activity that rewards players for spending money. The steps are rows beside a vertical progress bar. Progress is counted
/// in dollars.
/// </summary>
public sealed class CoinsPanel() : ClimbPanel(ActivityEnum.Coin)
{
    /// <summary>The scale of the <see cref="ClimbPath"/> on this panel.</summary>
    private const float PathScale = 0.775f;

    private const float BarWidth = 28, BarX = 34, ScrollDuration = 0.5f;

    private readonly Meter progressBar = new() { Rotation = 90, Anchor = BottomLeft };
    private readonly Dictionary<ActivityItemGearData, CoinStepRow> stepRows = [];

    public static Node Create() => new CoinsPanel().CreateNode();

    protected override string GetRewardTitle(ActivityItemGearData step) => FormatText("Activity_Complete_Des", step);

    protected override void Report(ActivityItemGearData step) =>
        ReportDataManager.PlayerFinishActivity("Coins", $"{step.TargetCount}");

    protected override void Go() => CUtils.GoToShop();

    protected override void Build(IReadOnlyList<ActivityItemGearData> steps, ActivitysProgress progress)
    {
        foreach (var step in steps) stepRows[step] = new(step, progress[step].IsClaimed);
        var isComplete = progress.Progress >= steps[^1].TargetCount;
        Card.Rows.Add(CreateHeader(isComplete ? LanguageManager.Get("Common_Text_Max") : $"${progress.Progress}"));
        Card.Rows.Add(CreatePathView());
        // Scrolls to the next step that the player can reach. If an advertising banner makes the card smaller, the first step isn't visible without this.
        var nextStep = steps.FirstOrDefault(step => step.TargetCount > progress.LastDisplayProgress) ?? steps[^1];
        Card.Scroller.ScrollTo(stepRows[nextStep]);
    }

    protected override IEnumerator<Wait> AnimateToStep(ActivityItemGearData step)
    {
        Card.Scroller.ScrollTo(stepRows[step], ScrollDuration);
        return base.AnimateToStep(step);
    }

    protected override void ShowHeight(float height) => progressBar.Value = height / Path.Height;

    protected override void ShowStepReached(ActivityItemGearData step) => stepRows[step].ShowCheckMark();

    private Row CreateHeader(string progressText) => new()
    {
        FitWidth = true, FitHeight = true, Spacing = 28,
        Children = [
            new Panel { Picture = ActivityLook.Get(Kind).Picture, Size = (60, 60) },
            new Label { Text = progressText, TextSize = Theme.Heading, Color = Theme.Ink },
            Countdown,
        ],
    };

    /// <summary>Creates the vertical progress bar, with a row for each step beside it.</summary>
    private Node CreatePathView()
    {
        const float firstRowMiddle = CoinStepRow.RowHeight / 2;
        var barLength = Path.Height * PathScale;
        var view = new Node("Road") { Size = (TallCard.InnerWidth, barLength + CoinStepRow.RowHeight) };

        // The progress bar is rotated, so its width is its length on the screen. The path begins below the first step, and so does the bar.
        const float startToFirstStep = ClimbPath.FirstStepHeight * PathScale;
        progressBar.Size = (barLength, BarWidth);
        progressBar.Position = (BarX, barLength / 2 + firstRowMiddle - startToFirstStep);
        view.Add(progressBar);

        foreach (var (i, row) in stepRows.Values.Index())
        {
            row.Position = (-row.Width / 2, firstRowMiddle + ClimbPath.StepSpacing * i * PathScale);
            view.Add(row);
        }
        return view;
    }
}
