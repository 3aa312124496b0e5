namespace Quillet.Game.SideGames;

/// <summary>Asks whether the player really wants to leave the current level.</summary>
public class GoBackPopup(UITileSlotFullParam param) : PopupBase(param)
{
    public override string Title => GetText(TextId.LeaveLevel);
    public override string Description => GetText(TextId.ProgressIsLost);
    public override string Hint => HeartManager.Instance.IsHeartAtStake ? "It also costs one heart." : "";
    public override PopupAnswer LeftAnswer => new(Theme.Blue, "Exit");
    public override PopupAnswer RightAnswer => new(Theme.Green, "Continue");

    public override void OnClickLeftBtn() => LevelRun.Leave();

    public override void OnClickRightBtn()
    {
        LevelRun.CancelLeave();
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameContinue);
    }
}

/// <summary>Asks whether the player really wants to leave a level of the bowl game.</summary>
public sealed class GoBack3DPopup(UITileSlotFullParam param) : GoBackPopup(param)
{
    public override PopupAnswer LeftAnswer => base.LeftAnswer with { Text = GetText(TextId.ExitBowlGame) };
    public override PopupAnswer RightAnswer => base.RightAnswer with { Text = GetText(TextId.ContinueBowlGame) };
}
