using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A step of the shop bonus: how much money the player must spend, and the rewards for it.</summary>
internal sealed class CoinStepRow : Panel
{
    /// <summary>The height of the row with the gap to the next one.</summary>
    public const float RowHeight = 100;

    private const float Gap = 4;

    private readonly Row rewards = new() { Name = "Gifts", FitWidth = true, FitHeight = true, Spacing = 26, X = 56 };

    public CoinStepRow(ActivityItemGearData step, bool isClaimed)
    {
        Name = $"Step {step.TargetCount}";
        Picture = isClaimed ? "ui/panel-blue" : "ui/panel-cream";
        Size = (TallCard.InnerWidth - 82, RowHeight - Gap);
        Anchor = BottomRight;
        Add(new Label
        {
            Text = $"${step.TargetCount}", TextSize = 36, Color = Theme.Ink, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), X = 28,
        });
        foreach (var reward in QuestRow.CreateRewards(step.Gift.RewardCounts)) rewards.Add(reward);
        Add(rewards);
        if (isClaimed) ShowCheckMark();
    }

    /// <summary>Shows that the player has received the rewards.</summary>
    public void ShowCheckMark()
    {
        rewards.Alpha = 0.5f;
        Add(new CheckMark(50) { Anchor = Right, X = -48 }).PunchScale((0.3f, 0.3f), 0.4f, 2);
    }
}
