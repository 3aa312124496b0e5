namespace Quillet.Game;

/// <summary>
/// Leads through the gardens. On arrival a butterfly flies from the level that was won to what comes next: a gift, and then the
/// next level, which offers itself. Until it has landed nothing else can be touched.
/// </summary>
public sealed class ButterflyMapNewController : Component
{
    private const float ArrivalDelay = 1.3f, TurnTime = 0.5f, TurnDelay = 0.6f, WingInterval = 5;

    private static readonly PerStage<bool> isFromEnter = new(static () => true);

    private readonly List<ButterflySubworld> subWorldObjects = [];
    private bool enabled;

    public required PageScrollView pageView { get; init; }
    public required Button prevBtn { get; init; }
    public required Button nextBtn { get; init; }
    public required Button BackBtn { get; init; }
    public required Label title { get; init; }
    /// <summary>Which garden of how many, between the buttons.</summary>
    public required Label subworldText { get; init; }
    /// <summary>Lies over the map while it moves by itself.</summary>
    public required Node mask { get; init; }

    /// <summary>Whether the player comes from outside, and not from a level.</summary>
    public static bool IsFromEnter { get => isFromEnter.Value; private set => isFromEnter.Value = value; }

    private static LevelData Level => Data.LevelData;

    private ButterflySubworld? Garden => subWorldObjects.ElementAtOrDefault(Level.ButterflyCurrentSubworld);
    private bool IsLastGarden => Level.ButterflyCurrentSubworld == subWorldObjects.Count - 1;

