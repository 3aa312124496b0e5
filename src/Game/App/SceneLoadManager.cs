namespace Quillet.Game;

/// <summary>
/// The way from scene to scene: dialogs close, a curtain covers the change to another scene, and once the new one
/// stands the player's data is saved, bundles are released and "SceneChanged" follows.
/// </summary>
public sealed class SceneLoadManager : Component
{
    private const float SettleTime = 1;
    private const float SettleTimeBehindCurtain = 5;

    private SceneLoad? _sceneAsyncOperation;
    private string? behindCurtain;
    private bool leaving, beginsAgain;

    /// <summary>Whether the curtain closes on the open scene.</summary>
    public bool IsChangingScene => behindCurtain is not null;

    private static WeekendRankManager? Tournament => AppFacade.Instance.GetWeekendRankManager;

    /// <summary>The usual way. The open scene is loaded again at once, another one behind the curtain.</summary>
    public void LoadSceneAsync(string sceneName, bool onTop = false)
    {
        if (leaving || beginsAgain) return;
        CheckDialogCloseInSceneChange();
        if (_sceneAsyncOperation is { IsDone: false }) return;
        sceneName = Tournament?.DynamicChangeScene(sceneName) ?? sceneName;
        // A second press on the same button must not load the scene twice.
        if (sceneName == behindCurtain) return;
        if (sceneName == Stage.Scenes.Active && behindCurtain is null) _sceneAsyncOperation = Stage.Scenes.Load(sceneName, onTop);
        else
        {
            behindCurtain = sceneName;
            StaticUI.Instance.halloweenMapLoading.PlayLoadingStart(sceneName);
        }
    }

    /// <summary>To the title, whatever is being loaded anew, or still ends in the open scene and wants to lead elsewhere.</summary>
    public void ReturnToTitle()
    {
        _sceneAsyncOperation = null;
        LoadSceneAsync(SceneNames.Login);
        beginsAgain = behindCurtain is not null;
    }

    /// <summary>Without a curtain.</summary>
    public void LoadScene(string sceneName)
    {
        if (leaving) return;
        CheckDialogCloseInSceneChange();
        Stage.Scenes.Load(Tournament?.DynamicChangeScene(sceneName) ?? sceneName);
    }

    /// <summary>What follows a dialog's end can't lead to yet another scene.</summary>
    public void CheckDialogCloseInSceneChange()
    {
        leaving = true;
        DialogController.instance?.CloseAll();
        leaving = false;
    }

    /// <summary>What reports call the active scene.</summary>
    public string GetActiveSceneName() => Stage.Scenes.Active switch
    {
        SceneNames.Init => "init",
        SceneNames.Login => "login",
        var scene => Puzzle.FindByScene(scene) is { } puzzle ? scene == puzzle.Map ? puzzle.MapReportName : puzzle.ReportName : "null",
    };

    protected override void OnEnable()
    {
        Stage.Scenes.Loaded += OnLevelFinishedLoading;
        Stage.Scenes.Failed += OnSceneFailed;
        Stage.Scenes.Unloaded += OnSceneUnloaded;
    }

    protected override void OnDisable()
    {
        Stage.Scenes.Loaded -= OnLevelFinishedLoading;
        Stage.Scenes.Failed -= OnSceneFailed;
        Stage.Scenes.Unloaded -= OnSceneUnloaded;
    }

    private void OnLevelFinishedLoading(string sceneName, bool onTop)
    {
        if (sceneName == behindCurtain) (behindCurtain, beginsAgain) = (null, false);
        CPlayerPrefs.Save();
        var delay = SettleTime;
        if (StaticUI.Instance.halloweenMapLoading.Inloading && behindCurtain is null)
        {
            EventDispatcher.TriggerEvent(GlobalEvents.HalloweenMapLoadingFinished);
            delay = SettleTimeBehindCurtain;
        }
        if (!onTop)
        {
            // The scene before may have been left in the middle of a win.
            StaticUI.Instance.isWinDialogShowing = false;
            AppFacade.Instance.GetResourceManager.Release();
        }
        DialogController.instance?.Release();
        if (sceneName == SceneNames.Login || PlayMode.FindByLevelScene(sceneName) is { HasClassicLevels: true }) AppFacade.Instance.GetAdManager.Init();
        TimersManager.SetTimer(this, delay, RaiseSceneChanged);
        PlayMusic();
    }

    /// <summary>The curtain opens on the scene that stands, and the player can try again.</summary>
    private void OnSceneFailed(string sceneName)
    {
        (behindCurtain, beginsAgain) = (null, false);
        StaticUI.Instance.halloweenMapLoading.PlayLoadingEnd();
        Toast.instance?.ShowMessage("That didn't open. Please try again.");
    }

    private void RaiseSceneChanged() => EventDispatcher.TriggerEvent(GlobalEvents.SceneChanged);

    private static void OnSceneUnloaded(string sceneName) => Data?.BusinessData.TaggingPlayer();

    private static void PlayMusic()
    {
        switch (Stage.Scenes.Active)
        {
            case SceneNames.Login:
                Music.instance?.Play(Music.Type.Menu);
                break;
            case SceneNames.Map:
                Music.instance?.Play(Music.Type.Menu);
                AppFacade.Instance.GetEventQuestManager.GoToMapScene();
                break;
            case var scene when Puzzle.FindByScene(scene)?.Music is { } music:
                Music.instance?.Play(music);
                break;
        }
    }
}
