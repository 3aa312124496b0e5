namespace Quillet.Game.SideGames;

/// <summary>What is asked before a passed level is played again.</summary>
public sealed record UIMapReplayPopupParam(int levelIndex, int cost);

/// <summary>Sells another try at a passed level. Its price is taken once, with the step into the level.</summary>
public sealed class UIMapReplayPopup : PageBase
{
    private readonly Paragraph describe = new("");
    private PriceButton confirm = null!;
    private Card card = null!;

    protected override Node CreateView()
    {
        confirm = new PriceButton(Theme.Green, LanguageManager.Get(95062), 0) { Name = "Confirm", Width = 440, Click = OnClickConfirm };
        return card = new Card(" ", Theme.Blue) { Close = ClickClose, Children = [describe, confirm] };
    }

    protected override void OnBeginOpen(bool pIsBack)
    {
        (card.Title, describe.Text) = (LanguageManager.Get(95066), LanguageManager.Get(95063));
        if (pageParam is UIMapReplayPopupParam param) confirm.Coins = param.cost;
    }

    private void OnClickConfirm()
    {
        if (!isOpen || pageParam is not UIMapReplayPopupParam param) return;
        var hub = AppFacade.Instance.AdditionalGameManager;
        // The shop leads back to this question.
        if (TilePropManager.Instance.GetPropCount(TileGamePropId.Quillet_Coin) >= param.cost || !hub.IsDuringOpenTime) Close();
        hub.EnterLevel(param.levelIndex, checkHeart: false, param.cost);
    }
}
