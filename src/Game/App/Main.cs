namespace Quillet.Game;

/// <summary>
/// Shows how far the game has loaded, and leads on: over the privacy page, until it was accepted, into the first level or to
/// the title.
/// </summary>
/// <param name="testLevel">Opened in place of the player's own level.</param>
public sealed class Main(string? testLevel) : Component
{
    /// <summary>What the bar needs to run full while nobody knows how long the start takes.</summary>
    private const float LongestStart = 30;
    /// <summary>The full bar is seen for a moment; nobody waits for it.</summary>
    private const float FullTime = 0.05f;

    private static readonly string[] texts = ["LOADING.", "LOADING..", "LOADING..."];

    private SceneLoad? async;
    private Tween? loadingTweener;
    private float fillAmount;

    public required Label progressText { get; init; }
    public required Label loadingText { get; init; }
    public required Meter loading { get; init; }

    /// <summary>Whether the player hasn't finished the first level yet, and so goes straight into it. Who is signed in may have won it elsewhere.</summary>
    public bool isFirst { get; private set; }

    protected override void OnCreate()
    {
        KVDSdk.init(Settings.AppId, Settings.AttributionKitKey, "avst", !PlatformUtil.GetAppIsRelease(false));
        EventDispatcher.AddEventListener(GlobalEvents.DataManagerInitFinish, StartLoading);
    }

    protected override void OnStart()
    {
        IFixMgr.Init();
        loadingTweener = this.TweenValue(0, 1, LongestStart, ShowGuess).Ease(Ease.Linear).Then(() => loadingTweener = null);
        StartCoroutine(Animate());
    }

    // The bar follows softly.
    protected override void OnUpdate() => loading.Value += (fillAmount - loading.Value) * Math.Min(1, Stage.Clock.Delta * 12);

    /// <summary>The managers are there.</summary>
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

    public void SetLoadingProgress(int progress)
    {
        loadingTweener?.Kill();
        loadingTweener = null;
        fillAmount = progress / 100f;
        progressText.Text = $"{progress}%";
    }

    public string GetLoadScene()
    {
        var data = Data;
        isFirst = data.LevelData.CurrentAbsUnlockLevel == 1 && !AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn();
        if (isFirst)
        {
            AppFacade.Instance.GetDataSyncManager.OnAppStart();
            CUtils.SelectNewestLevel();
            return SceneNames.Play;
        }
        data.ProcessData.FirstLoadLoginScene = true;
        return SceneNames.Login;
    }

    public void DataLoadFinished()
    {
        SetLoadingProgress(100);
        async!.Held = false;
        ReportDataManager.Home_loaded_end();
        ReportDataManager.Loadlevel1();
        EventDispatcher.TriggerEvent(GlobalEvents.LoginBgChange);
    }

    private IEnumerator<Wait> LoadNextScene()
    {
        async = Stage.Scenes.Load(GetLoadScene(), held: true);
        while (async.Progress < SceneLoad.Ready)
        {
            SetLoadingProgress((int)(50 + 50 * async.Progress));
            yield return Wait.Frame;
        }
        SetLoadingProgress(100);
        yield return Wait.Seconds(FullTime);
        if (UPlayerPrefs.GetBool(PrefKeys.PrivacyPolicyShown, false))
        {
            DataLoadFinished();
            yield break;
        }
        DialogController.instance!.ShowDialog(DialogType.PrivacyPolicyDialog);
        DialogController.instance.current!.onDialogClosed += _ => DataLoadFinished();
        ReportDataManager.PrivacyPolicyDialogPopup();
    }

    /// <summary>From 1 to 99 percent: it has begun, and isn't over.</summary>
    private void ShowGuess(float share)
    {
        fillAmount = share;
        progressText.Text = $"{(share > 0.99f ? 99 : Math.Max((int)(share * 100 - 1), 1))}%";
    }

    private IEnumerator<Wait> Animate()
    {
        for (var i = 0; ; i = (i + 1) % texts.Length)
        {
            yield return Wait.Seconds(0.5f);
            loadingText.Text = texts[i];
        }
    }
}
