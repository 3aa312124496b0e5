namespace Quillet.Game.SideGames;

/// <summary>
/// The base class of the questions after a loss, or before the player leaves a level. Each has a text and two buttons. To add a question, add it to
/// <see cref="UITileSlotFull.Popups"/>.
/// </summary>
public abstract class PopupBase(UITileSlotFullParam param)
{
    public abstract string Title { get; }
    public abstract string Description { get; }

    /// <summary>A second text, which warns the player of what else they would lose. Empty if there is nothing else.</summary>
    public virtual string Hint => "";

    public abstract PopupAnswer LeftAnswer { get; }
    public abstract PopupAnswer RightAnswer { get; }

    protected LevelRun LevelRun => param.LevelRun;
    protected static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    public abstract void OnClickLeftBtn();
    public abstract void OnClickRightBtn();

    protected static string GetText(int id) => LanguageManager.Get(id);

    /// <summary>Continues the lost level if the player can pay for it. Otherwise, opens a page where they can buy what is missing.</summary>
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

/// <summary>One of the two buttons below a question.</summary>
/// <param name="Price">What the player pays for this answer, or null if it is free.</param>
/// <param name="IsPulsing">Whether the button changes its size continuously to attract attention.</param>
public sealed record PopupAnswer(Tone Tone, string Text, TileRewardItemData? Price = null, bool IsPulsing = false);
