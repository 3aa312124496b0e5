namespace Quillet.Game.SideGames;

/// <summary>The player is about to leave a level that isn't decided.</summary>
public class GoBackPopup(UITileSlotFullParam param) : PopupBase(param)
{
    public override string Title => Text(95065);
    public override string Describe => Text(95069);
    public override string Hint => HeartManager.Instance.IsAtStake ? "It also costs one heart." : "";
    public override PopupAnswer Left => new(Theme.Blue, "Exit");
    public override PopupAnswer Right => new(Theme.Green, "Continue");

    public override void OnClickLeftBtn() => Run.Leave();

    public override void OnClickRightBtn()
    {
        Run.Stay();
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameContinue);
    }
}

public sealed class GoBack3DPopup(UITileSlotFullParam param) : GoBackPopup(param)
{
    public override PopupAnswer Left => base.Left with { Text = Text(95022) };
    public override PopupAnswer Right => base.Right with { Text = Text(95021) };
}
