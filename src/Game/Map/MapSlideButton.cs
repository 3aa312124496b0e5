namespace Quillet.Game;

/// <summary>
/// Keeps the activities of the map in step with the server's clock: which of them show, and what they owe. It also brings the offers
/// of an arrival, one after the other.
/// </summary>
public sealed class MapSlideButton : Component
{
    private Coroutine? speaking;

    public required MapActivityCanvas mapActivityCanvas { get; init; }
    /// <summary>Others than the game's own are for tests.</summary>
    public IReadOnlyList<ArrivalPopup> Popups { get; init; } = ArrivalPopups.All;

    private static CurrentActivityData Activities => Data.CurrentActivityData;
    private static bool OpenActivity => ConsoleManager._instacne is { OpenActivity: true };

    // ---- the server's time ----

    /// <summary>Then lets the arrival's offers come: some of them hang on the time.</summary>
    public void MapslideGetTime() => Ask(then: ShowAnyDialog);
    /// <summary>Then opens the panel of one that owes something.</summary>
    public void ShowMapslideRewardPanel() => Ask(then: () => StartCoroutine(ShowReward()));

    private void Ask(Action? then = null, bool tells = false) =>
        XUtils.RequestServerTime(time => Answer(time, then, tells), _ => Answer(null, then, tells));

    /// <param name="tells">The player came back to the game and looks at the map.</param>
    private void Answer(DateTimeOffset? time, Action? then, bool tells)
    {
        // The map may have closed meanwhile.
        if (!this.Exists()) return;
        ServerTimeReachAble(time is not null);
        if (time is not null)
        {
            Activities.ServerTimeSynchroed = true;
            Data.BigActivitysdata.OnServerTimeReceived();
        }
        else if (tells) Toast.instance?.ShowMessage("No connection.\nPlease try again later.", 3, ToastPositionEnum.middle, 38);
        ActivityConfigLoader.LoadOncePerDay(() => Go(then));
    }

    private void Go(Action? then)
    {
        if (!this.Exists()) return;
        FlushActivityButton();
        then?.Invoke();
    }

    private static void ServerTimeReachAble(bool reach)
    {
        SceneComponents.Find<MapSidebar>()?.ServerTimeReachable(reach);
        Data.ProcessData.TimeServerReachAble = reach;
        if (!reach) ReportDataManager.PlayerTimeUnReach();
    }

    /// <summary>One on each arrival. Others wait for the next.</summary>
    private IEnumerator<Wait> ShowReward()
    {
        // The player may have opened a tab or a dialog meanwhile.
        yield return Wait.Until(IsFree);
        if (Activities.ActivityData.activitys.Values.FirstOrDefault(static activity => activity.UnclaimedSteps.Any()) is not { } owing) yield break;
        if (Enum.TryParse<ActivityEnum>(owing.activityType, out var kind)) mapActivityCanvas.ShowPanel(kind, banClick: true);
    }

    // ---- which activities show ----

    /// <summary>Tells the doors and rows of the map.</summary>
    public void FlushActivityButton() => EventDispatcher.TriggerEvent(GlobalEvents.MapSliderButtonFlushedButtons);

    private IEnumerator<Wait> Watch()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            if (Activities.HandleValidActivitys()) FlushActivityButton();
        }
    }

    // ---- what speaks ----

    /// <summary>The one thing that may speak on this arrival does so as soon as nothing else asks for the player's eye.</summary>
    public void ShowAnyDialog()
    {
        if (speaking is null or { IsDone: true }) speaking = StartCoroutine(Speak());
    }

    /// <summary>Its end may be known only now. The gift of the day goes on by itself.</summary>
    private void OnTournament()
    {
        if (!Data.sliderData.GetDailySignMustShow()) ShowAnyDialog();
    }

    private IEnumerator<Wait> Speak()
    {
        yield return Wait.Until(IsFree);
        ArrivalPopups.TryShowFirst(Popups);
    }

    private bool IsFree() => DialogController.instance?.current is null && !StaticUI.Instance.HasSomethingShow() && !mapActivityCanvas.isShowing
        && !AppFacade.Instance.GetSceneLoadManager.IsChangingScene && SceneComponents.Find<MapSidebar>() is null or { OpenTab: < 0 }
        && !Data.ProcessData.Show13UserGuid
        // The notice would cover the panel's title.
        && HolidayQuestNotice.instance is not { IsShowingAtTop: true };

    // ---- its life ----

    protected override void OnStart()
    {
        if (!OpenActivity) return;
        EventDispatcher.AddEventListener(GlobalEvents.ClaimCoinDialogClose, ShowMapslideRewardPanel);
        EventDispatcher.AddEventListener(GlobalEvents.WeekendRankStateChanged, OnTournament);
        FlushActivityButton();
        // Also on an arrival that belongs to a guide.
        Ask();
        StartCoroutine(Watch());
    }

    protected override void OnFocus(bool focused)
    {
        if (focused && Activities.ActivitysNum > 0) Ask(tells: true);
    }
}
