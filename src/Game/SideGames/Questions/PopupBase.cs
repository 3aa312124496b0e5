namespace Quillet.Game.SideGames;

/// <summary>
/// The texts and the two buttons of a question in <see cref="UITileSlotFull"/>. The buttons call the <see cref="SideGames.LevelRun"/>, which takes
/// the price and continues or ends the level. A game with its own question adds it to <see cref="UITileSlotFull.Popups"/>.
/// </summary>
public abstract class PopupBase(UITileSlotFullParam param)
{
    public abstract string Title { get; }
    public abstract string Description { get; }

    /// <summary>A second text about what else the player can lose. Empty if there is nothing.</summary>
    public virtual string Hint => "";

    public abstract PopupAnswer LeftAnswer { get; }
    public abstract PopupAnswer RightAnswer { get; }

    protected LevelRun LevelRun => param.LevelRun;
    protected static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    public abstract void OnClickLeftBtn();
    public abstract void OnClickRightBtn();

    protected static string GetText(int id) => LanguageManager.Get(id);

    /// <summary>Takes the price and continues the level. If the player can't pay, opens the page that sells what is missing, over this question.</summary>
    protected void PayAndPlayOn()
    {
        if (!LevelRun.CanPlayOn) return;
        var (propId, count) = LevelRun.PlayOnPrice;
        if (!LevelRun.TryPlayOn(propId, count)) OpenOffer(propId);
    }

    private void OpenOffer(int propId)
    {
        if (propId == TileGamePropId.Quillet_Coin) StoreDialog.Open(StoreDialog.OpenSource.TileGame);
        else if (propId == TileGamePropId.TILE_HEART_ID) PageManager.Instance?.OpenUI("UITileStamina");
        else PageManager.Instance?.OpenUI(LevelRun.Game!.OfferPage, propId);
    }
}

/// <summary>A button of a question.</summary>
/// <param name="Price">Null if the answer is free.</param>
/// <param name="IsPulsing">Whether the button pulsates to attract attention.</param>
public sealed record PopupAnswer(Tone Tone, string Text, TileRewardItemData? Price = null, bool IsPulsing = false);
