namespace Quillet.Game;

/// <summary>The side panel with the settings, which slides in from the left over any scene.</summary>
public sealed partial class SettingPanel : BasePanel
{
    private const float SlideTime = 0.5f;

    private Tween? moveTweener;

    /// <summary>From the first frame on its way in to the last on its way out.</summary>
    public bool isShowing { get; private set; }
    public bool isAnimPlaying { get; private set; }

    public bool IsShowing() => isShowing;
    public bool IsAnimPlaying() => isAnimPlaying;

    /// <summary>Asked to come while it is in, it goes.</summary>
    public void ShowOrHide(bool showOrHide, bool immediate)
    {
        var comes = showOrHide && !isShowing;
        EventDispatcher.TriggerEvent(GlobalEvents.OnSettingSlideShow, comes);
        moveTweener?.Kill();
        if (comes) SlideIn(immediate);
        else SlideOut(immediate);
    }

    public void CloseSetting() => StaticUI.Instance.ShowSetting(false, false);

    protected override void OnStart()
    {
        Stage.Scenes.Loaded += OnSceneWasLoaded;
        foreach (var change in new[] { GlobalEvents.FaceBookLoginedSuccessful, GlobalEvents.SignedOutElsewhere })
            EventDispatcher.AddEventListener(change, RefreshSoon);
        content.X = Outside;
    }

    /// <summary>Once everybody has heard who is signed in.</summary>
    private void RefreshSoon() => Stage.Post(Refresh);

    protected override void OnDestroy() => Stage.Scenes.Loaded -= OnSceneWasLoaded;

    private void SlideIn(bool immediate)
    {
        Refresh();
        isShowing = panel.Active = true;
        DoubleClickGuard.Protect(panel);
        Slide(Home, 1, immediate, static () => { });
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideClose);
    }

    private void SlideOut(bool immediate)
    {
        OverMask.Touchable = false;
        Slide(Outside, 0, immediate, () => isShowing = panel.Active = false);
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideShow);
    }

    private void Slide(float x, float dim, bool immediate, Action then)
    {
        if (dim > 0) OverMask.Touchable = true;
        isAnimPlaying = !immediate;
        if (immediate)
        {
            (content.X, OverMask.Alpha) = (x, dim);
            then();
            return;
        }
        var (from, alpha) = (content.X, OverMask.Alpha);
        moveTweener = panel.TweenValue(0, 1, SlideTime, share => (content.X, OverMask.Alpha) = (float.Lerp(from, x, share), float.Lerp(alpha, dim, share)))
            .Ease(Ease.CubicOut).Then(() =>
            {
                isAnimPlaying = false;
                then();
            });
    }

    /// <summary>The way out of a scene: from the title there is none.</summary>
    private void OnSceneWasLoaded(string sceneName, bool onTop) => SetWayOut();

    private void BottomButtonClick()
    {
        if (WayOut() is null) return;
        var scene = Stage.Scenes.Active;
        StaticUI.Instance.ShowSetting(false, true);
        LevelMaster.instance.OrNull()?.gamePtr.UpLoadNotLevelPassEvent();
        // A level asks its mode for the way out.
        if (scene == SceneNames.Map) AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Login);
        else if (scene == PlayMode.FindByScene(scene)?.Map) AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        EventDispatcher.TriggerEvent(GlobalEvents.SettingPanelBottomButtonClick);
    }

    private static (Picture Icon, string Text)? WayOut() => Stage.Scenes.Active switch
    {
        SceneNames.Login or SceneNames.Init => null,
        SceneNames.Map => ("ui/home", "To the title"),
        _ => ("ui/back", "To the map"),
    };
}
