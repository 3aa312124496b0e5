namespace Quillet.Game;

/// <summary>Updates the map's activities with the server's time, and shows the popup that opens when the player comes to the map.</summary>
public sealed class MapSlideButton : Component
{
    private Coroutine? popupRoutine;

    public required MapActivityCanvas mapActivityCanvas { get; init; }

    /// <summary>The popups that can open on the map. Tests replace them.</summary>
    public IReadOnlyList<ArrivalPopup> Popups { get; init; } = ArrivalPopups.All;

    private static CurrentActivityData Activities => Data.CurrentActivityData;
    private static bool AreActivitiesEnabled => ConsoleManager.Instance is { OpenActivity: true };

    protected override void OnStart()
    {
        if (!AreActivitiesEnabled) return;
        EventDispatcher.AddEventListener(GlobalEvents.ClaimCoinDialogClose, ShowMapslideRewardPanel);
        EventDispatcher.AddEventListener(GlobalEvents.WeekendRankStateChanged, OnTournamentChanged);
        ActivityUpdate.NotifyChanged();
        // Request the server's time here too. Popups also request it, but none is shown if the player comes to the map with a tutorial.
        ActivityUpdate.Request(this);
        StartCoroutine(WatchActivities());
    }

    protected override void OnFocus(bool focused)
    {
        if (focused && Activities.ActivitysNum > 0) ActivityUpdate.Request(this, reportsFailure: true);
    }

    // ---- activities ----

    /// <summary>Requests the server's time. Then opens the panel of an activity, if the player hasn't received its reward yet.</summary>
    public void ShowMapslideRewardPanel() => ActivityUpdate.Request(this, () => StartCoroutine(ShowReward()));

    /// <summary>Opens the panel of one activity that has a reward. Rewards of other activities wait until the next visit to the map.</summary>
    private IEnumerator<Wait> ShowReward()
    {
        // The player may have opened a panel or a dialog since the request was sent.
        yield return Wait.Until(IsFree);
        var rewarding = Activities.ActivityData.Activities.Values.FirstOrDefault(static activity => activity.UnclaimedSteps.Any());
        if (rewarding is null) yield break;
        if (Enum.TryParse<ActivityEnum>(rewarding.activityType, out var kind)) mapActivityCanvas.ShowPanel(kind, isAutomatic: true);
    }

    /// <summary>Checks every second whether an activity has opened or closed.</summary>
    private IEnumerator<Wait> WatchActivities()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            if (Activities.HandleValidActivitys()) ActivityUpdate.NotifyChanged();
        }
    }

    // ---- popups ----

    /// <summary>Requests the server's time, which some popups need, and then shows the next popup that is due.</summary>
    public void MapslideGetTime() => ActivityUpdate.Request(this, ShowPopupWhenFree);

    /// <summary>Shows the next popup as soon as nothing else is open. There is at most one during each visit to the map.</summary>
    public void ShowPopupWhenFree()
    {
        if (popupRoutine is null or { IsDone: true }) popupRoutine = StartCoroutine(ShowPopup());
    }

    /// <summary>Shows the result of a tournament that arrives while the player is on the map. If the daily gift is due, the gift opens first.</summary>
    private void OnTournamentChanged()
    {
        if (!Data.sliderData.GetDailySignMustShow()) ShowPopupWhenFree();
    }

    private IEnumerator<Wait> ShowPopup()
    {
        yield return Wait.Until(IsFree);
        ArrivalPopups.TryShowFirst(Popups);
    }

    /// <summary>Whether a popup can open: nothing covers the map, and no tutorial is running or about to start.</summary>
    private bool IsFree()
    {
        var isPanelOpen = mapActivityCanvas.isShowing || SceneComponents.Find<MapSidebar>() is { OpenTab: >= 0 };
        var isCovered = isPanelOpen || DialogController.Instance?.Current is not null || StaticUI.Instance.HasSomethingShow();
        if (isCovered || ArrivalPopups.MustWait || AppFacade.Instance.GetSceneLoadManager.IsChangingScene) return false;
        // The notice about a quest can be at the top of the screen, where it would cover the title of a panel.
        return HolidayQuestNotice.Instance is not { IsShowingAtTop: true };
    }
}
