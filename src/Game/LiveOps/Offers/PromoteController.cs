namespace Quillet.Game;

/// <summary>
/// Looks after offers for the whole run: they may show themselves after a won level, and a limited sale ends in its time. Also gives
/// what comes back for those who paid: a subscriber's spark every six hours, and the cheap hints of each day.
/// </summary>
public sealed partial class PromoteController : MonoSingleton<PromoteController>
{
    private static readonly TimeSpan BetweenSparks = TimeSpan.FromHours(6);
    private static readonly DateTime Never = new(1970, 1, 1);

    private Coroutine? clock;

    /// <summary>Told each second how many seconds the limited sale still lasts.</summary>
    public Action<int>? onClockProgress { get; set; }
    public int limitSaleRemainingTime { get; private set; }

    /// <summary>Whether the offers of this day were looked at. A new day clears it.</summary>
    public bool isShow { get; set; }

    private static PurchaseData Record => Data.ShopData;
    private static SkillData Hints => Data.SkillData;
    private static IapStore? Store => Data.BusinessData.ConfigData.IapStore;

    /// <summary>On the way to the next level. One thing at most shows itself, and a jar that has just done so comes before any offer.</summary>
    public void OnLevelFinishedLoading(string sceneName)
    {
        Data.PiggyBankData.Activate(sceneName);
        // It has counted the win already.
        if (Data.PiggyBankData.AccountLevel == Data.LevelData.CurrentAbsUnlockLevel) return;
        if (PlayMode.FindByLevelScene(sceneName) is { HasClassicLevels: true } && DialogController.instance?.current is null) CommandBinder.DispatchBinding(GameEvent.SalePopup);
    }

    /// <summary>The next offer has its turn.</summary>
    public void AddPopupProgress()
    {
        Record.PromotePopupTimes = 0;
        Record.PromotePopupProgress++;
        ShowProgress(1);
    }

    // ---- what comes back ----

    /// <summary>The spark of a subscription comes when six hours have passed since the last one was used.</summary>
    public void BeginSubscriptionTimer()
    {
        if (!Data.PlayerData.IsSubscription) return;
        // Another computer's record has taken the one that waited.
        if (Hints.MultiHintRemainCount == 0) Hints.SubscriptionMultiHintCount = 0;
        if (Hints.SubscriptionMultiHintCount > 0) return;
        // Stored, so that it counts from now on where nothing was, and where the clock went ahead.
        Hints.SubscriptionMultiHintBeginTime = XUtils.GetTimeSince(Hints.SubscriptionMultiHintBeginTime) < TimeSpan.Zero
            ? Stage.Clock.Now
            : Hints.SubscriptionMultiHintBeginTime;
        var left = BetweenSparks - XUtils.GetTimeSince(Hints.SubscriptionMultiHintBeginTime);
        if (left <= TimeSpan.Zero) GiveSpark();
        else TimersManager.SetTimer(this, (float)left.TotalSeconds, GiveSpark);
    }

    /// <summary>Gives the half-priced time of the day to who bought such packs. It shows nothing.</summary>
    public void ShowClaimFreeHintDialog()
    {
        if (Store is null || (Stage.Clock.Now - Hints.PurchaseHintHalfTime).Days == 0) return;
        if (Record is { PurchaseHalfHourTimes: < 1, PurchaseOneHourTimes: < 1 }) return;
        var minutes = Record.PurchaseHalfHourTimes * 30 + Record.PurchaseOneHourTimes * 60;
        Hints.AddHintHalfTime(minutes / 60, minutes % 60 + 1);
        Hints.PurchaseHintHalfTime = Stage.Clock.Now;
    }

    private static void GiveSpark()
    {
        if (!Data.PlayerData.IsSubscription || Hints.SubscriptionMultiHintCount > 0) return;
        Hints.SubscriptionMultiHintCount = 1;
        Hints.AddMultiHintCount(1);
    }

    // ---- the limited sale ----

    public void StartUpdateLimitSaleClock()
    {
        clock?.Stop();
        clock = StartCoroutine(CountDown());
    }

    /// <summary>Whether the last one is over for so long that the next may begin.</summary>
    public bool LimitSaleIsTimeOut() =>
        XUtils.GetTimeSince(Record.LimitSaleActiveTime).TotalHours - Read(Store?.LimitedOfferExistTime) > Read(Store?.LimitedOfferGapTime);

