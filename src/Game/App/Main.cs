namespace Quillet.Game;

/// <summary>
/// Shows the progress of the start, and then opens the title screen. New players start in the first level instead. Players who haven't accepted the
/// privacy policy see its dialog first.
/// </summary>
/// <param name="testLevel">A level to open instead; see <see cref="TestLevel"/>. Null for a normal start.</param>
public sealed class Main(string? testLevel) : Component
{
    /// <summary>How long the progress bar takes to fill while the real progress isn't known, in seconds.</summary>
    private const float MaxStartTime = 30;

    /// <summary>How long the full progress bar stays visible, in seconds.</summary>
    private const float FullBarTime = 0.05f;

    /// <summary>How fast the progress bar moves towards the real progress.</summary>
    private const float BarSpeed = 12;

    private static readonly string[] LoadingTexts = ["LOADING.", "LOADING..", "LOADING..."];

    /// <summary>The next scene, which is loaded in the background and then held until <see cref="OpenNextScene"/>.</summary>
    private SceneLoad? sceneLoad;

    private Tween? estimatedProgressTween;

    /// <summary>The value towards which the progress bar moves, from 0 to 1.</summary>
    private float targetProgress;

    public required Label progressText { get; init; }
    public required Label loadingText { get; init; }
    public required Meter LoadingBar { get; init; }

    /// <summary>
    /// Whether the game opens the first level instead of the title screen. This is the case for new players. Players who are signed in always see the
    /// title screen, because they may already have played on another computer.
    /// </summary>
    private static bool StartsWithFirstLevel =>
        Data.LevelData.CurrentAbsUnlockLevel == 1 && !AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn();

    protected override void OnCreate()
    {
        KVDSdk.init(Settings.AppId, Settings.AttributionKitKey, signWay: "avst", isDebug: !PlatformUtil.GetAppIsRelease(ignoresForcedRelease: false));
        EventDispatcher.AddEventListener(GlobalEvents.DataManagerInitFinish, StartLoading);
    }

    protected override void OnStart()
    {
        IFixMgr.Init();
        estimatedProgressTween = this.TweenValue(0, 1, MaxStartTime, ShowEstimatedProgress).Ease(Ease.Linear).Then(() => estimatedProgressTween = null);
        StartCoroutine(AnimateText());
    }

    /// <summary>Moves the progress bar smoothly towards the current progress.</summary>
    protected override void OnUpdate() => LoadingBar.Value += (targetProgress - LoadingBar.Value) * Math.Min(1, Stage.Clock.Delta * BarSpeed);

    /// <summary>Called when all managers have been created.</summary>
    public void StartLoading()
    {
        if (testLevel is not null)
        {
            TestLevel.Open(testLevel);
            return;
        }
        StartCoroutine(LoadNextScene());
        ReportDataManager.Home_loaded_start();
    }

    private IEnumerator<Wait> LoadNextScene()
    {
        sceneLoad = StartsWithFirstLevel ? LoadFirstLevel() : LoadTitleScreen();
        while (sceneLoad.Progress < SceneLoad.ReadyProgress)
        {
            // Loading the scene is the second half of the start, so it fills the bar from 50 to 100 per cent.
            SetLoadingProgress((int)(50 + 50 * sceneLoad.Progress));
            yield return Wait.Frame;
        }
        SetLoadingProgress(100);
        yield return Wait.Seconds(FullBarTime);
        if (UPlayerPrefs.GetBool(PrefKeys.PrivacyPolicyShown, false))
        {
            OpenNextScene();
            yield break;
        }
        DialogController.Instance!.ShowDialog(DialogType.PrivacyPolicyDialog);
        DialogController.Instance.Current!.onDialogClosed += _ => OpenNextScene();
        ReportDataManager.PrivacyPolicyDialogPopup();
    }

    private static SceneLoad LoadFirstLevel()
    {
        AppFacade.Instance.GetDataSyncManager.OnAppStart();
        CUtils.SelectNewestLevel();
        return Stage.Scenes.Load(SceneNames.Play, isHeld: true);
    }

    private static SceneLoad LoadTitleScreen()
    {
        Data.ProcessData.FirstLoadLoginScene = true;
        return Stage.Scenes.Load(SceneNames.Login, isHeld: true);
    }

    /// <summary>Opens the scene that has been loaded in the background.</summary>
    private void OpenNextScene()
    {
        SetLoadingProgress(100);
        sceneLoad!.IsHeld = false;
        ReportDataManager.Home_loaded_end();
        ReportDataManager.Loadlevel1();
        EventDispatcher.TriggerEvent(GlobalEvents.LoginBgChange);
    }

    // ---- the progress ----

    /// <summary>Shows the real progress of the start in the progress bar, instead of an estimate.</summary>
    private void SetLoadingProgress(int percent)
    {
        estimatedProgressTween?.Kill();
        estimatedProgressTween = null;
        targetProgress = percent / 100f;
        progressText.Text = $"{percent}%";
    }

    /// <summary>Shows an estimated progress between 1 and 99 per cent, so that the start looks neither stuck nor finished.</summary>
    private void ShowEstimatedProgress(float progress)
    {
        targetProgress = progress;
        var percent = progress > 0.99f ? 99 : Math.Max((int)(progress * 100 - 1), 1);
        progressText.Text = $"{percent}%";
    }

    private IEnumerator<Wait> AnimateText()
    {
        for (var i = 0; ; i = (i + 1) % LoadingTexts.Length)
        {
            yield return Wait.Seconds(0.5f);
            loadingText.Text = LoadingTexts[i];
        }
    }
}
