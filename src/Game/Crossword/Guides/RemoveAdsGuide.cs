namespace Quillet.Game;

/// <summary>Tells that there is a way to play without ads.</summary>
public sealed class RemoveAdsGuide : NoviceGuide
{
    public override void StartGuid() =>
        Explain(LevelMaster.instance.userGuide!.rubyBalanceTrans, "Would you rather play without ads? The shop can remove them for good.");

    public override void CloseBaseBoard()
    {
        ReportDataManager.Removeads_explain();
        base.CloseBaseBoard();
    }
}
