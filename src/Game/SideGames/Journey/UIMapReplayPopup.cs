namespace Quillet.Game.SideGames;

/// <summary>The level that the player can play again for a price in coins.</summary>
public sealed record UIMapReplayPopupParam(int Level, int Price);

/// <summary>Asks whether the player wants to pay coins to play a won level again.</summary>
public sealed class UIMapReplayPopup : PageBase
{
    private readonly Paragraph description = new("");
    private PriceButton confirm = null!;
    private Card card = null!;

    protected override Node CreateView()
    {
        confirm = new PriceButton(Theme.Green, LanguageManager.Get(TextId.PlayAgain), 0) { Name = "Confirm", Width = 440, Click = PlayAgain };
        card = new Card(" ", Theme.Blue) { Close = ClickClose, Children = [description, confirm] };
        return card;
    }

    protected override void OnBeginOpen(bool isReturning)
    {
        card.Title = LanguageManager.Get(TextId.WantToPlayAgain);
        description.Text = LanguageManager.Get(TextId.PlayThisLevelAgain);
        if (pageParam is UIMapReplayPopupParam replay) confirm.Coins = replay.Price;
    }

    private void PlayAgain()
    {
        if (!isOpen || pageParam is not UIMapReplayPopupParam replay) return;
        var hub = AppFacade.Instance.AdditionalGameManager;
        // If the player has too few coins, keep this dialog open. EnterLevel opens the coin shop above it.
        var canPay = TilePropManager.Instance.GetPropCount(TileGamePropId.Quillet_Coin) >= replay.Price;
        if (canPay || !hub.IsDuringOpenTime) Close();
        hub.EnterLevel(replay.Level, checkHeart: false, replay.Price);
    }
}