    private IEnumerator<Wait> CountDown()
    {
        var time = TimeSpan.FromHours(Read(Store?.LimitedOfferExistTime));
        // It began while the clock went ahead.
        if (XUtils.GetTimeSince(Record.LimitSaleActiveTime) < TimeSpan.Zero) Record.LimitSaleActiveTime = Stage.Clock.Now;
        while (Record.LimitSaleIsActive && (int)Math.Ceiling((time - XUtils.GetTimeSince(Record.LimitSaleActiveTime)).TotalSeconds) is > 0 and var left)
        {
            limitSaleRemainingTime = left;
            onClockProgress?.Invoke(left);
            yield return Wait.Seconds(1);
        }
        limitSaleRemainingTime = 0;
        // It was bought.
        if (!Record.LimitSaleIsActive) yield break;
        AddPopupProgress();
        Record.LimitSaleIsActive = false;
        EventDispatcher.TriggerEvent(GlobalEvents.LimitSaleEnd);
    }

    // ---- its life ----

    protected override void OnEnable()
    {
        EventDispatcher.AddEventListener(GlobalEvents.BusinessConfigDataRequestSuccess, OnLoadBusinessData);
        EventDispatcher.AddEventListener(GlobalEvents.BusinessConfigDataRequestFail, OnLoadBusinessData);
        EventDispatcher.AddEventListener(GlobalEvents.PlayTagChange, OnPlayerTagChanged);
        EventDispatcher.AddEventListener(GlobalEvents.SubscriptionBeginTimer, BeginSubscriptionTimer);
    }

    protected override void OnDisable()
    {
        EventDispatcher.RemoveEventListener(GlobalEvents.BusinessConfigDataRequestSuccess, OnLoadBusinessData);
        EventDispatcher.RemoveEventListener(GlobalEvents.BusinessConfigDataRequestFail, OnLoadBusinessData);
        EventDispatcher.RemoveEventListener(GlobalEvents.PlayTagChange, OnPlayerTagChanged);
        EventDispatcher.RemoveEventListener(GlobalEvents.SubscriptionBeginTimer, BeginSubscriptionTimer);
    }

    /// <summary>Timers stand still while the window is away.</summary>
    protected override void OnFocus(bool focused)
    {
        if (focused) BeginSubscriptionTimer();
    }

    private void OnLoadBusinessData()
    {
        if (isShow) return;
        isShow = true;
        OnPurchaseInitSuccessful();
        BeginSubscriptionTimer();
    }

    /// <summary>Who hasn't paid for some days is offered something else. Answers whether that was so.</summary>
    public bool TryChangeOffer()
    {
        if (!int.TryParse(Store?.SpecialOfferChangeAfterDays, out var days)) return false;
        if ((Stage.Clock.Now - Data.BusinessData.PreviousPayMoneyTime).Days is >= 0 and var since && since < days) return false;
        AddPopupProgress();
        Data.BusinessData.PreviousPayMoneyTime = Stage.Clock.Now;
        return true;
    }

    private void OnPurchaseInitSuccessful()
    {
        if (!int.TryParse(Store?.SpecialOfferChangeAfterDays, out _)) return;
        if (Record.LimitSaleIsActive) StartUpdateLimitSaleClock();
        else TryChangeOffer();
        EventDispatcher.TriggerEvent(GlobalEvents.ShowPromoteDialog);
    }

    /// <summary>Another segment begins with its first offer, once all others know of it.</summary>
    private static void OnPlayerTagChanged() => Stage.Post(static () =>
    {
        (Record.PromotePopupTimes, Record.PromotePopupProgress) = (0, 0);
        (Record.LimitSaleIsActive, Record.LimitSaleActiveTime) = (false, Never);
        Data.BusinessData.PreviousPayMoneyTime = Stage.Clock.Now;
        EventDispatcher.TriggerEvent(GlobalEvents.LimitSaleTagChange);
    });

    private static void ShowProgress(int steps) => TesterToast.ShowMessage("弹版进度+{0}.", values: steps);

    /// <summary>The shop's numbers are texts; what can't be read counts as 0.</summary>
    private static int Read(string? number) => int.TryParse(number, out var value) ? value : 0;
}
