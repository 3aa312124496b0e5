namespace Quillet.Game;

/// <summary>Leads through a scene that holds home, map, game and daily puzzle as its canvases: the back key goes from each to the one before.</summary>
public sealed class FirstSceneController : Component
{
    private const string HeldBack = "cannot_show", Released = "should_show";

    public static FirstSceneController? instance => SceneComponents.Find<FirstSceneController>();

    /// <summary>While there are any, the back key is theirs.</summary>
    public List<Action> OnAndroidBackPressed { get; } = [];

    /// <summary>A panel's own way to it: nobody gets in twice.</summary>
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
        if (DialogController.instance is not { current: null } || !Stage.Input.WasPressed(Key.Escape)) return;
        if (OnAndroidBackPressed.Count == 0) GoBack();
        // Whoever closes takes itself out.
        else foreach (var action in OnAndroidBackPressed.ToArray()) action();
    }

    private static void GoBack()
    {
        if (MyCanvasController.instance is not { } canvases) return;
        switch (canvases.GetCurrentCanvasType())
        {
            case MyCanvasType.Home:
                Stage.Quit();
                break;
            case MyCanvasType.Game:
                if (GlobalGameValue.instance is { } game)
                    canvases.ShowCanvas(game.isDailyLevel ? MyCanvasType.Daily : MyCanvasType.MapWorld, atOnce: false);
                break;
            case MyCanvasType.MapWorld:
                canvases.ShowCanvas(MyCanvasType.Home, atOnce: false);
                if (UPlayerPrefs.GetString(PrefKeys.DailyReward_ShowState) == HeldBack) UPlayerPrefs.SetString(PrefKeys.DailyReward_ShowState, Released);
                break;
            default:
                canvases.ShowCanvas(MyCanvasType.MapWorld, atOnce: false);
                break;
        }
    }
}
