namespace Quillet.Game;

/// <summary>Controls a scene with several canvases: home, map, game and daily puzzle. The back key returns to the previous one.</summary>
public sealed class FirstSceneController : Component
{
    /// <summary>Values of the preference that says whether the daily reward can be shown.</summary>
    private const string CannotShow = "cannot_show", ShouldShow = "should_show";

    public static FirstSceneController? instance => SceneComponents.Find<FirstSceneController>();

    /// <summary>The handlers for the back key. While there are any, the key doesn't change the canvas.</summary>
    public List<Action> OnAndroidBackPressed { get; } = [];

    /// <summary>Adds or removes one of these handlers. A handler that is added twice is called only once.</summary>
    public event Action HidePanelAction
    {
        add
        {
            if (!OnAndroidBackPressed.Contains(value)) OnAndroidBackPressed.Add(value);
        }
        remove => OnAndroidBackPressed.Remove(value);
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
        if (DialogController.Instance is not { Current: null } || !Stage.Input.WasPressed(Key.Escape)) return;
        if (OnAndroidBackPressed.Count == 0) GoBack();
        // Uses a copy of the list, since a panel removes its handler when it closes.
        else foreach (var action in OnAndroidBackPressed.ToArray()) action();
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
