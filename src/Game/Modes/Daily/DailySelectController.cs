namespace Quillet.Game;

/// <summary>
/// The calendar of the daily puzzles: a page for each month with the stars of its days. Only today's puzzle can be played. The sum of all stars unlocks
/// stones, which are shown on a page of their own.
/// </summary>
public sealed partial class DailySelectController : BasePanel
{
    private const float FirstStarDelay = 1, StarInterval = 0.3f, StarFlightDuration = 0.8f;

    /// <summary>The shown month, counted from the present one: -1 is the previous month.</summary>
    private int monthOffset;

    /// <summary>The calendar on the open map; null if there is none.</summary>
    public static DailySelectController? Instance => SceneComponents.Find<DailySelectController>();

    /// <summary>The first day of the shown month.</summary>
    private DateTime ShownMonth => new DateTime(Today.Year, Today.Month, 1).AddMonths(monthOffset);

    private static DateTime Today => DailyPuzzle.Today;

    public static bool IsTodayWon => DailyPuzzle.IsWon(Today);

    /// <summary>Whether today's puzzle can be played.</summary>
    public static bool CanPlayToday => !IsTodayWon && IsClockPlausible();

    /// <summary>The sum of the stars of all daily puzzles.</summary>
    private static int StarSum => CUtils.DailyChallengeStarts;

    /// <summary>The number of the latest day on which the calendar was open.</summary>
    private static int LatestDayNumber
    {
        get => CPlayerPrefs.GetInt(PrefKeys.PlayerLogin_Daily);
        set => CPlayerPrefs.SetInt(PrefKeys.PlayerLogin_Daily, value);
    }

    /// <summary>A number that is larger for later days.</summary>
    private static int DayNumber => Today.DayOfYear + Today.Year * 365;

    public static bool getDailyPlayState() => IsTodayWon;

    public override void SetNecessaryElement(MapSidebar mapsidebar)
    {
        base.SetNecessaryElement(mapsidebar);
        // On the page with the stones, the button only returns to the calendar.
        exitButton.Click = () =>
        {
            if (!OnBackPressed()) mapsidebar.HidePanel();
        };
    }

    public void NestMonth() => ChangeMonth(1);
    public void LastMonth() => ChangeMonth(-1);

    public void PlayClick()
    {
        if (!CanPlayToday) return;
        CUtils.PlayerFirstPlayDaily();
        Play();
        ReportDataManager.PlayerPlayDaily();
    }

    public static void Play() => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Daily);

    public void ClickStone(int number)
    {
        if (number < Stone.CountUnlocked(StarSum))
            DialogController.Instance?.ShowDialog(DialogType.StoneDialog, new DialogParams().putExtraInt(StoneClickDialog.StoneKey, number));
        else Toast.Instance?.ShowMessage($"{Stone.GetRequiredStars(number + 1)} stars unlock this stone");
    }

    protected override void OnStart()
    {
        StaticUI.Instance.isMapDailyShowing = true;
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.High, OnBackPressed);
        if (IsClockPlausible()) LatestDayNumber = DayNumber;
        UpdatePage();
        Node.AddComponent(new DayChangeNotifier(static () => Today, UpdatePage));
        var newStars = Data.ProcessData.dailyGetStar;
        Data.ProcessData.dailyGetStar = -1;
        ShowStars(StarSum - Math.Max(newStars, 0));
        if (newStars > 0) StartCoroutine(AnimateNewStars(newStars));
    }

    protected override void OnDestroy()
    {
        StaticUI.Instance.OrNull()?.isMapDailyShowing = false;
        AppFacade.Instance.GetKeyEventManager.OrNull()?.RemoveBackPressListener(KeyEventManager.Priority.High, OnBackPressed);
    }

    /// <summary>
    /// Returns false if the player seems to have set the clock back by a day, to play a puzzle again: today is the day before the latest one on which
    /// the calendar was open. Larger differences are accepted. Otherwise, a clock that was far ahead once would lock the puzzle for a long time.
    /// </summary>
    private static bool IsClockPlausible()
    {
        var latestDay = LatestDayNumber;
        return DayNumber >= latestDay || DayNumber < latestDay - 1;
    }

    /// <summary>Returns from the page with the stones to the calendar. Returns false if the calendar is shown already.</summary>
    private bool OnBackPressed()
    {
        if (!stonesPage.Active) return false;
        ToggleStones();
        return true;
    }

    private void ChangeMonth(int offset)
    {
        monthOffset += offset;
        UpdatePage();
    }

    /// <summary>Lets the stars of a win fly from their day to the sum of all stars. When a star arrives, the sum is increased.</summary>
    private IEnumerator<Wait> AnimateNewStars(int stars)
    {
        var newSum = StarSum;
        var previousSum = newSum - stars;
        yield return Wait.Seconds(FirstStarDelay);
        for (var i = 1; i <= stars; i++)
        {
            var shownSum = previousSum + i;
            FlyStar(() => ShowStars(shownSum));
            yield return Wait.Seconds(StarInterval);
        }
        var unlockedStones = Stone.CountUnlocked(newSum);
        if (unlockedStones == Stone.CountUnlocked(previousSum)) yield break;
        yield return Wait.Seconds(StarFlightDuration + StarInterval);
        yield return Wait.Until(static () => !StaticUI.Instance.IsSceneCovered);
        DialogController.Instance?.ShowDialog(DialogType.StoneDialog,
            new DialogParams().putExtraInt(StoneClickDialog.StoneKey, unlockedStones - 1).putExtraBool(StoneClickDialog.NewKey, true));
    }
}
