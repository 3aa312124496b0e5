namespace Quillet.Game;

/// <summary>
/// Shows offers after a win, and ends the limited sale when its time is over. Also gives players the regular benefits of their purchases: a free
/// multi hint every six hours for subscribers, and a daily period of half-price hints for buyers of certain packs.
/// </summary>
public sealed partial class PromoteController : MonoSingleton<PromoteController>
{
    private static readonly TimeSpan MultiHintInterval = TimeSpan.FromHours(6);
    private static readonly DateTime Never = new(1970, 1, 1);

    private Coroutine? limitSaleCountdown;

    /// <summary>Called every second with the seconds until the limited sale ends.</summary>
    public Action<int>? onClockProgress { get; set; }

    /// <summary>The seconds until the limited sale ends, or 0 if there is no limited sale.</summary>
    public int limitSaleRemainingTime { get; private set; }

    /// <summary>Whether the game has checked which offers to show today. It does so once, after the shop's configuration has loaded.</summary>
    public bool isShow { get; set; }

    private static PurchaseData ShopData => Data.ShopData;
    private static SkillData Hints => Data.SkillData;
    private static IapStore? Store => Data.BusinessData.ConfigData.IapStore;

    /// <summary>Called when a scene has loaded. Shows an offer if one is due and no other dialog is open.</summary>
    public void OnLevelFinishedLoading(string sceneName)
    {
        Data.PiggyBankData.Activate(sceneName);
        // After the last win, the player was already offered the coin jar. No other offer follows then.
        if (Data.PiggyBankData.AccountLevel == Data.LevelData.CurrentAbsUnlockLevel) return;
        if (PlayMode.FindByLevelScene(sceneName) is { HasClassicLevels: true } && DialogController.Instance?.Current is null)
            CommandBinder.DispatchBinding(GameEvent.SalePopup);
    }

    /// <summary>Moves on to the next offer in the configured order.</summary>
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

    // ---- regular benefits of purchases ----

    /// <summary>Gives a subscriber a free multi hint six hours after the last one was used. If the six hours aren't over yet, starts a timer.</summary>
    public void BeginSubscriptionTimer()
    {
        if (!Data.PlayerData.IsSubscription) return;
        // A saved game from another computer may have no multi hints left. The subscriber's free hint is then gone as well.
        if (Hints.MultiHintRemainCount == 0) Hints.SubscriptionMultiHintCount = 0;
        if (Hints.SubscriptionMultiHintCount > 0) return;
        // If the time at which the hint was used is in the future, the computer's clock was wrong. The wait then starts again now.
        var wasClockAhead = XUtils.GetTimeSince(Hints.SubscriptionMultiHintBeginTime) < TimeSpan.Zero;
        var waitStart = wasClockAhead ? Stage.Clock.Now : Hints.SubscriptionMultiHintBeginTime;
        // The time is set even if it hasn't changed, because it may not be stored yet.
        Hints.SubscriptionMultiHintBeginTime = waitStart;
        var timeLeft = MultiHintInterval - XUtils.GetTimeSince(Hints.SubscriptionMultiHintBeginTime);
        if (timeLeft <= TimeSpan.Zero) GiveSubscribersHint();
        else TimersManager.SetTimer(this, (float)timeLeft.TotalSeconds, GiveSubscribersHint);
    }

    /// <summary>
    /// Starts today's period of half-price hints if the player has bought a pack that includes such periods. In spite of its name, this method shows no
    /// dialog.
    /// </summary>
    public void ShowClaimFreeHintDialog()
    {
        if (Store is null || (Stage.Clock.Now - Hints.PurchaseHintHalfTime).Days == 0) return;
        if (ShopData is { PurchaseHalfHourTimes: < 1, PurchaseOneHourTimes: < 1 }) return;
        var minutes = ShopData.PurchaseHalfHourTimes * 30 + ShopData.PurchaseOneHourTimes * 60;
        Hints.AddHintHalfTime(minutes / 60, minutes % 60 + 1);
        Hints.PurchaseHintHalfTime = Stage.Clock.Now;
    }

    private static void GiveSubscribersHint()
    {
        if (!Data.PlayerData.IsSubscription || Hints.SubscriptionMultiHintCount > 0) return;
        Hints.SubscriptionMultiHintCount = 1;
        Hints.AddMultiHintCount(1);
    }

    // ---- the limited sale ----

    /// <summary>Starts the countdown to the end of the limited sale, or ends the sale if its time is over.</summary>
    public void StartUpdateLimitSaleClock()
    {
        limitSaleCountdown?.Stop();
        limitSaleCountdown = StartCoroutine(RunLimitedSale());
    }

    /// <summary>Returns whether enough time has passed since the last limited sale to begin the next one.</summary>
    public bool LimitSaleIsTimeOut()
    {
        var hoursSinceEnd = XUtils.GetTimeSince(ShopData.LimitSaleActiveTime).TotalHours - ParseNumber(Store?.LimitedOfferExistTime);
        return hoursSinceEnd > ParseNumber(Store?.LimitedOfferGapTime);
    }

    private IEnumerator<Wait> RunLimitedSale()
    {
        var duration = TimeSpan.FromHours(ParseNumber(Store?.LimitedOfferExistTime));
        // If the start time of the sale is in the future, the computer's clock was wrong. The sale then starts again now.
        if (XUtils.GetTimeSince(ShopData.LimitSaleActiveTime) < TimeSpan.Zero) ShopData.LimitSaleActiveTime = Stage.Clock.Now;
        while (ShopData.LimitSaleIsActive)
        {
            var secondsLeft = (int)Math.Ceiling((duration - XUtils.GetTimeSince(ShopData.LimitSaleActiveTime)).TotalSeconds);
            if (secondsLeft <= 0) break;
            limitSaleRemainingTime = secondsLeft;
            onClockProgress?.Invoke(secondsLeft);
            yield return Wait.Seconds(1);
        }
        limitSaleRemainingTime = 0;
        // If the player has bought the offer, the limited sale has already ended, and nothing is left to do here.
        if (!ShopData.LimitSaleIsActive) yield break;
        AddPopupProgress();
        ShopData.LimitSaleIsActive = false;
        EventDispatcher.TriggerEvent(GlobalEvents.LimitSaleEnd);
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
