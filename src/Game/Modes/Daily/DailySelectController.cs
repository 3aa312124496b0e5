namespace Quillet.Game;

/// <summary>
/// The calendar: a page for each month with the stars of its days. Only today's puzzle can be played. The stars of all days unlock
/// stones, which lie on the page behind.
/// </summary>
public sealed partial class DailySelectController : BasePanel
{
    private const float FirstStar = 1, NextStar = 0.3f, StarFlight = 0.8f;

    /// <summary>Months between the shown page and today's.</summary>
    private int monthNum;

    /// <summary>That of the open map.</summary>
    public static DailySelectController? instance => SceneComponents.Find<DailySelectController>();

    /// <summary>The first day of the shown month.</summary>
    private DateTime Shown => new DateTime(Today.Year, Today.Month, 1).AddMonths(monthNum);
    private static DateTime Today => DailyPuzzle.Today;

    /// <summary>Whether today's puzzle was won.</summary>
    public static bool getDailyPlayState() => DailyPuzzle.IsWon(Today);

    /// <summary>A clock that was set back has to catch up first, for a day at most.</summary>
    public static bool GetCanPlay() => Latest is var latest && (Ordinal >= latest || Ordinal < latest - 1);

    /// <summary>Whether today's puzzle can be played.</summary>
    public static bool CanPlayToday => !getDailyPlayState() && GetCanPlay();

    /// <summary>The latest day on which the calendar was open.</summary>
    private static int Latest { get => CPlayerPrefs.GetInt(PrefKeys.PlayerLogin_Daily); set => CPlayerPrefs.SetInt(PrefKeys.PlayerLogin_Daily, value); }

    private static int Ordinal => Today.DayOfYear + Today.Year * 365;

    public override void SetNecessaryElement(MapSidebar mapsidebar)
    {
        base.SetNecessaryElement(mapsidebar);
        // From the stones the way leads back to the calendar.
        exitButton.Click = () =>
        {
            if (!OnBackPressed()) mapsidebar.HidePanel();
        };
    }

    public void NestMonth() => Turn(1);
    public void LastMonth() => Turn(-1);

    public void PlayClick()
    {
        if (!CanPlayToday) return;
        CUtils.PlayerFirstPlayDaily();
        Play();
        ReportDataManager.PlayerPlayDaily();
    }

    public static void Play() => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Daily);

    public void ClickStone(int num)
    {
        if (num < Stone.CountUnlocked(CUtils.DailyChallengeStarts))
            DialogController.instance?.ShowDialog(DialogType.StoneDialog, new DialogParams().putExtraInt(StoneClickDialog.StoneKey, num));
        else Toast.instance?.ShowMessage($"{Stone.GetRequiredStars(num + 1)} stars unlock this stone");
    }

    protected override void OnStart()
    {
        StaticUI.Instance.isMapDailyShowing = true;
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.high, OnBackPressed);
        if (GetCanPlay()) Latest = Ordinal;
        GetShowMonth();
        Node.AddComponent(new DayChangeNotifier(static () => Today, GetShowMonth));
        var won = Data.ProcessData.dailyGetStar;
        Data.ProcessData.dailyGetStar = -1;
        ShowStars(CUtils.DailyChallengeStarts - Math.Max(won, 0));
        if (won > 0) StartCoroutine(DoGetStarEffect(won));
    }

    protected override void OnDestroy()
    {
        StaticUI.Instance.OrNull()?.isMapDailyShowing = false;
        AppFacade.Instance.GetKeyEventManager.OrNull()?.RemoveBackPressListener(KeyEventManager.Priority.high, OnBackPressed);
    }

    private bool OnBackPressed()
    {
        if (!StoneGameObject.Active) return false;
        TurnOver();
        return true;
    }

    private void Turn(int by)
    {
        monthNum += by;
        GetShowMonth();
    }

    /// <summary>The stars of a win fly from their day to the sum, which counts up from what it was before.</summary>
    private IEnumerator<Wait> DoGetStarEffect(int stars)
    {
        var total = CUtils.DailyChallengeStarts;
        yield return Wait.Seconds(FirstStar);
        for (var i = 1; i <= stars; i++)
        {
            var shown = total - stars + i;
            FlyStar(() => ShowStars(shown));
            yield return Wait.Seconds(NextStar);
        }
        var stones = Stone.CountUnlocked(total);
        if (stones == Stone.CountUnlocked(total - stars)) yield break;
        yield return Wait.Seconds(StarFlight + NextStar);
        yield return Wait.Until(static () => !StaticUI.Instance.IsSceneCovered);
        DialogController.instance?.ShowDialog(DialogType.StoneDialog,
            new DialogParams().putExtraInt(StoneClickDialog.StoneKey, stones - 1).putExtraBool(StoneClickDialog.NewKey, true));
    }
}
