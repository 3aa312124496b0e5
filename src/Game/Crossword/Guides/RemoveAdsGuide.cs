namespace Quillet.Game;

/// <summary>Tells that there is a way to play without ads.</summary>
public sealed class RemoveAdsGuide : NoviceGuide
{
    public override void StartGuid()
    {
        var balance = LevelMaster.instance.userGuide!.rubyBalanceTrans;
        Node.Add(Twin.Of(balance));
        Board = new GuideBoard("No ads, please? Many packs in the shop remove them for good.");
        Board.PointAt(balance);
    }

    public override void CloseBaseBoard()
    {
        ReportDataManager.Removeads_explain();
        base.CloseBaseBoard();
    }
}
