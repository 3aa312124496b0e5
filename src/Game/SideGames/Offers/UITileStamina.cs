namespace Quillet.Game.SideGames;

/// <summary>What the player wants a heart for.</summary>
/// <param name="OnHeartReceived">Goes on with it as soon as there is one, bought or not.</param>
public sealed record HeartPurpose(string Reason, Action OnHeartReceived);

/// <summary>Sells a heart, and tells when the next one comes by itself. It may be opened with a <see cref="HeartPurpose"/>.</summary>
public sealed class UITileStamina : PageBase
{
    private readonly UITileHeartGame hearts = new() { Scale = (1.4f, 1.4f) };
    private readonly Paragraph text = new("");
    private Button buy = null!;
    private HeartPurpose? granted;

    private HeartPurpose? Wish => pageParam as HeartPurpose;
    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    protected override Node CreateView()
    {
        buy = new PriceButton(Theme.Green, "+1", HeartManager.Price) { Name = "Buy", Width = 400, Click = ClickBuyBtn };
        (hearts.Interactable, hearts.DisabledPicture) = (false, hearts.Picture);
        return new Card("More hearts?", Theme.Coral)
        {
            Close = ClickClose,
            Children = [hearts, text, buy],
        };
    }

    protected override void OnBeginOpen(bool pIsBack)
    {
        Sound.instance?.Play(Sound.Tile.Tile_Click, 1);
        text.Text = $"{Wish?.Reason ?? "A lost level costs a heart."} One comes back every half hour.";
    }

    protected override void OnEnable() => HeartManager.Instance.RecoverHeartAction += GoOn;
    protected override void OnDisable() => HeartManager.Instance.RecoverHeartAction -= GoOn;

    private void GoOn(int count)
    {
        if (!isOpen || Wish is null) return;
        granted = Wish;
        Close();
    }

    // Not before, or the second click of a slow double click on the price would answer what comes next.
    protected override void OnClosed()
    {
        var wish = granted;
        granted = null;
        wish?.OnHeartReceived();
    }

    private void ClickBuyBtn()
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
        TilePropManager.Instance.AddProp(TileGamePropId.TILE_HEART_ID);
        Sound.instance?.Play(Sound.Tile.Tile_LifeUp, 1);
        BQAnalyReport.CoinConsumeNew(HeartManager.Price, "Tile_LifeRefill");
        BQAnalyReport.PutTileGetReward(AdditionalGameManager.CurrentScene, "TileCoinLife", TileGamePropId.TILE_HEART_ID, 1, HeartManager.Price);
        Close();
    }
}
