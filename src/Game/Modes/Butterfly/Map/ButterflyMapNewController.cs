using QuitType = Quillet.Game.LevelData.ButterflyModeQuitType;

namespace Quillet.Game;

/// <summary>
/// Controls the map of the gardens. After a win, a butterfly flies from the won level to the earned gifts and to the next level. Until it has landed, nothing
/// can be clicked.
/// </summary>
public sealed class ButterflyMapNewController : Component
{
    private const float ArrivalDelay = 1.3f, PageTurnDuration = 0.5f, PageTurnDelay = 0.6f, WingSoundInterval = 5;

    /// <summary>Whether the player has come from the main map. If not, the player has come from a level.</summary>
    private static readonly PerStage<bool> IsFromMainMap = new(static () => true);

    private readonly List<ButterflySubworld> gardens = [];
    private bool isInputEnabled;

    public required PageScrollView pageView { get; init; }
    public required Button prevBtn { get; init; }
    public required Button nextBtn { get; init; }
    public required Button BackBtn { get; init; }
    public required Label Title { get; init; }

    /// <summary>Shows the number of the garden, and how many gardens there are.</summary>
    public required Label subworldText { get; init; }

    /// <summary>Covers the map and blocks clicks while something on the map is animated.</summary>
    public required Node Mask { get; init; }

    private static LevelData Level => Data.LevelData;
    private static KeyEventManager Keys => AppFacade.Instance.GetKeyEventManager;

    private ButterflySubworld? Garden => gardens.ElementAtOrDefault(Level.ButterflyCurrentSubworld);
    private bool IsLastGarden => Level.ButterflyCurrentSubworld == gardens.Count - 1;

    // ---- entering and leaving ----

