using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The calendar of the daily puzzles, with a page for each month. Only today's puzzle can be played. With the stars from the puzzles, the player unlocks
/// stones, which are shown on another page.
/// </summary>
public sealed class DailySelectController : BasePanel
{
    private const float Width = 660;
    private const float TitleY = -20;
    private const float FirstStarDelay = 1, StarInterval = 0.3f, StarFlightDuration = 0.8f;

    private readonly Button exitButton = new()
    {
        Name = "Close", Picture = Theme.Blue.Square, Icon = "ui/back", Size = (92, 92),
        Anchor = TopLeft, Position = (46, 29),
    };
    private readonly StoneBar stoneBar;
    private readonly Panel page = new("Month")
    {
        Picture = "ui/card", Size = (Width + 40, 858), Anchor = Top, Pivot = (0.5f, 1), Y = -192, Touchable = true,
    };
    private readonly Ribbon pageTitle = new("", Theme.Purple) { Anchor = Top, Y = TitleY, Width = Width + 40 + Ribbon.ExtraWidth };
    private readonly Button previousMonthButton, nextMonthButton;
    private readonly MonthGrid grid;
    private readonly StonesPage stonesPage;
    private readonly Button playButton;

    /// <summary>The month that is shown: 0 is the current month, -1 the previous one.</summary>
    private int monthOffset;

    private DailySelectController()
    {
        stoneBar = new(ToggleStones) { Anchor = Top, Position = (0, -104) };
        previousMonthButton = CreateArrow("LastMonth", "ui/arrow-left", side: -1, ShowPreviousMonth);
        nextMonthButton = CreateArrow("NextMonth", "ui/arrow-right", side: 1, ShowNextMonth);
        grid = new(PlayClick) { Anchor = Top, Y = -190 };
        stonesPage = new(ClickStone) { Anchor = Top, Y = -168, Active = false };
        playButton = new(Theme.Green, "Play") { Name = "PlayDaily", Anchor = Bottom, Y = 118, Click = PlayClick };
    }

    /// <summary>The calendar on the map; null if the map isn't open.</summary>
    public static DailySelectController? Instance => SceneComponents.Find<DailySelectController>();

    /// <summary>The number of stars that the player has won in all daily puzzles.</summary>
    private static int StarSum => CUtils.DailyChallengeStarts;

    public static Node Create()
    {
        var controller = new DailySelectController();
        return new Node("Calendar") { Anchor = Fill, Children = [controller.CreateView()], Components = [controller] };
    }

    public override void SetNecessaryElement(MapSidebar mapsidebar)
    {
        base.SetNecessaryElement(mapsidebar);
        // While the page with the stones is open, this button only returns to the calendar.
        exitButton.Click = () =>
        {
            if (!OnBackPressed()) mapsidebar.HidePanel();
        };
    }

    protected override void OnStart()
    {
        StaticUI.Instance.isMapDailyShowing = true;
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.High, OnBackPressed);
        DailyClock.SaveVisit();
        UpdatePage();
        Node.AddComponent(new DayChangeNotifier(static () => DailyPuzzle.Today, UpdatePage));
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

    // ---- clicks ----

    public void ShowNextMonth() => ChangeMonth(1);
    public void ShowPreviousMonth() => ChangeMonth(-1);

    public void PlayClick()
    {
        if (!DailyPuzzle.CanPlayToday) return;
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

    /// <summary>Switches between the calendar and the page with the stones, which the player collects.</summary>
    private void ToggleStones()
    {
        stonesPage.Active = !stonesPage.Active;
        UpdatePage();
        page.KillTweens();
        page.Scale = (0.9f, 1);
        page.ScaleTo(1, 0.35f).Ease(Ease.BackOut);
    }

    private static void ShowStone(int number, bool isNew)
    {
        var parameters = new DialogParams().putExtraInt(StoneClickDialog.StoneKey, number).putExtraBool(StoneClickDialog.NewKey, isNew);
        DialogController.Instance?.ShowDialog(DialogType.StoneDialog, parameters);
    }

    // ---- the view ----

    private Node CreateView()
    {
        foreach (var part in (Node[])[pageTitle, previousMonthButton, nextMonthButton, grid, stonesPage, playButton]) page.Add(part);
        var title = new Caption("Daily puzzle", Theme.Heading, Theme.Blue) { Anchor = Top, Y = 29 };
        return new Node("Page") { Size = (Width, 1068), Y = 11, Children = [exitButton, CreateHelpButton(), title, stoneBar, page] };
    }

    private static Button CreateHelpButton() => new()
    {
        Name = "Help", Picture = Theme.Blue.Square, Icon = "ui/question", IconSize = 40, Size = (92, 92),
        Anchor = TopRight, Position = (-46, 29), Click = static () => DialogController.Instance?.Open(new StonesHelpDialog()),
    };

    /// <param name="side">-1 for the arrow on the left of the title, 1 for the arrow on the right.</param>
    private static Button CreateArrow(string name, Picture icon, int side, Action onClick) =>
        new()
        {
            Name = name, Icon = icon, IconSize = 44, Size = (90, 90),
            Anchor = Top, Position = (side * 212, TitleY + Ribbon.TextY), Click = onClick,
        };

    /// <summary>Shows the selected month, or the page with the stones if it is open.</summary>
    private void UpdatePage()
    {
        var today = DailyPuzzle.Today;
        var month = new DateTime(today.Year, today.Month, 1).AddMonths(monthOffset);
        var monthName = month.Year == today.Year ? $"{month:MMMM}" : $"{month:MMM yyyy}";
        var showsStones = stonesPage.Active;
        pageTitle.Text = showsStones ? "Stones" : monthName;
        foreach (var part in (Node[])[previousMonthButton, nextMonthButton, grid, playButton]) part.Active = !showsStones;
        grid.Show(month);
        playButton.Interactable = DailyPuzzle.CanPlayToday;
        playButton.Text = DailyPuzzle.IsTodayWon ? "Tomorrow" : "Play";
    }

    private void ShowStars(int stars)
    {
        stoneBar.Show(stars);
        stonesPage.ShowUnlocked(Stone.CountUnlocked(stars));
    }

    // ---- new stars ----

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

    private void FlyStar(Action onArrived)
    {
        var target = stoneBar.StarIcon;
        var start = (grid.PlayedDay ?? page).WorldPosition;
        var flyingStar = Node.Add(new Panel("FlyingStar") { Picture = "ui/icon-star", Size = (60, 60), IgnoresPointer = true });
        flyingStar.WorldPosition = start;
        flyingStar.Scale = Vec2.Zero;
        flyingStar.ScaleTo(1, 0.25f).Ease(Ease.BackOut);
        var middle = CUtils.GetMiddlePoint(start, target.WorldPosition, 0.8f);
        flyingStar.FollowPathInWorld([middle, target.WorldPosition], StarFlightDuration).Delay(0.2f).Ease(Ease.QuadInOut).Then(() =>
        {
            flyingStar.Destroy();
            onArrived();
            target.KillTweens();
            target.Scale = Vec2.One;
            target.PunchScale((0.25f, 0.25f), 0.4f, 3);
            Sound.Instance?.Play(Sound.Others.Getmedal, 1);
        });
    }
}
