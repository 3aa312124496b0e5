namespace Quillet.Game.SideGames;

/// <summary>The parameter of <see cref="UIMapReplayPopup"/>.</summary>
/// <param name="cost">In coins.</param>
public sealed record UIMapReplayPopupParam(int levelIndex, int cost);

/// <summary>Asks whether the player wants to pay coins to replay a level. <see cref="AdditionalGameManager"/> takes the price.</summary>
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

    protected override void OnBeginOpen(bool isReturning)
    {
        card.Title = LanguageManager.Get(95066);
        describe.Text = LanguageManager.Get(95063);
        if (pageParam is UIMapReplayPopupParam param) confirm.Coins = param.cost;
    }

    private void OnClickConfirm()
    {
        if (!isOpen || pageParam is not UIMapReplayPopupParam param) return;
        var hub = AppFacade.Instance.AdditionalGameManager;
        // If the player has too few coins, EnterLevel opens the shop. This dialog stays open below it.
        var canPay = TilePropManager.Instance.GetPropCount(TileGamePropId.Quillet_Coin) >= param.cost;
        if (canPay || !hub.IsDuringOpenTime) Close();
        hub.EnterLevel(param.levelIndex, checkHeart: false, param.cost);
    }
}
