namespace Quillet.Game.SideGames;

/// <summary>Why the player needs a heart.</summary>
/// <param name="Reason">The reason, as a sentence for the player.</param>
/// <param name="OnHeartReceived">Called when the player has a new heart.</param>
public sealed record HeartPurpose(string Reason, Action OnHeartReceived);

/// <summary>
/// Sells a heart, and shows when the player gets the next one for free. Callers can pass a <see cref="HeartPurpose"/> as the page's parameter.
/// </summary>
public sealed class UITileStamina : PageBase
{
    private readonly UITileHeartGame hearts = new() { Scale = (1.4f, 1.4f) };
    private readonly Paragraph text = new("");

    /// <summary>Called when this page has closed. Set if the player has received the heart that they needed.</summary>
    private Action? afterClosing;

    private HeartPurpose? Purpose => pageParam as HeartPurpose;
    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    protected override Node CreateView()
    {
        var buyButton = new PriceButton(Theme.Green, "+1", HeartManager.Price)
        {
            Name = "Buy", Width = 400, Click = BuyHeart,
        };
        // On other pages, a tap on the hearts opens this page. Here, it must do nothing.
        hearts.Interactable = false;
        hearts.DisabledPicture = hearts.Picture;
        return new Card("More hearts?", Theme.Coral) { Close = ClickClose, Children = [hearts, text, buyButton] };
    }

    protected override void OnBeginOpen(bool isReturning)
    {
        Sound.Instance?.Play(Sound.Tile.Tile_Click, 1);
        text.Text = $"{Purpose?.Reason ?? "A lost level costs a heart."} One comes back every half hour.";
    }

    protected override void OnEnable() => HeartManager.Instance.RecoverHeartAction += OnHeartRecovered;
    protected override void OnDisable() => HeartManager.Instance.RecoverHeartAction -= OnHeartRecovered;

    private void OnHeartRecovered(int count)
    {
        if (!isOpen || Purpose is not { } purpose) return;
        afterClosing = purpose.OnHeartReceived;
        Close();
    }

    protected override void OnClosed()
    {
        // Only continue now that this page has closed. Otherwise, the second click of a double click could hit a button on the next page.
        var callback = afterClosing;
        afterClosing = null;
        callback?.Invoke();
    }

    private void BuyHeart()
    {
        if (!isOpen) return;
        if (!Hub.CanUseHearts)
        {
            Close();
            Hub.TryShowEndPage(Hub.CurLevel);
            return;
        }
        if (!TilePropManager.Instance.UseProp(TileGamePropId.Quillet_Coin, HeartManager.Price))
        {
            StoreDialog.Open(StoreDialog.OpenSource.TileGame);
            return;
        }
        GiveBoughtHeart();
        Close();
    }

    private static void GiveBoughtHeart()
    {
        TilePropManager.Instance.AddProp(TileGamePropId.TILE_HEART_ID);
        Sound.Instance?.Play(Sound.Tile.Tile_LifeUp, 1);
        BQAnalyReport.CoinConsumeNew(HeartManager.Price, "Tile_LifeRefill");
        BQAnalyReport.PutTileGetReward(AdditionalGameManager.CurrentScene, "TileCoinLife", TileGamePropId.TILE_HEART_ID, 1, HeartManager.Price);
    }
}
