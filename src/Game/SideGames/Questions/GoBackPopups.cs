namespace Quillet.Game.SideGames;

/// <summary>Asks whether the player really wants to leave a level that is neither won nor lost.</summary>
public class GoBackPopup(UITileSlotFullParam param) : PopupBase(param)
{
    public override string Title => GetText(95065);
    public override string Description => GetText(95069);
    public override string Hint => HeartManager.Instance.IsHeartAtStake ? "It also costs one heart." : "";
    public override PopupAnswer LeftAnswer => new(Theme.Blue, "Exit");
    public override PopupAnswer RightAnswer => new(Theme.Green, "Continue");

    public override void OnClickLeftBtn() => Run.Leave();

    public override void OnClickRightBtn()
    {
        Run.CancelLeave();
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameContinue);
    }
}

public sealed class GoBack3DPopup(UITileSlotFullParam param) : GoBackPopup(param)
{
    public override PopupAnswer LeftAnswer => base.LeftAnswer with { Text = GetText(95022) };
    public override PopupAnswer RightAnswer => base.RightAnswer with { Text = GetText(95021) };
}
