namespace Quillet.Game;

/// <summary>
/// Shows offers after a win, and ends the limited sale when its time is over. Also gives players the regular benefits of their purchases.
/// </summary>
public sealed partial class PromoteController : MonoSingleton<PromoteController>
{
    private static readonly DateTime Never = new(1970, 1, 1);

    /// <summary>Whether the game has checked which offers to show today. It does so once, after the shop's configuration has loaded.</summary>
    public bool isShow { get; set; }

    private static PlayerData Player => Data.PlayerData;
    private static PurchaseData ShopData => Data.ShopData;
    private static IapStore? Store => Data.BusinessData.ConfigData.IapStore;

    /// <summary>
    /// Called before each level of the word game: when its scene has loaded, and after each win. Shows an offer if one is due and no dialog is open.
    /// </summary>
    public void OnLevelFinishedLoading(string sceneName)
    {
        Data.PiggyBankData.Activate(sceneName);
        // After the last win, the player was already offered the coin jar. No other offer follows then.
        if (Data.PiggyBankData.AccountLevel == Data.LevelData.CurrentAbsUnlockLevel) return;
        if (PlayMode.FindByLevelScene(sceneName) is { HasClassicLevels: true } && DialogController.Instance?.Current is null)
            CommandBinder.DispatchBinding(GameEvent.SalePopup);
    }

    /// <summary>Moves on to the next offer in the configured order. At the moment, only unused code in src/Game/Spare shows these offers.</summary>
    public void AddPopupProgress()
    {
        ShopData.PromotePopupTimes = 0;
        ShopData.PromotePopupProgress++;
        ShowProgressToTesters(1);
    }

    /// <summary>Moves on to the next offer if the player hasn't bought anything for some days. Returns whether the offer has changed.</summary>
    public bool TryChangeOffer()
    {
        if (!int.TryParse(Store?.SpecialOfferChangeAfterDays, out var maxDays)) return false;
        // The number is negative if the computer's clock was wrong at the last purchase. The offer then changes as well.
        var daysSincePurchase = (Stage.Clock.Now - Data.BusinessData.PreviousPayMoneyTime).Days;
        if (daysSincePurchase >= 0 && daysSincePurchase < maxDays) return false;
        AddPopupProgress();
        Data.BusinessData.PreviousPayMoneyTime = Stage.Clock.Now;
        return true;
    }

    // ---- events ----

    protected override void OnEnable()
    {
        EventDispatcher.AddEventListener(GlobalEvents.BusinessConfigDataRequestSuccess, OnConfigLoaded);
        EventDispatcher.AddEventListener(GlobalEvents.BusinessConfigDataRequestFail, OnConfigLoaded);
        EventDispatcher.AddEventListener(GlobalEvents.PlayTagChange, OnPlayerTagChanged);
        EventDispatcher.AddEventListener(GlobalEvents.SubscriptionBeginTimer, BeginSubscriptionTimer);
    }

    protected override void OnDisable()
    {
        EventDispatcher.RemoveEventListener(GlobalEvents.BusinessConfigDataRequestSuccess, OnConfigLoaded);
        EventDispatcher.RemoveEventListener(GlobalEvents.BusinessConfigDataRequestFail, OnConfigLoaded);
        EventDispatcher.RemoveEventListener(GlobalEvents.PlayTagChange, OnPlayerTagChanged);
        EventDispatcher.RemoveEventListener(GlobalEvents.SubscriptionBeginTimer, BeginSubscriptionTimer);
    }

    /// <summary>Restarts the timer for the subscriber's free hint. Timers don't run while the window is in the background.</summary>
    protected override void OnFocus(bool focused)
    {
        if (focused) BeginSubscriptionTimer();
    }

    private void OnConfigLoaded()
    {
        if (isShow) return;
        isShow = true;
        UpdateOffers();
        BeginSubscriptionTimer();
    }

    /// <summary>Continues the limited sale. If there is none, moves on to the next offer when it is time.</summary>
    private void UpdateOffers()
    {
        if (!int.TryParse(Store?.SpecialOfferChangeAfterDays, out _)) return;
        if (ShopData.LimitSaleIsActive) StartUpdateLimitSaleClock();
        else TryChangeOffer();
        EventDispatcher.TriggerEvent(GlobalEvents.ShowPromoteDialog);
    }

    /// <summary>When the player's segment changes, starts again with the first offer. This runs after all other handlers of the event.</summary>
    private static void OnPlayerTagChanged() => Stage.Post(static () =>
    {
        ShopData.PromotePopupTimes = 0;
        ShopData.PromotePopupProgress = 0;
        ShopData.LimitSaleIsActive = false;
        ShopData.LimitSaleActiveTime = Never;
        Data.BusinessData.PreviousPayMoneyTime = Stage.Clock.Now;
        EventDispatcher.TriggerEvent(GlobalEvents.LimitSaleTagChange);
    });

    /// <summary>Shows testers how many steps the game has moved forward in the configured order of the offers.</summary>
    private static void ShowProgressToTesters(int steps) => TesterToast.ShowMessage("弹版进度+{0}.", values: steps);

    /// <summary>Parses a number that the shop's configuration contains as text. Returns 0 if the text isn't a number.</summary>
    private static int ParseNumber(string? number) => int.TryParse(number, out var value) ? value : 0;
}
