namespace Quillet.Game;

/// <summary>
/// Changes the scene: closes all dialogs, and covers the change with an animated curtain. When the new scene has been loaded, saves the player's
/// data, releases unused bundles and raises <see cref="GlobalEvents.SceneChanged"/>.
/// </summary>
public sealed class SceneLoadManager : Component
{
    /// <summary>How long after loading a scene the event <see cref="GlobalEvents.SceneChanged"/> is raised, in seconds.</summary>
    private const float SceneChangedDelay = 1;

    /// <summary>The delay of <see cref="GlobalEvents.SceneChanged"/> for scenes behind the curtain, which has to open first.</summary>
    private const float SceneChangedDelayWithCurtain = 5;

    /// <summary>The last reload of the active scene.</summary>
    private SceneLoad? reload;

    /// <summary>The scene that is being loaded behind the curtain. Null if none is being loaded.</summary>
    private string? nextScene;

    private bool isClosingDialogs;

    /// <summary>Whether the game is returning to the title screen. Other scenes can't be requested until that is done.</summary>
    private bool isReturningToTitle;

    /// <summary>Whether the curtain is closing to load another scene.</summary>
    public bool IsChangingScene => nextScene is not null;

    private bool IsReloading => reload is { IsDone: false };

    private static HalloweenMapLoading Curtain => StaticUI.Instance.halloweenMapLoading;

    /// <summary>Loads a scene behind the curtain. If the scene is already open, reloads it without the curtain.</summary>
    public void LoadSceneAsync(string sceneName, bool onTop = false)
    {
        if (isClosingDialogs || isReturningToTitle) return;
        CloseAllDialogs();
        if (IsReloading) return;
        sceneName = GetSceneToLoad(sceneName);
        // Ignore a second request for the same scene, for example after a double click.
        if (sceneName == nextScene) return;
        var isOpen = sceneName == Stage.Scenes.Active && nextScene is null;
        if (isOpen)
        {
            reload = Stage.Scenes.Load(sceneName, onTop);
            return;
        }
        nextScene = sceneName;
        Curtain.PlayLoadingStart(sceneName);
    }

    /// <summary>
    /// Loads the title screen, even if another scene is just being loaded. Ignores requests for other scenes until the title screen has opened.
    /// </summary>
    public void ReturnToTitle()
    {
        reload = null;
        LoadSceneAsync(SceneNames.Login);
        isReturningToTitle = nextScene is not null;
    }

    /// <summary>Loads a scene at once, without the curtain.</summary>
    public void LoadScene(string sceneName)
    {
        if (isClosingDialogs) return;
        CloseAllDialogs();
        Stage.Scenes.Load(GetSceneToLoad(sceneName));
    }

    /// <summary>Closes all dialogs. Some dialogs request another scene when they close; these requests are ignored.</summary>
    public void CloseAllDialogs()
    {
        isClosingDialogs = true;
        DialogController.Instance?.CloseAll();
        isClosingDialogs = false;
    }

    /// <summary>Returns the name by which reports identify the active scene.</summary>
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

    /// <summary>
    /// Returns the scene to load. This is the tournament's scene if the next level belongs to a tournament, otherwise the given one.
    /// </summary>
    private static string GetSceneToLoad(string sceneName) => AppFacade.Instance.GetWeekendRankManager?.DynamicChangeScene(sceneName) ?? sceneName;

    private void OnSceneLoaded(string sceneName, bool onTop)
    {
        if (sceneName == nextScene) EndSceneChange();
        CPlayerPrefs.Save();
        var opensCurtain = Curtain.Inloading && nextScene is null;
        if (opensCurtain) EventDispatcher.TriggerEvent(GlobalEvents.HalloweenMapLoadingFinished);
        if (!onTop) ReleaseLastScene();
        DialogController.Instance?.Release();
        if (HasAds(sceneName)) AppFacade.Instance.GetAdManager.Init();
        TimersManager.SetTimer(this, opensCurtain ? SceneChangedDelayWithCurtain : SceneChangedDelay, RaiseSceneChanged);
        PlayMusic();
        if (Stage.Scenes.Active == SceneNames.Map) AppFacade.Instance.GetEventQuestManager.GoToMapScene();
    }

    private static bool HasAds(string scene) => scene == SceneNames.Login || PlayMode.FindByLevelScene(scene) is { HasClassicLevels: true };

    private static void ReleaseLastScene()
    {
        // Reset `isWinDialogShowing`. It is still set if the player left the last scene while the win dialog was open.
        StaticUI.Instance.isWinDialogShowing = false;
        AppFacade.Instance.GetResourceManager.Release();
    }

    private void EndSceneChange()
    {
        nextScene = null;
        isReturningToTitle = false;
    }

    /// <summary>Opens the curtain again if a scene couldn't be loaded. The player is still in the previous scene and can try again.</summary>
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
        var scene = Stage.Scenes.Active;
        if (scene is SceneNames.Login or SceneNames.Map) Music.Instance?.Play(Music.Type.Menu);
        else if (Puzzle.FindByScene(scene)?.Music is { } music) Music.Instance?.Play(music);
    }
}
