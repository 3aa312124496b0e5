namespace Quillet.Game;

/// <summary>
/// The win dialog. It shows what the player has won, and leads to the next level, the map or the tournament. The next level and all rewards are
/// stored before the dialog opens, so its buttons work at once, without waiting for the animations.
/// </summary>
public partial class NewWinDialog : Component
{
    private static readonly PerStage<bool> IsSubWorldLastLevelPerStage = new();
    private static readonly PerStage<bool> IsLastLevelPerStage = new();

    /// <summary>Seconds from the start of the next level until <see cref="GlobalEvents.SceneChanged"/> is raised.</summary>
    private const float SceneChangedEventDelay = 0.6f;

    private const float PointsDuration = 0.5f, ProgressDuration = 0.2f;

    /// <summary>When the player unlocks this level, an ad is shown even if the usual rules forbid it.</summary>
    internal const int ForcedAdLevel = 10;

    private const int DaysOfFirstWeek = 7;

    // Facts about the completed level. They are stored here, because the player's position changes before the dialog opens.
    public static bool isSubWorldLastLevel { get => IsSubWorldLastLevelPerStage.Value; set => IsSubWorldLastLevelPerStage.Value = value; }
    public static bool isLastLevel { get => IsLastLevelPerStage.Value; set => IsLastLevelPerStage.Value = value; }

    private readonly PiggyBankSettlement settlement = new();

    /// <summary>The animations that a click finishes at once.</summary>
    private readonly List<Tween> skippableTweens = [];

    private Coroutine? celebration;

    /// <summary>The player's total points, and the points from the completed level.</summary>
    private int totalPoints, gainedPoints;

    private bool isLeaving;

    /// <summary>Whether the player has clicked to skip the animations.</summary>
    protected bool IsSkipping { get; private set; }

    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    /// <summary>The number of levels in the completed level's sub-world.</summary>
    private static int LevelCount => Math.Max(Data.WordData.GameNormalSubWorld?.GetLevelCount() ?? 0, 1);

    /// <summary>Shows the dialog for the level that was just completed.</summary>
    public void Init()
    {
        IsSkipping = isLeaving = false;
        gainedPoints = LevelPoints;
        totalPoints = Data.ScoreData.All_PlayerScore;
        ContentCanvasGroup.Alpha = m_rubyCanvasGroup.Alpha = 0;
        settlement.Begin(ShouldFillJar, gainedPoints, StartCelebration);
        if (isLastLevel) Data.ScoreData.ClearScore();
        if (Const.AutoPlay) NextClick();
    }

    public void NextClick() => Leave(toMap: false);

    /// <summary>Leaves the dialog and opens the map. Also called when the player presses the back key.</summary>
    public void MapClick() => Leave(toMap: true);

    /// <summary>Leaves the dialog for the map or the next level. Further clicks have no effect.</summary>
    private void Leave(bool toMap)
    {
        if (isLeaving) return;
        isLeaving = true;
        settlement.DropCallback();
        celebration?.Stop();
        HolidayQuestNotice.Instance?.Stop();
        ContentCanvasGroup.Interactable = false;
        EventDispatcher.TriggerEvent(GlobalEvents.OnHideScoreSlide);
        var newestLevel = Data.LevelData.CurrentAbsUnlockLevel;
        Ads.SetGameLevel(newestLevel);

        if (isSubWorldLastLevel && isLastLevel) CollectGift();
        else if (isSubWorldLastLevel) GoToMap();
        else if (UnlocksGardens) GoToButterflies();
        else if (toMap || ShouldReturnToMap)
        {
            AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
            GoToMap();
        }
        else StartNextLevel(newestLevel);

        EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
    }

