namespace Quillet.Game;

/// <summary>
/// The small party after a level: stars, coins for bonus words, points, and the bar of the sub-world with a gift at its end.
/// Then it leads on to the next level, the map or the tournament. By the time it shows, the player has moved on and owns what
/// the win brings, so nobody has to wait for its end: the way on is open as soon as the card stands.
/// </summary>
public partial class NewWinDialog : Component
{
    private static readonly PerStage<bool> _isSubWorldLastLevel = new();
    private static readonly PerStage<bool> _isLastLevel = new();

    private const float SceneChangedDelay = 0.6f;
    private const float PointsTime = 0.5f, ProgressTime = 0.2f;
    internal const int ForcedAdLevel = 10;
    private const int FirstWeek = 7;

    // What the completed level was. By now the player has moved on.
    public static bool isSubWorldLastLevel { get => _isSubWorldLastLevel.Value; set => _isSubWorldLastLevel.Value = value; }
    public static bool isLastLevel { get => _isLastLevel.Value; set => _isLastLevel.Value = value; }

    private readonly PiggyBankSettlement settlement = new();
    private readonly List<Tween> steps = [];
    private Coroutine? party;
    private int total, gained;
    private bool leaving;

    /// <summary>Whether the player waits for nothing more.</summary>
    protected bool IsSkipping { get; private set; }

    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    /// <summary>How many levels the completed level's sub-world has.</summary>
    private static int LevelCount => Math.Max(Data.WordData.GameNormalSubWorld?.GetLevelCount() ?? 0, 1);

    public void Init()
    {
        IsSkipping = leaving = false;
        gained = LevelPoints;
        total = Data.ScoreData.All_PlayerScore;
        ContentCanvasGroup.Alpha = m_rubyCanvasGroup.Alpha = 0;
        settlement.Begin(ShouldFillJar, gained, Begin);
        if (isLastLevel) Data.ScoreData.ClearScore();
        if (Const.AutoPlay) NextClick();
    }

    public void NextClick() => Leave(toMap: false);
    /// <summary>Also by the back key.</summary>
    public void MapClick() => Leave(toMap: true);

    /// <summary>Once, however often it is pressed.</summary>
    private void Leave(bool toMap)
    {
        if (leaving) return;
        leaving = true;
        settlement.ClearCallback();
        party?.Stop();
        HolidayQuestNotice.instance?.Stop();
        ContentCanvasGroup.Interactable = false;
        EventDispatcher.TriggerEvent(GlobalEvents.OnHideScoreSlide);
        var newest = Data.LevelData.CurrentAbsUnlockLevel;
        Ads.SetGameLevel(newest);

        if (isSubWorldLastLevel && isLastLevel) Collect();
        else if (isSubWorldLastLevel) GoToMap();
        else if (OpensGardens) GoToButterflies();
        else if (toMap || ShouldReturnToMap)
        {
            AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
            GoToMap();
        }
        else GoOn(newest);

        EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
    }