    public static void EnterMap()
    {
        IsFromEnter = true;
        // Who has found the way needs no guide to it.
        Data.GuideData.ButterflyEnterBtnClicked.Value = true;
        // Whoever was led away from a lost level isn't asked about it hours later, in another garden.
        if (Level.butterflyModeQuitType != LevelData.ButterflyModeQuitType.Win) Level.butterflyModeQuitType = LevelData.ButterflyModeQuitType.None;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.ButterflyMap);
    }

    /// <summary>Back to the road. Whoever was led here by a lesson is shown the next level there.</summary>
    public void QuitButterFly()
    {
        if (!enabled) return;
        if (UPlayerPrefs.GetBool("NewButterflyGuideShow", false))
        {
            UPlayerPrefs.SetBool("NewButterflyGuideShow", false);
            UPlayerPrefs.SetBool("NeedShowMapHand", true);
            ReportDataManager.ButterflyGuide_Btn_Leave();
        }
        Sound.instance?.PlayButton(Sound.Button.Default);
        (Level.ButterFlyLevelIndex, Level.butterflyModeQuitType) = (0, LevelData.ButterflyModeQuitType.None);
        Level.Mode = PlayMode.Classic;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
    }

    /// <summary>Whoever has no lives, and buys none, has something to do on the road.</summary>
    public void HighlightBackButton() => BackBtn.PunchScale((0.25f, 0.25f), 0.8f, 3).Delay(0.3f);

    public void ClickPrev() => Turn(-1);
    public void ClickNext() => Turn(1);

    protected override void OnStart()
    {
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.normal, OnBack);
        if (IsFromEnter) Level.ButterflyCurrentSubworld = Level.ButterflyCurrentNeedPlaySubworld;
        var open = Math.Clamp(Level.ButterflyUnlockSubworld + 1, 1, Math.Max(Level.ButterflyTotalSubworlds, 1));
        for (var i = 0; i < open && Data.ButterflyData.GetSubworld(i) is { } garden; i++)
        {
            var index = i;
            var page = new ButterflySubworld(i, garden, level => OnClickLevel(index, level), OnBoxClick);
            subWorldObjects.Add(page);
            pageView.AddPage(page);
        }
        Level.ButterflyCurrentSubworld = Math.Clamp(Level.ButterflyCurrentSubworld, 0, Math.Max(subWorldObjects.Count - 1, 0));
        pageView.OnPageChanged = OnPageChanged;
        pageView.Page = Level.ButterflyCurrentSubworld;
        OnPageChanged(Level.ButterflyCurrentSubworld);
        if (Level.butterflyModeQuitType == LevelData.ButterflyModeQuitType.Win) Garden?.ShowBeforeLastWin();
        EnablePageView(false);
        StartCoroutine(Arrive());
        StartCoroutine(Flutter());
    }

    protected override void OnDestroy() => AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.normal, OnBack);

    private IEnumerator<Wait> Arrive()
    {
        yield return Wait.Until(static () => !TestAdLibrary.IsShowing);
        yield return Wait.Seconds(ArrivalDelay);
        var quit = Level.butterflyModeQuitType;
        Level.butterflyModeQuitType = LevelData.ButterflyModeQuitType.None;
        if (Garden is { } garden)
        {
            // Also one that the player left on the card of the win.
            var won = quit == LevelData.ButterflyModeQuitType.Win || garden.NextGift is not null;
            yield return Wait.For(garden.PlayArrival(IsFromEnter));
            while (garden.NextGift is { } box)
            {
                yield return Wait.For(garden.FlyTo(box));
                yield return Wait.For(Open(box));
            }
            var offers = won || IsFromEnter;
            yield return Wait.For(garden.FlyToNewest(offers));
            // Nothing can be touched before the page has turned.
            if (garden.IsDone && won && !IsLastGarden) yield return Wait.Seconds(TurnDelay);
            EnablePageView(true);
            if (quit is LevelData.ButterflyModeQuitType.Lose or LevelData.ButterflyModeQuitType.GiveUp) Ask(new ButterFlyGameRetryDialog(quit));
            else if (garden.IsDone && won) GoOn();
            else if (offers && !garden.IsDone) OnClickLevel(garden.Index, garden.NewestLevel);
        }
        EnablePageView(true);
        IsFromEnter = false;
    }

    /// <summary>Wings are heard now and then while the butterfly rests, and somebody looks at it.</summary>
    private IEnumerator<Wait> Flutter()
    {
        while (true)
        {
            yield return Wait.Seconds(WingInterval);
            if (enabled && Stage.IsInForeground && DialogController.instance?.current is null) Sound.instance?.Play(Sound.Others.Butterfly_Map_Idle, 1);
        }
    }

    /// <summary>What is in it is the player's before they see it.</summary>
    private IEnumerator<Wait> Open(ButterflyGiftBox box)
    {
        var prizes = box.Claim();
        var held = Node.AddComponent(CoinFlight.For(prizes));
        yield return Wait.For(box.PlayOpenAni());
        // From here on the dialog holds them back.
        var shown = prizes.Length > 0 ? DialogController.instance?.Open(new GiftShowDialog(prizes)) : null;
        held.Destroy();
        if (shown is null) yield break;
        yield return Wait.Until(() => !shown.Exists() || !shown.IsShowing());
    }

    /// <summary>A garden is done: on to the next one, or a word about when that opens.</summary>
    private void GoOn()
    {
        if (!IsLastGarden) ClickNext();
        else Ask(new ButterflyUnlockTipDialog(Level.ButterflyUnlockSubworld < Level.ButterflyTotalSubworlds - 1 ? Level.NextSubworldAbsUnlockLevel : null));
    }

    /// <summary>Nothing on a page that is on its way out.</summary>
    private void OnClickLevel(int page, int level)
    {
        if (Garden is not { } garden || garden.Index != page || level > garden.NewestLevel) return;
        if (Data.PlayerData.LifeCount < 1)
        {
            DialogController.instance?.ShowDialog(DialogType.BuyLifeDialog);
            return;
        }
        Sound.instance?.Play(Sound.Others.Butterfly_Level_Select, 1);
        if (ButterflyMode.TrySelectLevel(garden.Index, level)) Ask(new ButterFlyGameStartDialog());
        else Toast.instance?.ShowMessage("This level can't be played.");
    }

    /// <summary>Earned boxes open in their order.</summary>
    private void OnBoxClick(ButterflyGiftBox box)
    {
        if (Garden?.NextGift is { } earned && enabled) StartCoroutine(Open(earned));
        else if (!box.IsOpen) Toast.instance?.ShowMessage(string.Format(LanguageManager.Get("Butterfly_gifts"), box.RequiredLevelCount), 1.5f, ToastPositionEnum.low, 35);
    }

    private void OnPageChanged(int page)
    {
        Level.ButterflyCurrentSubworld = page;
        title.Text = $"{LanguageManager.Get("Butterfly_Special_Level")} {page + 1}";
        subworldText.Text = $"{page + 1} / {Level.ButterflyTotalSubworlds}";
        ShowButtons();
    }

    private void EnablePageView(bool enable)
    {
        enabled = enable;
        mask.Active = !enable;
        BackBtn.Interactable = enable;
        pageView.SetEnable(enable);
        ShowButtons();
    }

    private void ShowButtons()
    {
        prevBtn.Active = enabled && pageView.Page > 0;
        nextBtn.Active = enabled && pageView.Page < subWorldObjects.Count - 1;
    }

    private void Turn(int by)
    {
        Sound.instance?.Play(by > 0 ? Sound.Others.Butterfly_Map_Slide1 : Sound.Others.Butterfly_Map_Slide2, 1);
        pageView.TurnTo(pageView.Page + by, TurnTime);
    }

    private bool OnBack()
    {
        QuitButterFly();
        return true;
    }

    private static void Ask(Dialog dialog) => DialogController.instance?.Open(dialog);
}
