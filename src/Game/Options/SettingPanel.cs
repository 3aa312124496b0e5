using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The panel with the settings, which slides in from the left. The player can open it on the title screen, on the main map, in crossword levels and in the
/// endless game of blocks. A button at its bottom leaves the scene.
/// </summary>
public sealed class SettingPanel : BasePanel
{
    private const float Width = 500;

    /// <summary>The panel's horizontal position while it is open. Its round corners on the left are outside the window.</summary>
    private const float ShownX = -70;

    /// <summary>The panel's horizontal position while it is closed.</summary>
    private const float HiddenX = ShownX - Width - 80;

    private const float SlideDuration = 0.5f;

    /// <summary>Contains the panel and the mask behind it. Only active while they are visible.</summary>
    private readonly Node root;

    /// <summary>Darkens the scene. A click on it closes the panel.</summary>
    private readonly Button mask;

    private readonly Panel card;
    private readonly SettingsMenu menu = new() { Anchor = Top, Pivot = (0.5f, 1), Y = -150 };
    private readonly Button bottomButton;
    private readonly Label versionText = new() { TextSize = Theme.Small, Color = Theme.SoftInk, Anchor = Bottom, Y = 30 };

    private Tween? slideTween;
    private bool isVisible;
    private bool isSliding;

    public SettingPanel()
    {
        mask = new Button { Name = "OverMask", Anchor = Fill, Color = Theme.Dimmer, Alpha = 0, Click = CloseSetting };
        bottomButton = new Button(Theme.Blue, "")
        {
            Name = "BottomButton", Anchor = Bottom, Y = 118, Width = SettingsMenu.RowWidth, Click = LeaveScene,
        };
        card = CreateCard();
        root = new Node("Panel") { Anchor = Fill, Active = false, Children = [mask, card] };
    }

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

    protected override void OnCreate() => Node.Add(root);

    protected override void OnStart()
    {
        Stage.Scenes.Loaded += OnSceneLoaded;
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookLoginedSuccessful, RefreshInNextFrame);
        EventDispatcher.AddEventListener(GlobalEvents.SignedOutElsewhere, RefreshInNextFrame);
        card.X = HiddenX;
    }

    protected override void OnDestroy() => Stage.Scenes.Loaded -= OnSceneLoaded;

    private Panel CreateCard() => new("Content")
    {
        Picture = "ui/card-plain", Anchor = new((0, 0), (0, 1)), Pivot = (0, 0.5f), Size = (Width - ShownX + 20, 56), X = HiddenX, Touchable = true,
        Children = [
            // The part of the card that is inside the window
            new Node
            {
                Anchor = Fill, Size = (ShownX - 20, -56), X = -ShownX / 2 - 10,
                Children = [new Ribbon("Settings", Theme.Coral) { Anchor = Top, Y = -74, Width = Width - 20 }, menu, bottomButton, versionText],
            },
            new Button
            {
                Name = "Close", Picture = Theme.Blue.Round, Icon = "ui/close", IconSize = 40, Size = (84, 84),
                Anchor = TopRight, Position = (-26, -96), Click = CloseSetting,
            },
        ],
    };

    private void Refresh()
    {
        menu.Refresh();
        versionText.Text = $"version {PlatformUtil.GetVersionName()}";
        UpdateBottomButton();
    }

    /// <summary>Refreshes the panel in the next frame, when all other listeners have handled the event.</summary>
    private void RefreshInNextFrame() => Stage.Post(Refresh);

    // ---- sliding ----

    private void SlideIn(bool immediate)
    {
        Refresh();
        root.Active = true;
        isVisible = true;
        DoubleClickGuard.Protect(root);
        mask.Touchable = true;
        Slide(ShownX, maskAlpha: 1, immediate);
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideClose);
    }

    private void SlideOut(bool immediate)
    {
        mask.Touchable = false;
        Slide(HiddenX, maskAlpha: 0, immediate, onArrived: () =>
        {
            root.Active = false;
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
            card.X = x;
            mask.Alpha = maskAlpha;
            onArrived?.Invoke();
            return;
        }
        var startX = card.X;
        var startAlpha = mask.Alpha;
        slideTween = root.TweenValue(0, 1, SlideDuration, progress =>
        {
            card.X = float.Lerp(startX, x, progress);
            mask.Alpha = float.Lerp(startAlpha, maskAlpha, progress);
        }).Ease(Ease.CubicOut).Then(() =>
        {
            isSliding = false;
            onArrived?.Invoke();
        });
    }

    // ---- the button that leaves the scene ----

    private void OnSceneLoaded(string sceneName, bool onTop) => UpdateBottomButton();

    private void UpdateBottomButton()
    {
        var text = GetBottomButtonText();
        bottomButton.Active = text is not null;
        if (text is not null) bottomButton.Text = text;
    }

    /// <summary>Returns the button's text; null if the current scene doesn't show the button.</summary>
    private static string? GetBottomButtonText() => Stage.Scenes.Active switch
    {
        SceneNames.Login or SceneNames.Init => null,
        SceneNames.Map => "To the title",
        _ => "To the map",
    };

    /// <summary>Leaves the scene: from the map to the title, and from anywhere else to the map.</summary>
    private void LeaveScene()
    {
        if (GetBottomButtonText() is null) return;
        var scene = Stage.Scenes.Active;
        // At the moment, the player can't open the settings on the maps of other modes.
        var isMapOfAnotherMode = scene != SceneNames.Map && scene == PlayMode.FindByScene(scene)?.Map;
        StaticUI.Instance.ShowSetting(show: false, immediate: true);
        LevelMaster.Instance.OrNull()?.gamePtr.UpLoadNotLevelPassEvent();
        if (scene == SceneNames.Map) LoadScene(SceneNames.Login);
        else if (isMapOfAnotherMode) LoadScene(SceneNames.Map);
        // If the player is in a level, this event makes the current game mode leave the level.
        EventDispatcher.TriggerEvent(GlobalEvents.SettingPanelBottomButtonClick);
    }

    private static void LoadScene(string scene) => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(scene);
}
