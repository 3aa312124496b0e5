namespace Quillet.Game;

/// <summary>Controls a scene with several canvases: home, map, game and daily puzzle. The back key returns to the previous one.</summary>
public sealed class FirstSceneController : Component
{
    /// <summary>Values of the preference that says whether the daily reward can be shown.</summary>
    private const string CannotShow = "cannot_show", ShouldShow = "should_show";

    private readonly List<Action> backKeyHandlers = [];

    /// <summary>Whether a dialog was open in the last frame. The back key may have closed it since, and must then do nothing else.</summary>
    private bool wasDialogOpen;

    public static FirstSceneController? Instance => SceneComponents.Find<FirstSceneController>();

    /// <summary>
    /// Raised by the back key. While there are handlers, such as those of open panels, the key doesn't change the canvas. A handler that is added twice
    /// is called only once.
    /// </summary>
    public event Action BackKeyPressed
    {
        add
        {
            if (!backKeyHandlers.Contains(value)) backKeyHandlers.Add(value);
        }
        remove => backKeyHandlers.Remove(value);
    }

    protected override void OnCreate()
    {
        CPlayerPrefs.useRijndael(true);
        CUtils.SetPlayerOnToday();
        if (Data.LevelData.UnlockedLevel == 0 && CUtils.GetActiveTime() == "")
            CUtils.SetActiveTime($"{Stage.Clock.UtcNow.AddSeconds(0.5).ToUnixTimeSeconds()}");
        AppFacade.Instance.GetAdManager.SetGameLevel(Data.LevelData.CurrentAbsUnlockLevel);
    }

    protected override void OnUpdate()
    {
        var isDialogOpen = DialogController.Instance is not { Current: null };
        var isKeyForDialog = isDialogOpen || wasDialogOpen;
        wasDialogOpen = isDialogOpen;
        if (isKeyForDialog || !Stage.Input.WasPressed(Key.Escape)) return;
        if (backKeyHandlers.Count == 0) GoBack();
        // Uses a copy of the list, since a panel removes its handler when it closes.
        else foreach (var handler in backKeyHandlers.ToArray()) handler();
    }

    private static void GoBack()
    {
        if (MyCanvasController.Instance is not { } canvases) return;
        switch (canvases.GetCurrentCanvasType())
        {
            case MyCanvasType.Home:
                Stage.Quit();
                break;
            case MyCanvasType.Game:
                if (GlobalGameValue.Instance is { } game)
                    canvases.ShowCanvas(game.isDailyLevel ? MyCanvasType.Daily : MyCanvasType.MapWorld, atOnce: false);
                break;
            case MyCanvasType.MapWorld:
                canvases.ShowCanvas(MyCanvasType.Home, atOnce: false);
                if (UPlayerPrefs.GetString(PrefKeys.DailyReward_ShowState) == CannotShow) UPlayerPrefs.SetString(PrefKeys.DailyReward_ShowState, ShouldShow);
                break;
            default:
                canvases.ShowCanvas(MyCanvasType.MapWorld, atOnce: false);
                break;
        }
    }
}
