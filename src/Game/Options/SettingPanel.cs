namespace Quillet.Game;

/// <summary>The panel with the settings, which slides in from the left in any scene. Its nodes are created in SettingPanel.View.cs.</summary>
public sealed partial class SettingPanel : BasePanel
{
    private const float SlideDuration = 0.5f;

    private Tween? slideTween;

    private bool isVisible, isSliding;

    /// <summary>Whether any part of the panel is visible, including while it slides in or out.</summary>
    public bool IsShowing() => isVisible;

    public bool IsAnimPlaying() => isSliding;

    /// <summary>Opens or closes the panel.</summary>
    /// <param name="show">True to open the panel, or to close it if it is already open. False to close it.</param>
    public void ShowOrHide(bool show, bool immediate)
    {
        var shouldOpen = show && !isVisible;
        EventDispatcher.TriggerEvent(GlobalEvents.OnSettingSlideShow, shouldOpen);
        slideTween?.Kill();
        if (shouldOpen) SlideIn(immediate);
        else SlideOut(immediate);
    }

    public void CloseSetting() => StaticUI.Instance.ShowSetting(show: false, immediate: false);

    protected override void OnStart()
    {
        Stage.Scenes.Loaded += OnSceneWasLoaded;
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookLoginedSuccessful, RefreshInNextFrame);
        EventDispatcher.AddEventListener(GlobalEvents.SignedOutElsewhere, RefreshInNextFrame);
        content.X = HiddenX;
    }

    /// <summary>Refreshes the panel in the next frame, when all other listeners have handled the event.</summary>
    private void RefreshInNextFrame() => Stage.Post(Refresh);

    protected override void OnDestroy() => Stage.Scenes.Loaded -= OnSceneWasLoaded;

    private void SlideIn(bool immediate)
    {
        Refresh();
        panel.Active = true;
        isVisible = true;
        DoubleClickGuard.Protect(panel);
        sceneMask.Touchable = true;
        Slide(ShownX, maskAlpha: 1, immediate);
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideClose);
    }

    private void SlideOut(bool immediate)
    {
        sceneMask.Touchable = false;
        Slide(HiddenX, maskAlpha: 0, immediate, onArrived: () =>
        {
            panel.Active = false;
            isVisible = false;
        });
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideShow);
    }

    /// <summary>Moves the panel to a horizontal position, and fades the mask that covers the scene.</summary>
    private void Slide(float x, float maskAlpha, bool immediate, Action? onArrived = null)
    {
        isSliding = !immediate;
        if (immediate)
        {
            content.X = x;
            sceneMask.Alpha = maskAlpha;
            onArrived?.Invoke();
            return;
        }
        var startX = content.X;
        var startAlpha = sceneMask.Alpha;
        slideTween = panel.TweenValue(0, 1, SlideDuration, progress =>
        {
            content.X = float.Lerp(startX, x, progress);
            sceneMask.Alpha = float.Lerp(startAlpha, maskAlpha, progress);
        }).Ease(Ease.CubicOut).Then(() =>
        {
            isSliding = false;
            onArrived?.Invoke();
        });
    }

    private void OnSceneWasLoaded(string sceneName, bool onTop) => UpdateBottomButton();

    /// <summary>Leaves the scene: from the map to the title, and from anywhere else to the map.</summary>
    private void BottomButtonClick()
    {
        if (GetBottomButtonText() is null) return;
        var scene = Stage.Scenes.Active;
        var isMapOfAnotherMode = scene != SceneNames.Map && scene == PlayMode.FindByScene(scene)?.Map;
        StaticUI.Instance.ShowSetting(show: false, immediate: true);
        LevelMaster.Instance.OrNull()?.gamePtr.UpLoadNotLevelPassEvent();
        if (scene == SceneNames.Map) AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Login);
        else if (isMapOfAnotherMode) AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        // If the player is in a level, this event makes the current game mode leave the level.
        EventDispatcher.TriggerEvent(GlobalEvents.SettingPanelBottomButtonClick);
    }

    /// <summary>Returns the button's text; null if the current scene doesn't show the button.</summary>
    private static string? GetBottomButtonText() => Stage.Scenes.Active switch
    {
        SceneNames.Login or SceneNames.Init => null,
        SceneNames.Map => "To the title",
        _ => "To the map",
    };
}
