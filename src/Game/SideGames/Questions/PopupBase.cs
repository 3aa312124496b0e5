namespace Quillet.Game.SideGames;

/// <summary>
/// A question over a level: what it says, and what its two buttons do. It only asks; the level itself takes the price, goes on or
/// ends. A game with a question of its own adds it to <see cref="UITileSlotFull.Popups"/>.
/// </summary>
public abstract class PopupBase(UITileSlotFullParam param)
{
    public abstract string Title { get; }
    public abstract string Description { get; }
    /// <summary>What is at stake besides; empty for nothing.</summary>
    public virtual string Hint => "";
    public abstract PopupAnswer LeftAnswer { get; }
    public abstract PopupAnswer RightAnswer { get; }

    protected LevelRun Run => param.Run;
    protected static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    public abstract void OnClickLeftBtn();
    public abstract void OnClickRightBtn();

    protected static string GetText(int id) => LanguageManager.Get(id);

    /// <summary>Pays and plays on. Who has too little is led to where there is more, and finds the question again.</summary>
    protected void PayAndPlayOn()
    {
        if (!Run.CanPlayOn) return;
        var (prop, count) = Run.PlayOnPrice;
        if (!Run.TryPlayOn(prop, count)) OfferMore(prop);
    }

    private void OfferMore(int prop)
    {
        if (prop == TileGamePropId.Quillet_Coin) StoreDialog.Open(StoreDialog.OpenSource.TileGame);
        else if (prop == TileGamePropId.TILE_HEART_ID) PageManager.Instance?.OpenUI("UITileStamina");
        else PageManager.Instance?.OpenUI(Run.Game!.OfferPage, prop);
    }
}

/// <summary>A button of a question.</summary>
/// <param name="Price">What it takes, by the ids of <see cref="TileGamePropId"/>; none where it is free.</param>
/// <param name="Blinks">Whether it draws attention to itself.</param>
public sealed record PopupAnswer(Tone Tone, string Text, TileRewardItemData? Price = null, bool Blinks = false);