    public void VideoButtonClick()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.OnHideScoreSlide);
        Ads.SetGameLevel(Data.LevelData.CurrentAbsUnlockLevel);
        Sound.instance?.PlayButton(Sound.Button.Default);
        Ads.ShowSubworldRewardVideo();
        VideoButton.Active = false;
    }

    public void Close()
    {
        var level = Data.LevelData.CurrentAbsUnlockLevel - 1;
        if (Data.PropStatisticsData.IsRewardInGame()) ReportDataManager.shop_reword_all(level);
        if (Data.PropStatisticsData.IsConsumeInGame()) ReportDataManager.shop_spend_all(level);
        DoClose();
    }

    public void DoClose()
    {
        Ani.Play(ExitParameter);
        Ani.Enabled = false;
        ContentCanvasGroup.Alpha = 0;
        Node.Active = StaticUI.Instance.isWinDialogShowing = false;
    }

    /// <summary>The points of the level. They are in the sum already.</summary>
    protected virtual int LevelPoints => isLastLevel ? Data.ScoreData.PlayerScore : 0;
    protected virtual bool ShouldFillJar => isLastLevel;
    /// <summary>What players call the completed level.</summary>
    protected virtual int CompletedLevel => Data.LevelData.CurrentAbsLevel - 1;
    /// <summary>How many levels there are. None follows the last one.</summary>
    protected virtual int TotalLevelCount => Data.LevelData.ClassicTotalLevelCount;
    /// <summary>What the bar counts: before the win, with it, and when it is full.</summary>
    protected virtual (int Before, int Now, int Full) Progress => (LevelsDone - 1, LevelsDone, LevelCount);
    /// <summary>Whether "Next" leads to the map too.</summary>
    protected virtual bool ShouldReturnToMap => false;
    private static bool OpensGardens => isLastLevel && Data.LevelData.CurrentAbsUnlockLevel == Data.ButterflyData.FirstUnlockLevel + 1;
    /// <summary>Whether "Next" leads straight into the level after this one.</summary>
    private bool GoesOn => CompletedLevel < TotalLevelCount && !isSubWorldLastLevel && !OpensGardens && !ShouldReturnToMap;

    /// <summary>What a mode has to celebrate besides. It comes first.</summary>
    protected virtual IEnumerator<Wait> CelebrateMore() { yield break; }
    /// <summary>Nothing moves any more.</summary>
    protected virtual void OnCelebrated() { }

    /// <summary>A tap anywhere brings whatever still moves to its end.</summary>
    protected override void OnUpdate()
    {
        if (Stage.Input.WasPointerPressed && Stage.Input.IsPointerOver(Node)) Hurry();
    }

    protected override void OnEnable() => AppFacade.Instance.GetKeyEventManager?.AddBackPressListener(KeyEventManager.Priority.high, OnBackPressed);

    protected override void OnDisable()
    {
        PayAll();
        AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.high, OnBackPressed);
    }

    private bool OnBackPressed()
    {
        if (StaticUI.Instance.IsSettingShowing()) return false;
        if (ContentCanvasGroup.Interactable) MapClick();
        return true;
    }

    // ---- the party ----

    private void Begin()
    {
        CollectWinData();
        ShowVideo();
        ShowInitialState();
        Ani.Enabled = true;
        ContentCanvasGroup.Alpha = 1;
        // The level's own one leaves first.
        Play(m_rubyCanvasGroup.FadeTo(1, 0.2f).Delay(0.3f));
        party = StartCoroutine(Celebrate());
        if (Data.LevelData.CurrentAbsUnlockLevel > 1) Data.GuideData.FirstLevel.Value = true;
        Sound.instance?.Play(Sound.Others.PanelShow, 1);
    }

    private IEnumerator<Wait> Celebrate()
    {
        yield return Clip(StartParameter);
        if (isLastLevel)
        {
            yield return Wait.For(CelebrateMore());
            if (wordCoins > 0) yield return Wait.For(SendWordCoins());
            Ani.Play(ScoreParameter);
            if (friends.StartOverAnimation() is { } passing) Play(passing);
            yield return PlayAndWait(ScoreText.TweenValue(total - gained, total, PointsTime, value => ScoreText.SetNumber((int)MathF.Round(value), "N0")));
            yield return Wait.For(FillProgress());
        }
        HolidayQuestNotice.instance?.ShowTaskItem(null);
        yield return Clip(FinishParameter);
        // Whoever is just clicking on "Next" has hurried the party to its end, and goes on.
        yield return Wait.Until(static () => !Stage.Input.IsPointerHeld);
        OnCelebrated();
    }

    private IEnumerator<Wait> FillProgress()
    {
        var (_, done, count) = Progress;
        Sound.instance?.Play(Sound.Others.ProgressIncrease, 1);
        yield return PlayAndWait(ProgressImage.TweenValue(ProgressImage.Value, done / (float)count, ProgressTime, value => ProgressImage.Value = value));
        LvProgressText.Text = $"{done} / {count}";
        if (!isSubWorldLastLevel) yield break;
        (LvProgressText.Active, CollectText.Active) = (false, true);
        yield return Clip(GiftParameter);
    }

    /// <summary>Levels of the sub-world that are won now. After its last one the count has begun anew.</summary>
    private static int LevelsDone => Data.LevelData.UnlockedLevel is > 0 and var level ? level : LevelCount;

    // ---- the ways on ----

    private void GoToMap()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(PlayMode.Current.ExitScene);
        Close();
    }

    /// <summary>With this win the first garden opens.</summary>
    internal static void GoToButterflies()
    {
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        Data.ProcessData.PlayerSceneToMapButterflyGuide = true;
        Data.PlayerData.IsButterflyStart = true;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        ReportDataManager.ButterflyGuide_Teach_ToMap();
    }

    private void GoOn(int newest)
    {
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        if (newest == ForcedAdLevel) Ads.ShowInterstitialIgnoreCondition("complete");
        else Ads.ShowInterstitial("complete");

        if (PlayMode.Current.NextScene is var scene && scene != Stage.Scenes.Active) AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(scene);
        else
        {
            var controller = PlaySceneStateController.winMoveController;
            controller.ReStart();
            controller.After(SceneChangedDelay, static () => EventDispatcher.TriggerEvent(GlobalEvents.SceneChanged));
        }
        Sound.instance?.Play(Sound.Others.EnterGame, 1);
        Data.ProcessData.Show13UserGuid = false;
        Close();
    }

    // ---- steps that a tap can cut short ----

    private void Hurry()
    {
        IsSkipping = true;
        // Finishing one may begin the next.
        for (var i = 0; i < steps.Count; i++) steps[i].Kill(finish: true);
        steps.Clear();
    }

    private Wait Clip(string name) => PlayAndWait(Ani.Play(name)!);

    protected Wait Pause(float seconds) => PlayAndWait(new Sequence(this).AppendInterval(seconds));

    protected Wait PlayAndWait(Tween step)
    {
        Play(step);
        return Wait.For(step);
    }

    protected void Play(Tween step)
    {
        steps.RemoveAll(static old => old.IsDone);
        steps.Add(step);
        if (IsSkipping) step.Kill(finish: true);
    }

    // ---- what is known of the win ----

    internal static void CollectWinData()
    {
        ReportDataManager.WordLevelWin($"{Data.LevelData.CurrentAbsLevel}");
        ReportDataManager.Level1pass_popup();
        if (Stage.Clock.Now < Data.PlayerData.InstallAppTime.AddDays(FirstWeek)) PlayerInfoUtils.Set1stWeekPassLevel(PlayerInfoUtils.GetDayOfPlay());
        PlayerInfoUtils.SetPassLevelDay();
        if (Data.ProcessData.ActivityData is { } activities) Data.CurrentActivityData.ChangeActivityData(activities);
    }

    /// <summary>At the end of a sub-world a video may bring more coins.</summary>
    private void ShowVideo()
    {
        if (Data.BusinessData.ConfigData.ADsConfig?.SubworldRewardVideoConfig is { } video) VideoCoinsText.Text = $"+{AdManager.RewardCoins(video.RewardCoin)}";
        var wanted = isLastLevel && isSubWorldLastLevel;
        VideoButton.Active = wanted && Ads.SubWorldVideoIsAvailable();
        if (wanted && !VideoButton.Active) Ads.LoadRewardVideo();
    }
}
