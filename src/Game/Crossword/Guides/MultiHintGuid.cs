namespace Quillet.Game;

/// <summary>Hands out the first multi hints, and uses one of them as soon as the player has read what they do.</summary>
public sealed class MultiHintGuid : NoviceGuide
{
    private static MultiHint Real => Game._skillManager.multiHint;

    public override void StartGuid()
    {
        // Together, so that whoever leaves now neither misses them nor gets them twice.
        Data.GuideData.MultiHint.Value = true;
        Data.SkillData.AddMultiHintCount(3);
        Data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.GuidReward, 0, 0, 2, 0);
        Data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.GuidUse, 0, 0, 1, 0);
        ShowHintBar(true);
        Explain(Real.hintButton, "Three of them are yours. Watch what the first one does!", below: true);
        // Until then no hint can go by mistake.
        ShowHintBar(false);
    }

    public override void CloseBaseBoard()
    {
        base.CloseBaseBoard();
        ShowHintBar(true);
        Real.MultiHintClick();
    }

    protected override void OnDisable() => ShowHintBar(true);
}
