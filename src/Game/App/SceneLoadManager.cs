namespace Quillet.Game;

/// <summary>
/// Changes scenes. Closes all dialogs first, and covers the change with an animated curtain. When the new scene has been loaded, saves the player's data,
/// releases unused bundles and raises <see cref="GlobalEvents.SceneChanged"/>.
/// </summary>
public sealed class SceneLoadManager : Component
{
    // The delay in seconds between the end of loading and the event SceneChanged. It is longer with the curtain, whose animation has to end first.
    private const float SceneChangedDelay = 1, SceneChangedDelayWithCurtain = 5;

    private SceneLoad? sceneLoad;

    /// <summary>The scene that is being loaded behind the curtain; null at other times.</summary>
    private string? nextScene;

    private bool isClosingDialogs;

    /// <summary>While the game returns to the title screen, no other scene can be requested.</summary>
    private bool isReturningToTitle;

    /// <summary>Whether the curtain is closing over the present scene.</summary>
    public bool IsChangingScene => nextScene is not null;

    private bool IsLoading => sceneLoad is { IsDone: false };

    private static HalloweenMapLoading Curtain => StaticUI.Instance.halloweenMapLoading;

    /// <summary>Loads a scene behind the curtain. Only a reload of the present scene happens without the curtain.</summary>
    public void LoadSceneAsync(string sceneName, bool onTop = false)
    {
        if (isClosingDialogs || isReturningToTitle) return;
        CloseAllDialogs();
        if (IsLoading) return;
        sceneName = GetSceneToLoad(sceneName);
        // A second click on the same button must not load the scene twice.
        if (sceneName == nextScene) return;
        var isReload = sceneName == Stage.Scenes.Active && nextScene is null;
        if (isReload)
        {
            sceneLoad = Stage.Scenes.Load(sceneName, onTop);
            return;
        }
        nextScene = sceneName;
        Curtain.PlayLoadingStart(sceneName);
    }

    /// <summary>Loads the title screen, even if another scene is being loaded. Ignores requests for other scenes until that is done.</summary>
    public void ReturnToTitle()
    {
        sceneLoad = null;
        LoadSceneAsync(SceneNames.Login);
        isReturningToTitle = nextScene is not null;
    }

    /// <summary>Loads a scene without the curtain.</summary>
    public void LoadScene(string sceneName)
    {
        if (isClosingDialogs) return;
        CloseAllDialogs();
        Stage.Scenes.Load(GetSceneToLoad(sceneName));
    }

    /// <summary>Closes all dialogs. Some of them request a scene when they close. These requests are ignored.</summary>
    public void CloseAllDialogs()
    {
        isClosingDialogs = true;
        DialogController.Instance?.CloseAll();
        isClosingDialogs = false;
    }

    /// <summary>Returns the name of the active scene for reports.</summary>
    public string GetActiveSceneName()
    {
        var scene = Stage.Scenes.Active;
        if (scene == SceneNames.Init) return "init";
        if (scene == SceneNames.Login) return "login";
        if (Puzzle.FindByScene(scene) is not { } puzzle) return "null";
        return scene == puzzle.Map ? puzzle.MapReportName : puzzle.ReportName;
    }

    protected override void OnEnable()
    {
        Stage.Scenes.Loaded += OnSceneLoaded;
        Stage.Scenes.Failed += OnSceneFailed;
        Stage.Scenes.Unloaded += OnSceneUnloaded;
    }

    protected override void OnDisable()
    {
        Stage.Scenes.Loaded -= OnSceneLoaded;
        Stage.Scenes.Failed -= OnSceneFailed;
        Stage.Scenes.Unloaded -= OnSceneUnloaded;
    }

    /// <summary>Returns the given scene, or the tournament's scene if the level to be played belongs to a tournament.</summary>
    private static string GetSceneToLoad(string sceneName) => AppFacade.Instance.GetWeekendRankManager?.DynamicChangeScene(sceneName) ?? sceneName;

    private void OnSceneLoaded(string sceneName, bool onTop)
    {
        if (sceneName == nextScene) EndSceneChange();
        CPlayerPrefs.Save();
        var opensCurtain = Curtain.Inloading && nextScene is null;
        if (opensCurtain) EventDispatcher.TriggerEvent(GlobalEvents.HalloweenMapLoadingFinished);
        if (!onTop)
        {
            // This flag is still set if the player left the previous scene while its win dialog was open.
            StaticUI.Instance.isWinDialogShowing = false;
            AppFacade.Instance.GetResourceManager.Release();
        }
        DialogController.Instance?.Release();
        var isClassicLevel = PlayMode.FindByLevelScene(sceneName) is { HasClassicLevels: true };
        if (sceneName == SceneNames.Login || isClassicLevel) AppFacade.Instance.GetAdManager.Init();
        TimersManager.SetTimer(this, opensCurtain ? SceneChangedDelayWithCurtain : SceneChangedDelay, RaiseSceneChanged);
        PlayMusic();
    }

    private void EndSceneChange()
    {
        nextScene = null;
        isReturningToTitle = false;
    }

    /// <summary>Opens the curtain on the previous scene, so that the player can try again.</summary>
    private void OnSceneFailed(string sceneName)
    {
        EndSceneChange();
        Curtain.PlayLoadingEnd();
        Toast.Instance?.ShowMessage("That didn't open. Please try again.");
    }

    private void RaiseSceneChanged() => EventDispatcher.TriggerEvent(GlobalEvents.SceneChanged);

    private static void OnSceneUnloaded(string sceneName) => Data?.BusinessData.TaggingPlayer();

    private static void PlayMusic()
    {
        switch (Stage.Scenes.Active)
        {
            case SceneNames.Login:
                Music.Instance?.Play(Music.Type.Menu);
                break;
            case SceneNames.Map:
                Music.Instance?.Play(Music.Type.Menu);
                AppFacade.Instance.GetEventQuestManager.GoToMapScene();
                break;
            case var scene when Puzzle.FindByScene(scene)?.Music is { } music:
                Music.Instance?.Play(music);
                break;
        }
    }
}
