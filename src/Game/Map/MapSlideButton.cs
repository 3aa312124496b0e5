namespace Quillet.Game;

/// <summary>
/// Keeps the activities of the map in step with the server's clock: which of them show, how long each still lasts, and what they
/// owe. It also brings the offers of an arrival, one after the other.
/// </summary>
public sealed class MapSlideButton : Component
{
    private const string Over = "00:00:00";
    private const float SecondLook = 0.1f;

    private static readonly ActivityEnum[] Kinds = [ActivityEnum.Level, ActivityEnum.Coin, ActivityEnum.Combo];

    private readonly Dictionary<ActivityEnum, string> texts = [];
    private readonly Dictionary<ActivityEnum, Action<string>?> listeners = [];
    private Routine? countdown, offering;

    public required MapActivityCanvas mapActivityCanvas { get; init; }
    public IReadOnlyList<ArrivalStep> Offers { get; init; } = Arrival.Offers;

    /// <summary>Whether this map has shown an activity.</summary>
    public bool HasActivitysInMap { get; private set; }

    private static CurrentActivityData Activities => Data.CurrentActivityData;
    private static bool OpenActivity => ConsoleManager._instacne is { OpenActivity: true };

    /// <summary>Whether a goal was reached and not paid yet.</summary>
    public static bool Owes(ActivityItemData activity) => activity.SelfProgress.GearDictionary.Values.Any(static gear => gear is { Finish: true, rewarded: false });

    // ---- the server's time ----

    public void MapslideGetTime() => Ask();
    /// <summary>Then opens the panels of those that owe something.</summary>
    public void ShowMapslideRewardPanel() => Ask(pays: true);

    private void Ask(bool pays = false, bool tells = false) =>
        XUtils.GetWebDateTime(time => Answer(time, pays, tells), _ => Answer(null, pays, tells));

    /// <param name="tells">The player came back to the game and looks at the map.</param>
    private void Answer(DateTime? time, bool pays, bool tells)
    {
        // The map may have closed meanwhile.
        if (!this.Exists()) return;
        if (time is { } now) Activities.ServerTime = now;
        Activities.ServerTimeSynchroed = time is not null;
        ServerTimeReachAble(time is not null);
        if (time is not null)
        {
            countdown?.Stop();
            countdown = Run(ShowTime());
            if (pays) ShowRewards();
        }
        else if (tells || HasActivitysInMap) Toast.instance?.ShowMessage("No network connection detected,\n try again later.", 3, ToastPositionEnum.middle, 38);
        FlushActivityButton();
        After(SecondLook, FlushActivityButton);
    }

    private static void ServerTimeReachAble(bool reach)
    {
        Front.Find<MapSidebar>()?.ServerTimeReachable(reach);
        Data.ProcessData.TimeServerReachAble = reach;
        if (!reach) ReportDataManager.PlayerTimeUnReach();
    }

    private void ShowRewards()
    {
        var owing = Activities.ActivityData.activitys.Values.Where(Owes).ToList();
        foreach (var activity in owing)
            if (Enum.TryParse<ActivityEnum>(activity.activityType, out var kind) && kind != ActivityEnum.Rank) mapActivityCanvas.ShowPanel(kind, banClick: true);
        if (owing.Count > 0) Data.ProcessData.ActivityGifts++;
    }

    // ---- which activities show, and for how long ----

    /// <summary>One that has shown itself stays until its time is over.</summary>
    public void FlushActivityButton()
    {
        if (!Activities.ServerTimeSynchroed) return;
        Activities.ActivitysNum = 0;
        foreach (var activity in Activities.ActivityData.activitys.Values)
        {
            if (!Enum.TryParse<ActivityEnum>(activity.activityType, out var kind) || kind == ActivityEnum.Rank) continue;
            if (!activity.GetActivitysProgress().showIcon && !HasShown(kind)) continue;
            SetShown(kind, true);
            HasActivitysInMap = true;
            Activities.ActivitysNum++;
        }
        EventDispatcher.TriggerEvent(GlobalEvents.MapSliderButtonFlushedButtons);
    }

    public void SetActivityButtonDisable(ActivityEnum kind) => SetShown(kind, false);

    /// <summary>Tells how long activities of that kind still last, at once and then each second.</summary>
    public void AddAction(ActivityEnum kind, Action<string> listener, bool add)
    {
        if (kind == ActivityEnum.Rank) return;
        listeners[kind] = add ? listeners.GetValueOrDefault(kind) + listener : listeners.GetValueOrDefault(kind) - listener;
        if (add) listener(texts.GetValueOrDefault(kind, ""));
    }

