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

    /// <summary>Returns whether today's puzzle was won.</summary>
    public static bool getDailyPlayState() => DailyPuzzle.IsWon(Today);

    /// <summary>
    /// Returns whether the clock allows the player to play today's puzzle. It doesn't on the day before the latest one on which the calendar was open,
    /// since the clock must have been set back. Larger differences are accepted, so that a clock that was ahead before doesn't lock the puzzle for longer
    /// than a day.
    /// </summary>
    private static bool IsClockPlausible()
    {
        var latestDay = LatestDayNumber;
        return DayNumber >= latestDay || DayNumber < latestDay - 1;
    }

    /// <summary>Whether today's puzzle can be played.</summary>
    public static bool CanPlayToday => !getDailyPlayState() && IsClockPlausible();

    /// <summary>The number of the latest day on which the calendar was open.</summary>
    private static int LatestDayNumber
    {
        get => CPlayerPrefs.GetInt(PrefKeys.PlayerLogin_Daily);
        set => CPlayerPrefs.SetInt(PrefKeys.PlayerLogin_Daily, value);
    }

    private static int DayNumber => Today.DayOfYear + Today.Year * 365;

    public override void SetNecessaryElement(MapSidebar mapsidebar)
    {
        base.SetNecessaryElement(mapsidebar);
        // On the page with the stones, the button first returns to the calendar.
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
        if (number < Stone.CountUnlocked(CUtils.DailyChallengeStarts))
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
        ShowStars(CUtils.DailyChallengeStarts - Math.Max(newStars, 0));
        if (newStars > 0) StartCoroutine(AnimateNewStars(newStars));
    }

    protected override void OnDestroy()
    {
        StaticUI.Instance.OrNull()?.isMapDailyShowing = false;
        AppFacade.Instance.GetKeyEventManager.OrNull()?.RemoveBackPressListener(KeyEventManager.Priority.High, OnBackPressed);
    }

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

    /// <summary>Lets the stars of a win fly from their day to the sum of all stars, which counts up when each of them arrives.</summary>
    private IEnumerator<Wait> AnimateNewStars(int stars)
    {
        var total = CUtils.DailyChallengeStarts;
        yield return Wait.Seconds(FirstStarDelay);
        for (var i = 1; i <= stars; i++)
        {
            var newSum = total - stars + i;
            FlyStar(() => ShowStars(newSum));
            yield return Wait.Seconds(StarInterval);
        }
        var stones = Stone.CountUnlocked(total);
        if (stones == Stone.CountUnlocked(total - stars)) yield break;
        yield return Wait.Seconds(StarFlightDuration + StarInterval);
        yield return Wait.Until(static () => !StaticUI.Instance.IsSceneCovered);
        DialogController.Instance?.ShowDialog(DialogType.StoneDialog,
            new DialogParams().putExtraInt(StoneClickDialog.StoneKey, stones - 1).putExtraBool(StoneClickDialog.NewKey, true));
    }
}
