namespace Quillet.Game;

/// <summary>Tells the player that the shop can remove all ads.</summary>
public sealed class RemoveAdsGuide : NoviceGuide
{
    public override void StartGuid() =>
        Explain(LevelMaster.Instance.userGuide!.rubyBalanceTrans, "Would you rather play without ads? The shop can remove them for good.");

    public override void CloseBaseBoard()
    {
        ReportDataManager.Removeads_explain();
        base.CloseBaseBoard();
    }
}
