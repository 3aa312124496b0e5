using QuitType = Quillet.Game.LevelData.ButterflyModeQuitType;

namespace Quillet.Game;

/// <summary>
/// Leads through the turns of a night.
/// What a level has brought is written already; on arrival the map only shows it, and offers the next one.
/// </summary>
public sealed class HalloweenMapController : Component
{
    private const float ArrivalDelay = 1.2f, StepTime = 1, DarkTime = 0.35f, LookTime = 0.8f;

    private bool enabled;
    /// <summary>The night whose road is shown.</summary>
    private DateTime day;

    public required HalloweenRoad Road { get; init; }
    public required Button BackBtn { get; init; }
    public required Label Title { get; init; }
    /// <summary>Lies over the map while it moves by itself.</summary>
    public required Node Mask { get; init; }

    private static BigActivitysData Activity => Data.BigActivitysdata;
    private static LocalHalloweenData Progress => Activity.localHalloweenData;

    public static void EnterMap() => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.HolidayMap);

    public void QuitToMap()
    {
        if (!enabled) return;
        Sound.instance?.PlayButton(Sound.Button.Default);
        Activity.RefreshStates();
        Data.LevelData.Mode = PlayMode.Classic;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
    }

    protected override void OnStart()
    {
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.normal, OnBack);
        (Road.LevelClicked, Road.BoxClicked) = (OnClickLevel, OnClickBox);
        var (how, won, before) = (ButterflyMode.CurrentOrDefault.QuitResult.How, Progress.playedLevel, Activity.Day);
        ButterflyMode.CurrentOrDefault.QuitResult = default;
        var lost = how is QuitType.Lose or QuitType.GiveUp || Activity.HolidaysResetLevel;
        if (lost) Progress.resetPlayedLevel();
        Activity.HolidaysResetLevel = false;
        Activity.ForcedLevel = null;
        // The level was the old day's; from here on the new one counts.
        Activity.SubTodayInfo();
        if (before != Activity.Day) BeginNext();
        else Begin(how == QuitType.Win ? won - 1 : won);
        StartCoroutine(Watch());
    }

    /// <summary>Who looks at the map at midnight sees the next night begin, also where a level of the old one was about to.</summary>
    private IEnumerator<Wait> Watch()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            var open = DialogController.instance?.current;
            if (!enabled || Activity.HolidaysResetLevel || open is not (null or BuyLifeDialog or ButterFlyGameStartDialog)) continue;
            Activity.SubTodayInfo();
            if (day == Activity.Day) continue;
            open?.Close();
            BeginNext();
        }
    }

    /// <summary>Says why the way starts anew: in America the next night begins in the middle of an evening.</summary>
    private void BeginNext()
    {
        Begin(0);
        if (Activity.bigActivityOpen) After(ArrivalDelay, static () => Toast.instance?.ShowMessage("A new night has begun, with new levels!", 2.5f));
    }

    private void Begin(int shown)
    {
        day = Activity.Day;
        Enable(false);
        Show(shown);
        StartCoroutine(Arrive(shown, Node.AddComponent(CoinFlight.For(Activity.OpenedBoxPrizes))));
    }

    protected override void OnDestroy() => AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.normal, OnBack);

    /// <param name="held">What lies in the box that is still closed to the eye.</param>
    private IEnumerator<Wait> Arrive(int shown, CoinFlight held)
    {
        yield return Wait.Until(static () => !TestAdLibrary.IsShowing);
        yield return Wait.Seconds(ArrivalDelay);
        // Whose video ran over midnight collects its life first.
        yield return Wait.Until(static () => DialogController.instance?.current is null);
        if (!UPlayerPrefs.GetBool(PrefKeys.HalloweenMapGuide, false))
        {
            UPlayerPrefs.SetBool(PrefKeys.HalloweenMapGuide, true);
            yield return Wait.For(Ask(new HalloweenHelpDialog(last: false)));
            ReportDataManager.Halloween_reward_tips();
            yield return Wait.For(Ask(new HalloweenHelpDialog(last: true)));
            ReportDataManager.Halloween_introduction_tips();
        }
        var now = Progress.playedLevel;
        if (Activity.OpenedBoxPrizes is { Length: > 0 } prizes)
        {
            Activity.OpenedBoxPrizes = [];
            // None of the new day's, where the old one's was won after midnight.
            if (Progress.rewardBoxIndex is >= 0 and var box) yield return Wait.For(Road.OpenBox(box, StepTime));
            var gift = StartCoroutine(Ask(new GiftShowDialog(prizes)));
            held.Destroy();
            yield return Wait.For(gift);
        }
        if (now != shown) yield return Wait.For(Road.AnimateLight(now, now > shown ? StepTime : DarkTime * shown));
        if (now >= LocalHalloweenData.LevelsPerTurn && !Progress.IsLastTurn)
        {
            yield return Wait.For(Ask(new HalloweenTurnDialog("Well done!", "The witch waves from her door. Another way leads there tonight!", "Continue")));
            Progress.CheckLevel();
            Show(0);
        }
        yield return Wait.Seconds(LookTime);
        Enable(true);
        if (Activity.bigActivityOpen && Progress.isCanPlayHalloween()) OnClickLevel(Progress.playedLevel);
        else
        {
            yield return Wait.For(Ask(HalloweenEnter.HasNextNight
                ? new HalloweenTurnDialog("Good night!", $"That was all for now. {HalloweenEnter.NextNightMessage}", "To the map")
                : new HalloweenTurnDialog("Good night!", "The nights are over for this year. Thank you for all the light!", "To the map")));
            QuitToMap();
        }
    }

    private void OnClickLevel(int level)
    {
        if (!enabled || level != Progress.playedLevel) return;
        if (Lives.Current.Count < 1)
        {
            DialogController.instance?.ShowDialog(Lives.Current.BuyDialog);
            return;
        }
        Sound.instance?.Play(Sound.Others.Butterfly_Level_Select, 1);
        if (HolidayMode.TrySelectNextLevel()) DialogController.instance?.Open(new ButterFlyGameStartDialog());
        else Toast.instance?.ShowMessage("This level can't be played.");
    }

    private static void OnClickBox(int box) =>
        Toast.instance?.ShowMessage(string.Format(LanguageManager.Get("Butterfly_gifts"), LocalHalloweenData.BoxLevels[box]), 1.5f, ToastPositionEnum.low, 35);

    private void Show(int won)
    {
        Title.Text = $"Halloween {Progress.turn + 1}";
        Road.Show(won, Progress.rewardBoxIndex - (Activity.OpenedBoxPrizes.Length > 0 ? 1 : 0));
    }

    private void Enable(bool enable) => (enabled, Mask.Active, BackBtn.Interactable) = (enable, !enable, enable);

    private bool OnBack()
    {
        QuitToMap();
        return true;
    }

    private static IEnumerator<Wait> Ask(Dialog dialog)
    {
        if (DialogController.instance is not { } dialogs) yield break;
        var shown = dialogs.Open(dialog);
        yield return Wait.Until(() => !shown.Exists() || !shown.IsShowing());
    }
}