    public static void EnterMap()
    {
        IsFromMainMap.Value = true;
        // The player has found the button that opens the gardens, so the tutorial no longer needs to point at it.
        Data.GuideData.ButterflyEnterBtnClicked.Value = true;
        // Forgets a loss from an earlier visit. Otherwise the dialog that offers to retry the level would open now.
        if (Level.butterflyModeQuitType != QuitType.Win) Level.butterflyModeQuitType = QuitType.None;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.ButterflyMap);
    }

    protected override void OnStart()
    {
        Keys.AddBackPressListener(KeyEventManager.Priority.Normal, OnBack);
        if (IsFromMainMap.Value) Level.ButterflyCurrentSubworld = Level.ButterflyCurrentNeedPlaySubworld;
        AddGardens();
        Level.ButterflyCurrentSubworld = Math.Clamp(Level.ButterflyCurrentSubworld, 0, Math.Max(gardens.Count - 1, 0));
        pageView.OnPageChanged = OnPageChanged;
        pageView.Page = Level.ButterflyCurrentSubworld;
        OnPageChanged(Level.ButterflyCurrentSubworld);
        if (Level.butterflyModeQuitType == QuitType.Win) Garden?.ShowBeforeLastWin();
        SetInputEnabled(false);
        StartCoroutine(AnimateArrival());
        StartCoroutine(PlayWingSounds());
    }

    protected override void OnDestroy() => Keys?.RemoveBackPressListener(KeyEventManager.Priority.Normal, OnBack);

    /// <summary>Adds a page for each unlocked garden.</summary>
    private void AddGardens()
    {
        var unlockedGardens = Math.Clamp(Level.ButterflyUnlockSubworld + 1, 1, Math.Max(Level.ButterflyTotalSubworlds, 1));
        for (var i = 0; i < unlockedGardens; i++)
        {
            if (Data.ButterflyData.GetSubworld(i) is not { } garden) return;
            var index = i;
            var page = new ButterflySubworld(index, garden, level => OnClickLevel(index, level), OnBoxClick);
            gardens.Add(page);
            pageView.AddPage(page);
        }
    }

    /// <summary>Returns to the main map. If a tutorial led the player to the gardens, the main map then points at the next level.</summary>
    public void QuitButterFly()
    {
        if (!isInputEnabled) return;
        if (UPlayerPrefs.GetBool(ButterflyEnter.TutorialShownKey, false))
        {
            UPlayerPrefs.SetBool(ButterflyEnter.TutorialShownKey, false);
            UPlayerPrefs.SetBool(PrefKeys.NeedShowMapHand, true);
            ReportDataManager.ButterflyGuide_Btn_Leave();
        }
        Sound.Instance?.PlayButton(Sound.Button.Default);
        Level.ButterFlyLevelIndex = 0;
        Level.butterflyModeQuitType = QuitType.None;
        Level.Mode = PlayMode.Classic;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
    }

    private bool OnBack()
    {
        QuitButterFly();
        return true;
    }

    /// <summary>
    /// Draws attention to the back button when the player has no lives left. The main map can be played without lives.
    /// </summary>
    public void HighlightBackButton() => BackBtn.PunchScale((0.25f, 0.25f), 0.8f, 3).Delay(0.3f);

    /// <summary>Plays the sound of wings from time to time while the map is visible and no dialog covers it.</summary>
    private IEnumerator<Wait> PlayWingSounds()
    {
        while (true)
        {
            yield return Wait.Seconds(WingSoundInterval);
            var isMapVisible = isInputEnabled && Stage.IsInForeground && DialogController.Instance?.Current is null;
            if (isMapVisible) Sound.Instance?.Play(Sound.Others.Butterfly_Map_Idle, 1);
        }
    }

    // ---- the player's progress ----

    private IEnumerator<Wait> AnimateArrival()
    {
        yield return Wait.Until(static () => !TestAdLibrary.IsShowing);
        yield return Wait.Seconds(ArrivalDelay);
        var quitType = Level.butterflyModeQuitType;
        Level.butterflyModeQuitType = QuitType.None;
        if (Garden is { } garden) yield return Wait.For(AnimateGarden(garden, quitType));
        SetInputEnabled(true);
        IsFromMainMap.Value = false;
    }

    /// <summary>Lets the butterfly fly to the earned gifts and to the next level. Then offers the next level or garden.</summary>
    private IEnumerator<Wait> AnimateGarden(ButterflySubworld garden, QuitType quitType)
    {
        // An earned gift that is still closed also means that the player has won. The game may have been closed during the win dialog.
        var hasWon = quitType == QuitType.Win || garden.NextGift is not null;
        yield return Wait.For(garden.PlayArrival(IsFromMainMap.Value));
        while (garden.NextGift is { } box)
        {
            yield return Wait.For(garden.FlyTo(box));
            yield return Wait.For(OpenBox(box));
        }
        var offersLevel = hasWon || IsFromMainMap.Value;
        yield return Wait.For(garden.FlyToNewestLevel(offersLevel));
        // Clicks stay blocked until the map turns to the next garden.
        if (garden.IsDone && hasWon && !IsLastGarden) yield return Wait.Seconds(PageTurnDelay);
        SetInputEnabled(true);
        if (quitType is QuitType.Lose or QuitType.GiveUp) ShowDialog(new ButterFlyGameRetryDialog(quitType));
        else if (garden.IsDone && hasWon) ShowNextGarden();
        else if (offersLevel && !garden.IsDone) OnClickLevel(garden.GardenIndex, garden.NewestLevel);
    }

    /// <summary>Opens a gift box, gives the player its contents and shows them.</summary>
    private IEnumerator<Wait> OpenBox(ButterflyGiftBox box)
    {
        var prizes = box.Claim();
        // The player already owns the new coins. The displayed balance only includes them when they have flown there from the dialog.
        var hiddenCoins = Node.AddComponent(CoinFlight.Create(prizes));
        yield return Wait.For(box.PlayOpenAni());
        var dialog = prizes.Length > 0 ? DialogController.Instance?.Open(new GiftShowDialog(prizes)) : null;
        hiddenCoins.Destroy();
        if (dialog is null) yield break;
        yield return Wait.Until(() => !dialog.Exists() || !dialog.IsShowing());
    }

    /// <summary>Shows the next garden. If there is none yet, tells the player how to unlock it.</summary>
    private void ShowNextGarden()
    {
        if (!IsLastGarden)
        {
            ClickNext();
            return;
        }
        var hasMoreGardens = Level.ButterflyUnlockSubworld < Level.ButterflyTotalSubworlds - 1;
        ShowDialog(new ButterflyUnlockTipDialog(hasMoreGardens ? Level.NextSubworldAbsUnlockLevel : null));
    }

    private void SetInputEnabled(bool isEnabled)
    {
        isInputEnabled = isEnabled;
        Mask.Active = !isEnabled;
        BackBtn.Interactable = isEnabled;
        pageView.SetEnable(isEnabled);
        UpdatePageButtons();
    }

    // ---- clicks ----

    /// <summary>Offers the player to start a level. Clicks on a page that is just disappearing are ignored.</summary>
    private void OnClickLevel(int page, int level)
    {
        if (Garden is not { } garden || garden.GardenIndex != page || level > garden.NewestLevel) return;
        if (Data.PlayerData.LifeCount < 1)
        {
            DialogController.Instance?.ShowDialog(DialogType.BuyLifeDialog);
            return;
        }
        Sound.Instance?.Play(Sound.Others.Butterfly_Level_Select, 1);
        if (ButterflyMode.TrySelectLevel(garden.GardenIndex, level)) ShowDialog(new ButterFlyGameStartDialog());
        else Toast.Instance?.ShowMessage("This level can't be played.");
    }

    /// <summary>Opens the first earned gift box, even if another box was clicked. If none is earned, a message says when the clicked box opens.</summary>
    private void OnBoxClick(ButterflyGiftBox box)
    {
        if (Garden?.NextGift is { } earnedBox && isInputEnabled) StartCoroutine(OpenBox(earnedBox));
        else if (!box.IsOpen)
        {
            var message = string.Format(LanguageManager.Get("Butterfly_gifts"), box.RequiredLevelCount);
            Toast.Instance?.ShowMessage(message);
        }
    }

    private static void ShowDialog(Dialog dialog) => DialogController.Instance?.Open(dialog);

    // ---- pages ----

    public void ClickPrev() => TurnPage(-1);
    public void ClickNext() => TurnPage(1);

    private void TurnPage(int offset)
    {
        Sound.Instance?.Play(offset > 0 ? Sound.Others.Butterfly_Map_Slide1 : Sound.Others.Butterfly_Map_Slide2, 1);
        pageView.TurnTo(pageView.Page + offset, PageTurnDuration);
    }

    private void OnPageChanged(int page)
    {
        Level.ButterflyCurrentSubworld = page;
        Title.Text = $"{LanguageManager.Get("Butterfly_Special_Level")} {page + 1}";
        subworldText.Text = $"{page + 1} / {Level.ButterflyTotalSubworlds}";
        UpdatePageButtons();
    }

    private void UpdatePageButtons()
    {
        prevBtn.Active = isInputEnabled && pageView.Page > 0;
        nextBtn.Active = isInputEnabled && pageView.Page < gardens.Count - 1;
    }
}
