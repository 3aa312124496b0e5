using QuitType = Quillet.Game.LevelData.ButterflyModeQuitType;

namespace Quillet.Game;

/// <summary>
/// Controls the map of the Halloween event. The result of a level is saved before the map opens. The map animates the result and offers the next level.
/// </summary>
public sealed class HalloweenMapController : Component
{
    private const float ArrivalDelay = 1.2f, LightStepDuration = 1, DarkeningDurationPerLevel = 0.35f, OfferDelay = 0.8f;

    private bool isInputEnabled;

    /// <summary>The event has new levels every night. This is the date of the levels that are shown.</summary>
    private DateTime shownDay;

    public required HalloweenRoad Road { get; init; }
    public required Button BackBtn { get; init; }
    public required Label Title { get; init; }

    /// <summary>Covers the map and blocks clicks while something on the map is animated.</summary>
    public required Node Mask { get; init; }

    private static KeyEventManager Keys => AppFacade.Instance.GetKeyEventManager;
    private static BigActivitysData Activity => Data.BigActivitysdata;
    private static LocalHalloweenData Progress => Activity.localHalloweenData;

    /// <summary>The number of levels that the player has won in the current round, which has five levels.</summary>
    private static int WonLevels => Progress.playedLevel;

    public static void EnterMap() => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.HolidayMap);

    public void QuitToMap()
    {
        if (!isInputEnabled) return;
        Sound.Instance?.PlayButton(Sound.Button.Default);
        Activity.RefreshStates();
        Data.LevelData.Mode = PlayMode.Classic;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
    }

    protected override void OnStart()
    {
        Keys.AddBackPressListener(KeyEventManager.Priority.Normal, OnBack);
        Road.LevelClicked = OnClickLevel;
        Road.BoxClicked = OnClickBox;
        var quitType = ButterflyMode.CurrentOrDefault.QuitResult.Type;
        // A loss resets the number of won levels. The old number is read first, because the animation of the loss starts with it.
        var previousWonLevels = WonLevels;
        var levelDay = Activity.Day;
        ApplyLevelResult(quitType);
        // The event's next night may only begin after the level's result was saved, because the result belongs to the night in which the level was played.
        Activity.SubTodayInfo();
        if (levelDay != Activity.Day) StartNextNight();
        else ShowNight(quitType == QuitType.Win ? previousWonLevels - 1 : previousWonLevels);
        StartCoroutine(WatchForNextNight());
    }

    protected override void OnDestroy() => Keys?.RemoveBackPressListener(KeyEventManager.Priority.Normal, OnBack);

    /// <summary>After a lost level, returns the player to the first level of the round. Closing the game during a level also counts as a loss.</summary>
    private static void ApplyLevelResult(QuitType quitType)
    {
        ButterflyMode.CurrentOrDefault.QuitResult = default;
        var isLost = quitType is QuitType.Lose or QuitType.GiveUp || Activity.HolidaysResetLevel;
        if (isLost) Progress.resetPlayedLevel();
        Activity.HolidaysResetLevel = false;
        Activity.ForcedLevel = null;
    }

    /// <summary>Waits for midnight, when the event's next levels open. Shows them, and closes dialogs about the old levels.</summary>
    private IEnumerator<Wait> WatchForNextNight()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            var dialog = DialogController.Instance?.Current;
            var canSwitch = dialog is null or BuyLifeDialog or ButterFlyGameStartDialog;
            if (!isInputEnabled || Activity.HolidaysResetLevel || !canSwitch) continue;
            Activity.SubTodayInfo();
            if (shownDay == Activity.Day) continue;
            dialog?.Close();
            StartNextNight();
        }
    }

    /// <summary>
    /// Shows the levels of the event's next night. A message explains the change, because the player may be on the map when it happens. New levels open at
    /// midnight UTC, which is in the middle of the evening in America.
    /// </summary>
    private void StartNextNight()
    {
        ShowNight(0);
        if (Activity.bigActivityOpen) After(ArrivalDelay, AnnounceNight);

        static void AnnounceNight() => Toast.Instance?.ShowMessage("A new night has begun, with new levels!", seconds: 2.5f);
    }

    /// <summary>Shows the current night's levels, and then animates the player's latest progress.</summary>
    /// <param name="shownWins">The number of won levels with which the animation starts.</param>
    private void ShowNight(int shownWins)
    {
        shownDay = Activity.Day;
        SetInputEnabled(false);
        ShowRoad(shownWins);
        var hiddenCoins = Node.AddComponent(CoinFlight.Create(Activity.OpenedBoxPrizes));
        StartCoroutine(Arrive(shownWins, hiddenCoins));
    }

    /// <param name="shownWins">The number of won levels that the road shows at first.</param>
    /// <param name="hiddenCoins">Coins from a gift box. The displayed balance doesn't include them until the box has opened.</param>
    private IEnumerator<Wait> Arrive(int shownWins, CoinFlight hiddenCoins)
    {
        yield return Wait.Until(static () => !TestAdLibrary.IsShowing);
        yield return Wait.Seconds(ArrivalDelay);
        // Waits until no dialog is open. For example, the player may just have received a life for watching a video.
        yield return Wait.Until(static () => DialogController.Instance?.Current is null);
        if (!UPlayerPrefs.GetBool(PrefKeys.HalloweenMapGuide, false)) yield return Wait.For(ShowHelp());
        var wonLevels = WonLevels;
        if (Activity.OpenedBoxPrizes.Length > 0) yield return Wait.For(OpenWonBox(hiddenCoins));
        if (wonLevels != shownWins)
        {
            var duration = wonLevels > shownWins ? LightStepDuration : DarkeningDurationPerLevel * shownWins;
            yield return Wait.For(Road.AnimateLight(wonLevels, duration));
        }
        if (wonLevels >= LocalHalloweenData.LevelsPerRound && !Progress.IsLastRound) yield return Wait.For(StartNextRound());
        yield return Wait.Seconds(OfferDelay);
        SetInputEnabled(true);
        if (Activity.bigActivityOpen && Progress.isCanPlayHalloween()) OnClickLevel(WonLevels);
        else yield return Wait.For(EndNight());
    }

    private static IEnumerator<Wait> ShowHelp()
    {
        UPlayerPrefs.SetBool(PrefKeys.HalloweenMapGuide, true);
        yield return Wait.For(ShowAndWait(HalloweenHelpDialog.CreateRewardsPage()));
        ReportDataManager.Halloween_reward_tips();
        yield return Wait.For(ShowAndWait(HalloweenHelpDialog.CreateLossPage()));
        ReportDataManager.Halloween_introduction_tips();
    }

    /// <summary>Opens the gift box that the player has won with the last level, and shows its contents. The player already owns them.</summary>
    private IEnumerator<Wait> OpenWonBox(CoinFlight hiddenCoins)
    {
        var prizes = Activity.OpenedBoxPrizes;
        Activity.OpenedBoxPrizes = [];
        // If the event's next night has begun since the win, the map no longer shows this box. Then only the dialog with the contents opens.
        if (Progress.rewardBoxIndex is >= 0 and var box) yield return Wait.For(Road.OpenBox(box, LightStepDuration));
        var giftRoutine = StartCoroutine(ShowAndWait(new GiftShowDialog(prizes)));
        hiddenCoins.Destroy();
        yield return Wait.For(giftRoutine);
    }

    private IEnumerator<Wait> StartNextRound()
    {
        var dialog = new HalloweenRoundDialog("Well done!", "The witch waves from her door. Another way leads there tonight!", "Continue");
        yield return Wait.For(ShowAndWait(dialog));
        Progress.CheckLevel();
        ShowRoad(0);
    }

    /// <summary>Says goodbye when the player has won all of the current night's levels, and returns to the main map.</summary>
    private IEnumerator<Wait> EndNight()
    {
        var message = HalloweenNight.HasNextNight
            ? $"That was all for now. {HalloweenNight.NextNightMessage}"
            : "The nights are over for this year. Thank you for all the light!";
        yield return Wait.For(ShowAndWait(new HalloweenRoundDialog("Good night!", message, "To the map")));
        QuitToMap();
    }

    private void OnClickLevel(int level)
    {
        if (!isInputEnabled || level != WonLevels) return;
        if (Lives.Current.Count < 1)
        {
            DialogController.Instance?.ShowDialog(Lives.Current.BuyDialog);
            return;
        }
        Sound.Instance?.Play(Sound.Others.Butterfly_Level_Select, 1);
        if (HalloweenMode.TrySelectNextLevel()) DialogController.Instance?.Open(new ButterFlyGameStartDialog());
        else Toast.Instance?.ShowMessage("This level can't be played.");
    }

    /// <summary>Called when the player clicks on a closed gift box. A message says how many levels must be won to open it.</summary>
    private static void OnClickBox(int box)
    {
        var message = string.Format(LanguageManager.Get("Butterfly_gifts"), LocalHalloweenData.BoxLevels[box]);
        Toast.Instance?.ShowMessage(message);
    }

    private void ShowRoad(int wonLevels)
    {
        Title.Text = $"Halloween {Progress.Round + 1}";
        // If the player has just won a gift box, it is still shown closed, because its opening will be animated.
        var hasBoxToOpen = Activity.OpenedBoxPrizes.Length > 0;
        var lastOpenBox = hasBoxToOpen ? Progress.rewardBoxIndex - 1 : Progress.rewardBoxIndex;
        Road.Show(wonLevels, lastOpenBox);
    }

    private void SetInputEnabled(bool isEnabled)
    {
        isInputEnabled = isEnabled;
        Mask.Active = !isEnabled;
        BackBtn.Interactable = isEnabled;
    }

    private bool OnBack()
    {
        QuitToMap();
        return true;
    }

    /// <summary>Opens a dialog and waits until it is closed.</summary>
    private static IEnumerator<Wait> ShowAndWait(Dialog dialog)
    {
        if (DialogController.Instance is not { } dialogs) yield break;
        var shown = dialogs.Open(dialog);
        yield return Wait.Until(() => !shown.Exists() || !shown.IsShowing());
    }
}
