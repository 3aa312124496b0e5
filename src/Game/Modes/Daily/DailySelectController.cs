namespace Quillet.Game;

/// <summary>
/// The calendar of the daily puzzles, with a page for each month. Only today's puzzle can be played. With the stars from the puzzles, the player unlocks
/// stones, which are shown on another page.
/// </summary>
public sealed partial class DailySelectController : BasePanel
{
    private const float FirstStarDelay = 1, StarInterval = 0.3f, StarFlightDuration = 0.8f;

    /// <summary>The month that is shown: 0 is the current month, -1 the previous one.</summary>
    private int monthOffset;

    /// <summary>The calendar on the map; null if the map isn't open.</summary>
    public static DailySelectController? Instance => SceneComponents.Find<DailySelectController>();

    /// <summary>The first day of the month that is shown.</summary>
    private DateTime ShownMonth => new DateTime(Today.Year, Today.Month, 1).AddMonths(monthOffset);

    private static DateTime Today => DailyPuzzle.Today;

    public static bool IsTodayWon => DailyPuzzle.IsWon(Today);

    /// <summary>Whether today's puzzle can be played.</summary>
    public static bool CanPlayToday => !IsTodayWon && IsClockPlausible();

    /// <summary>The number of stars that the player has won in all daily puzzles.</summary>
    private static int StarSum => CUtils.DailyChallengeStarts;

    /// <summary>The <see cref="DayNumber"/> of the latest day on which the player has opened the calendar.</summary>
    private static int LatestDayNumber
    {
        get => CPlayerPrefs.GetInt(PrefKeys.PlayerLogin_Daily);
        set => CPlayerPrefs.SetInt(PrefKeys.PlayerLogin_Daily, value);
    }

    /// <summary>Today's date as a number. Later days have larger numbers.</summary>
    private static int DayNumber => Today.DayOfYear + Today.Year * 365;

    public static bool getDailyPlayState() => IsTodayWon;

    public override void SetNecessaryElement(MapSidebar mapsidebar)
    {
        base.SetNecessaryElement(mapsidebar);
        // While the page with the stones is open, this button only returns to the calendar.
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
        var isUnlocked = number < Stone.CountUnlocked(StarSum);
        if (isUnlocked) ShowStone(number, isNew: false);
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
    /// Returns false if the player seems to have set the clock back by one day, to play a puzzle again. Larger differences are accepted. Otherwise, a clock
    /// that was once far ahead would lock the puzzle for a long time.
    /// </summary>
    private static bool IsClockPlausible()
    {
        var latestDay = LatestDayNumber;
        return DayNumber >= latestDay || DayNumber < latestDay - 1;
    }

    /// <summary>If the page with the stones is open, returns to the calendar. Returns false if the calendar is already shown.</summary>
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

    /// <summary>Animates the stars that the player has just won. They fly from their day to the total number of stars, which grows.</summary>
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
        ShowStone(unlockedStones - 1, isNew: true);
    }

    private static void ShowStone(int number, bool isNew)
    {
        var parameters = new DialogParams().putExtraInt(StoneClickDialog.StoneKey, number).putExtraBool(StoneClickDialog.NewKey, isNew);
        DialogController.Instance?.ShowDialog(DialogType.StoneDialog, parameters);
    }
}