    public void VideoButtonClick()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.OnHideScoreSlide);
        Ads.SetGameLevel(Data.LevelData.CurrentAbsUnlockLevel);
        Sound.Instance?.PlayButton(Sound.Button.Default);
        Ads.ShowSubworldRewardVideo();
        VideoButton.Active = false;
    }

    /// <summary>Hides the dialog, and reports what the player has earned and spent in the level.</summary>
    private void Close()
    {
        var level = Data.LevelData.CurrentAbsUnlockLevel - 1;
        if (Data.PropStatisticsData.IsRewardInGame()) ReportDataManager.ShopRewards(level);
        if (Data.PropStatisticsData.IsConsumeInGame()) ReportDataManager.ShopSpending(level);
        Hide();
    }

    private void Hide()
    {
        Ani.Play(ExitClip);
        Ani.Enabled = false;
        ContentCanvasGroup.Alpha = 0;
        Node.Active = StaticUI.Instance.isWinDialogShowing = false;
    }

    /// <summary>The points of the completed level. The player's total already includes them.</summary>
    protected virtual int LevelPoints => isLastLevel ? Data.ScoreData.PlayerScore : 0;

    /// <summary>Whether the win adds coins to the coin jar, which fills while the player plays.</summary>
    protected virtual bool ShouldFillJar => isLastLevel;

    /// <summary>The number of the completed level, as players see it.</summary>
    protected virtual int CompletedLevel => Data.LevelData.CurrentAbsLevel - 1;

    /// <summary>The number of levels in the mode.</summary>
    protected virtual int TotalLevelCount => Data.LevelData.ClassicTotalLevelCount;

    /// <summary>The values of the progress bar: before the win, after it, and when the bar is full.</summary>
    protected virtual (int Before, int Now, int Full) Progress => (WonLevels - 1, WonLevels, LevelCount);

    /// <summary>Whether the "Next" button leads to the map instead of the next level.</summary>
    protected virtual bool ShouldReturnToMap => false;

    /// <summary>Whether this win opens the first butterfly garden.</summary>
    private static bool UnlocksGardens => isLastLevel && Data.LevelData.CurrentAbsUnlockLevel == Data.ButterflyData.FirstUnlockLevel + 1;

    /// <summary>Whether the "Next" button starts the next level directly, without a visit to the map.</summary>
    private bool LeadsToNextLevel => CompletedLevel < TotalLevelCount && !isSubWorldLastLevel && !UnlocksGardens && !ShouldReturnToMap;

    /// <summary>Plays additional animations of a mode before the points are shown.</summary>
    protected virtual IEnumerator<Wait> CelebrateMore() { yield break; }

    /// <summary>Called when all animations have ended.</summary>
    protected virtual void OnCelebrated() { }

    /// <summary>Skips the animations when the player clicks anywhere.</summary>
    protected override void OnUpdate()
    {
        if (Stage.Input.WasPointerPressed && Stage.Input.IsPointerOver(Node)) SkipAnimations();
    }

    protected override void OnEnable() => AppFacade.Instance.GetKeyEventManager?.AddBackPressListener(KeyEventManager.Priority.High, OnBackPressed);

    protected override void OnDisable()
    {
        PayWords();
        PaySubWorld();
        AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.High, OnBackPressed);
    }

    private bool OnBackPressed()
    {
        if (StaticUI.Instance.IsSettingShowing()) return false;
        if (ContentCanvasGroup.Interactable) MapClick();
        return true;
    }

    // ---- the celebration ----

    private void StartCelebration()
    {
        RecordWin();
        UpdateVideoButton();
        ShowInitialState();
        Ani.Enabled = true;
        ContentCanvasGroup.Alpha = 1;
        // Fade in after a delay, because the coin balance of the level slides out first.
        AddSkippable(m_rubyCanvasGroup.FadeTo(1, 0.2f).Delay(0.3f));
        celebration = StartCoroutine(Celebrate());
        if (Data.LevelData.CurrentAbsUnlockLevel > 1) Data.GuideData.FirstLevel.Value = true;
        Sound.Instance?.Play(Sound.Others.PanelShow, 1);
    }

    private IEnumerator<Wait> Celebrate()
    {
        yield return PlayClip(StartClip);
        if (isLastLevel)
        {
            yield return Wait.For(CelebrateMore());
            if (wordCoins > 0) yield return Wait.For(PayWordCoins());
            Ani.Play(ScoreClip);
            if (friends.StartOverAnimation() is { } overtaking) AddSkippable(overtaking);
            yield return WaitSkippable(ScoreText.TweenValue(totalPoints - gainedPoints, totalPoints, PointsDuration,
                value => ScoreText.SetNumber((int)MathF.Round(value), "N0")));
            yield return Wait.For(FillProgress());
        }
        HolidayQuestNotice.Instance?.ShowTaskItem();
        yield return PlayClip(FinishClip);
        // The press that has skipped the animations may be a click on "Next", which leaves the dialog when it is released.
        yield return Wait.Until(static () => !Stage.Input.IsPointerHeld);
        OnCelebrated();
    }

    private IEnumerator<Wait> FillProgress()
    {
        var (_, wonLevels, levelCount) = Progress;
        Sound.Instance?.Play(Sound.Others.ProgressIncrease, 1);
        yield return WaitSkippable(ProgressImage.TweenValue(ProgressImage.Value, wonLevels / (float)levelCount, ProgressDuration,
            value => ProgressImage.Value = value));
        LvProgressText.Text = $"{wonLevels} / {levelCount}";
        if (!isSubWorldLastLevel) yield break;
        LvProgressText.Active = false;
        CollectText.Active = true;
        yield return PlayClip(GiftClip);
    }

    /// <summary>
    /// The number of levels that the player has won in this sub-world. After its last level, UnlockedLevel already belongs to the next sub-world and is
    /// 0.
    /// </summary>
    private static int WonLevels => Data.LevelData.UnlockedLevel is > 0 and var level ? level : LevelCount;

    // ---- where the buttons lead ----

    private void GoToMap()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(PlayMode.Current.ExitScene);
        Close();
    }

    /// <summary>Opens the map, where the player is introduced to the first garden.</summary>
    internal static void GoToButterflies()
    {
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        Data.ProcessData.PlayerSceneToMapButterflyGuide = true;
        Data.PlayerData.IsButterflyStart = true;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        ReportDataManager.ButterflyGuide_Teach_ToMap();
    }

    private void StartNextLevel(int newestLevel)
    {
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        if (newestLevel == ForcedAdLevel) Ads.ShowInterstitialIgnoreCondition("complete");
        else Ads.ShowInterstitial("complete");

        var nextScene = PlayMode.Current.NextScene;
        if (nextScene != Stage.Scenes.Active) AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(nextScene);
        else
        {
            var controller = PlaySceneStateController.winMoveController;
            controller.ReStart();
            controller.After(SceneChangedEventDelay, static () => EventDispatcher.TriggerEvent(GlobalEvents.SceneChanged));
        }
        Sound.Instance?.Play(Sound.Others.EnterGame, 1);
        Data.ProcessData.Show13UserGuid = false;
        Close();
    }

    // ---- animations that a click can skip ----

    /// <summary>Finishes the current animations at once, and also those that follow.</summary>
    private void SkipAnimations()
    {
        IsSkipping = true;
        // The list can grow during this loop, because finishing one animation may start another.
        for (var i = 0; i < skippableTweens.Count; i++) skippableTweens[i].Kill(finish: true);
        skippableTweens.Clear();
    }

    private Wait PlayClip(string name) => WaitSkippable(Ani.Play(name)!);

    protected Wait Pause(float seconds) => WaitSkippable(new Sequence(this).AppendInterval(seconds));

    protected Wait WaitSkippable(Tween tween)
    {
        AddSkippable(tween);
        return Wait.For(tween);
    }

    /// <summary>Registers a running animation, so that a click can skip it. If the player has already clicked, it is finished at once.</summary>
    protected void AddSkippable(Tween tween)
    {
        skippableTweens.RemoveAll(static other => other.IsDone);
        skippableTweens.Add(tween);
        if (IsSkipping) tween.Kill(finish: true);
    }

    // ---- statistics and the video button ----

    /// <summary>Reports the win, and counts it for the player's statistics.</summary>
    internal static void RecordWin()
    {
        ReportDataManager.WordLevelWin($"{Data.LevelData.CurrentAbsLevel}");
        ReportDataManager.Level1pass_popup();
        var isFirstWeek = Stage.Clock.Now < Data.PlayerData.InstallAppTime.AddDays(DaysOfFirstWeek);
        if (isFirstWeek) PlayerInfoUtils.Set1stWeekPassLevel(PlayerInfoUtils.GetDayOfPlay());
        PlayerInfoUtils.SetPassLevelDay();
        if (Data.ProcessData.ActivityData is { } activities) Data.CurrentActivityData.ChangeActivityData(activities);
    }

    /// <summary>Offers a video for more coins at the end of a sub-world.</summary>
    private void UpdateVideoButton()
    {
        if (Data.BusinessData.ConfigData.ADsConfig?.SubworldRewardVideoConfig is { } config)
            VideoCoinsText.Text = $"+{AdManager.RewardCoins(config.RewardCoin)}";
        var isDue = isLastLevel && isSubWorldLastLevel;
        VideoButton.Active = isDue && Ads.SubWorldVideoIsAvailable();
        if (isDue && !VideoButton.Active) Ads.LoadRewardVideo();
    }
}
