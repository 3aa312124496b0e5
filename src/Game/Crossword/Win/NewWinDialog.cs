namespace Quillet.Game;

/// <summary>
/// The win dialog. It shows what the player has won, and leads to the next level, the map or the tournament. The next level and all rewards are
/// stored before the dialog opens, so its buttons work at once, without waiting for the animations.
/// </summary>
public partial class NewWinDialog : SkippableCelebration
{
    private static readonly PerStage<bool> IsSubWorldLastLevelPerStage = new();
    private static readonly PerStage<bool> IsLastLevelPerStage = new();

    private const float PointsDuration = 0.5f;
    private const float ProgressDuration = 0.2f;

    private const int DaysOfFirstWeek = 7;

    // Whether the completed level was the last one of its sub-world, and whether it was the player's newest one. This is stored here, because the player's
    // position changes before the dialog opens.
    public static bool isSubWorldLastLevel { get => IsSubWorldLastLevelPerStage.Value; set => IsSubWorldLastLevelPerStage.Value = value; }
    public static bool isLastLevel { get => IsLastLevelPerStage.Value; set => IsLastLevelPerStage.Value = value; }

    private readonly PiggyBankSettlement settlement = new();

    private Coroutine? celebration;
    private Node? tutorial;

    /// <summary>The player's points from all levels, including the completed one.</summary>
    private int totalPoints;

    /// <summary>The points from the completed level.</summary>
    private int gainedPoints;

    private static AdManager Ads => AppFacade.Instance.GetAdManager;
    private static KeyEventManager? Keys => AppFacade.Instance.GetKeyEventManager;

    /// <summary>The number of levels in the completed level's sub-world.</summary>
    private static int LevelCount => Math.Max(Data.WordData.GameNormalSubWorld?.GetLevelCount() ?? 0, 1);

    /// <summary>Shows the dialog for the level that was just completed.</summary>
    public void Init()
    {
        IsSkipping = false;
        isLeaving = false;
        gainedPoints = LevelPoints;
        totalPoints = Data.ScoreData.All_PlayerScore;
        ContentCanvasGroup.Alpha = 0;
        m_rubyCanvasGroup.Alpha = 0;
        settlement.Begin(ShouldFillJar, gainedPoints, StartCelebration);
        if (isLastLevel) Data.ScoreData.ClearScore();
        if (Const.AutoPlay) NextClick();
    }

    // ---- what modes can change ----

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

    /// <summary>Plays additional animations of a mode before the points are shown.</summary>
    protected virtual IEnumerator<Wait> CelebrateMore() { yield break; }

    /// <summary>
    /// Called when all animations have ended. Not called if the player leaves the dialog before that. The tournament replaces this, and has a tutorial of its
    /// own.
    /// </summary>
    protected virtual void OnCelebrated() { }

    /// <summary>
    /// Points at a part of the dialog with a text and a hand, until the player presses anywhere or leaves the dialog. The hand can hide the text of a small
    /// part.
    /// </summary>
    protected void ShowTutorial(Panel target, string text)
    {
        var board = new GuideBoard(text, hasButton: false);
        var hand = new GuideHand();
        var mask = new Mask
        {
            IsHole = true, Target = target, Picture = target.Picture!, Anchor = Anchor.Fill,
            Children = [new Panel { Anchor = Anchor.Fill, Color = Theme.Dimmer }],
        };
        tutorial = Node.Add(new Node("Guide") { Anchor = Anchor.Fill, IgnoresPointer = true, Children = [mask, board, hand] });
        board.PointAt(target, below: false);
        board.Get<Animator>()!.Play("show");
        hand.TapOn(target);
    }

    // ---- events ----

    /// <summary>When the player presses anywhere, skips the animations and closes the tutorial.</summary>
    protected override void OnUpdate()
    {
        if (Stage.Input.WasPointerPressed && Stage.Input.IsPointerOver(Node)) SkipAnimations();
        if (Stage.Input.WasPointerPressed) tutorial?.Destroy();
    }

    protected override void OnEnable() => Keys?.AddBackPressListener(KeyEventManager.Priority.High, OnBackPressed);

    protected override void OnDisable()
    {
        wordCoins.Pay();
        giftCoins.Pay();
        Keys?.RemoveBackPressListener(KeyEventManager.Priority.High, OnBackPressed);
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

    private Wait PlayClip(string name) => WaitSkippable(Ani.Play(name)!);

    private IEnumerator<Wait> Celebrate()
    {
        yield return PlayClip(StartClip);
        if (isLastLevel)
        {
            yield return Wait.For(CelebrateMore());
            if (wordCoins.Pending > 0) yield return Wait.For(PayWordCoins());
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

    public void VideoButtonClick()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.OnHideScoreSlide);
        Ads.SetGameLevel(Data.LevelData.CurrentAbsUnlockLevel);
        Sound.Instance?.PlayButton(Sound.Button.Default);
        Ads.ShowSubworldRewardVideo();
        VideoButton.Active = false;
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