    /// <summary>When the first of that kind ends; long ago when there is none.</summary>
    public static DateTime GetActivityItemData(ActivityEnum kind) =>
        CUtils.ConvertTime(Activities.ActivityData.activitys.Values.FirstOrDefault(activity => activity.IsOf(kind))?.endTime, DateTime.UnixEpoch);

    private IEnumerator<Wait> ShowTime()
    {
        var left = Kinds.ToDictionary(static kind => kind, static kind => GetActivityItemData(kind) - Activities.ServerTime);
        for (var seconds = 1; ; seconds++)
        {
            yield return Wait.Seconds(1);
            foreach (var kind in Kinds)
            {
                if (!HasShown(kind) && listeners.GetValueOrDefault(kind) is null) continue;
                var text = texts[kind] = CUtils.GetFormatTime(left[kind] - TimeSpan.FromSeconds(seconds));
                listeners.GetValueOrDefault(kind)?.Invoke(text);
                (kind switch { ActivityEnum.Level => Activities.LevelText, ActivityEnum.Coin => Activities.CoinText, _ => Activities.CombText }).OrNull()?.Text = text;
                if (text == Over) SetActivityButtonDisable(kind);
            }
        }
    }

    private static bool HasShown(ActivityEnum kind) => kind switch
    {
        ActivityEnum.Combo => Data.ProcessData.ComboIconShow,
        ActivityEnum.Level => Data.ProcessData.LevelIconShow,
        _ => Data.ProcessData.CoinIconShow,
    };

    private static void SetShown(ActivityEnum kind, bool shown)
    {
        if (kind == ActivityEnum.Combo) Data.ProcessData.ComboIconShow = Activities.ShowCombItem = shown;
        else if (kind == ActivityEnum.Level) Data.ProcessData.LevelIconShow = Activities.ShowLevelItem = shown;
        else Data.ProcessData.CoinIconShow = Activities.ShowCoinItem = shown;
    }

    // ---- offers, one at a time ----

    /// <summary>Begins with the offers of this arrival. Each waits until nothing else asks for the player's eye, whatever way the one before went.</summary>
    public void ShowAnyDialog()
    {
        if (offering is null or { Done: true }) offering = Run(ShowOffers());
    }

    /// <summary>Something has closed, so the next may come.</summary>
    public void FlushAutoDialog() => ShowAnyDialog();

    private IEnumerator<Wait> ShowOffers()
    {
        while (true)
        {
            yield return Wait.Until(IsFree);
            if (!ShowOffer() && !Describe()) yield break;
            yield return Wait.Frame;
        }
    }

    private bool ShowOffer()
    {
        if (Offers.FirstOrDefault(static offer => !Handled(offer.Name) && offer.IsDue) is not { } due) return false;
        Handle(due.Name);
        due.Show!();
        return true;
    }

    /// <summary>Presents the next activity that is new in this run.</summary>
    private static bool Describe()
    {
        foreach (var activity in Activities.ActivityData.activitys.Values)
        {
            if (Handled(activity.activityType)) continue;
            Handle(activity.activityType);
            if (!activity.GetActivitysProgress().showIcon || !activity.AutoShowDialog || activity.SelfProgress.GearDictionary.Values.All(static gear => gear.rewarded)) continue;
            if (!Enum.TryParse<ActivityEnum>(activity.activityType, out var kind) || !Arrival.Descriptions.TryGetValue(kind, out var type)) continue;
            DialogController.instance?.ShowDialog(type, DialogShow.STACK, new DialogData(null, DropOthers));
            return true;
        }
        return false;
    }

    /// <summary>The player goes to see one, so those that wait don't come any more. Others that begin later may.</summary>
    private static void DropOthers()
    {
        foreach (var activity in Activities.ActivityData.activitys.Values) Handle(activity.activityType);
    }

    private bool IsFree() => DialogController.instance?.current is null && !StaticUI.Instance.HasSomethingShow() && !mapActivityCanvas.isShowing
        && Front.Find<MapSidebar>() is null or { Open: < 0 } && !Data.ProcessData.Show13UserGuid;

    private static bool Handled(string id) => Data.ProcessData.AutoShowActivitysDialogIDs.Contains(id);

    private static void Handle(string id)
    {
        if (!Handled(id)) Data.ProcessData.AutoShowActivitysDialogIDs += id;
    }

    // ---- its life ----

    protected override void OnStart()
    {
        if (!OpenActivity) return;
        EventDispatcher.AddEventListener(GlobalEvents.ClaimCoinDialogClose, ShowMapslideRewardPanel);
        EventDispatcher.AddEventListener(GlobalEvents.ActivitysRewardDialogClose, FlushAutoDialog);
        FlushActivityButton();
        countdown ??= Run(ShowTime());
    }

    protected override void OnFocus(bool focused)
    {
        if (focused && HasActivitysInMap) Ask(tells: true);
    }
}
