namespace Quillet.Game;

/// <summary>Gives the player the first multi hints. After the explanation, one of them is used at once.</summary>
public sealed class MultiHintGuid : NoviceGuide
{
    private static MultiHint Hint => Game.Parts.Hints.multiHint;

    public override void StartGuid()
    {
        // Mark the tutorial as seen in the same frame in which the hints are added, so that the player gets them exactly once.
        Data.GuideData.MultiHint.Value = true;
        Data.SkillData.AddMultiHintCount(3);
        Data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.GuidReward, multiHints: 2);
        Data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.GuidUse, multiHints: 1);
        ShowHintBar(true);
        Explain(Hint.hintButton, "Three of them are yours. Watch what the first one does!", below: true);
        // Hide the real hint buttons, so that the player can't use a hint by mistake. The copy of the button stays visible.
        ShowHintBar(false);
    }

    public override void CloseBaseBoard()
    {
        base.CloseBaseBoard();
        ShowHintBar(true);
        Hint.MultiHintClick();
    }

    protected override void OnDisable() => ShowHintBar(true);
}
