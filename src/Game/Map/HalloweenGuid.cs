namespace Quillet.Game;

/// <summary>
/// A tutorial that points at a button, usually that of a newly unlocked feature, and dims everything else. A click on the button works as usual; any other
/// click or the back key only ends the tutorial.
/// </summary>
public sealed class HalloweenGuid(Button button, string text, bool isOnSidebar, Picture? shape, bool isUnlockedByProgress) : Component
{
    private const float StartDelay = 0.9f, ScrollDuration = 0.3f;

    /// <summary>Seconds before a click outside the button can end the tutorial. Earlier clicks were meant for something else.</summary>
    private const float MinShowDuration = 0.7f;

    private const float HoleMargin = 16;

    private readonly Spotlight spotlight = new();
    private readonly GuideHand hand = new();

    /// <summary>The dialog that contains the button; null if the button isn't in a dialog.</summary>
    private readonly Dialog? dialog = DialogController.Instance?.Current;

    /// <summary>Whether the tutorial has been visible for <see cref="MinShowDuration"/>.</summary>
    private bool canEndByClick;

    private bool IsCovered => DialogController.Instance?.Current != dialog || StaticUI.Instance.IsSettingShowing() || TestAdLibrary.IsShowing;

    /// <summary>Starts a tutorial that points at a button.</summary>
    /// <param name="text">Explains the feature behind the button.</param>
    /// <param name="isOnSidebar">Whether the button is on a panel of the sidebar.</param>
    /// <param name="shape">The shape of the area that isn't dimmed. Null for the button alone.</param>
    /// <param name="isUnlockedByProgress">
    /// Whether progress on the map has unlocked the feature. A light then flies to the button first, and the banner ad is hidden.
    /// </param>
    public static void StartHalloweenGuid(Button button, string text, bool isOnSidebar = false, Picture? shape = null, bool isUnlockedByProgress = false)
    {
        Node canvas = button;
        while (canvas is not Canvas && canvas.Parent is { } parent) canvas = parent;
        var guide = new HalloweenGuid(button, text, isOnSidebar, shape, isUnlockedByProgress);
        canvas.Add(new Node(nameof(HalloweenGuid)) { Anchor = Anchor.Fill, Components = [guide] });
    }

    protected override void OnStart()
    {
        StaticUI.Instance.isUserGuideShowing = true;
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideClose);
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.Overlay, OnBack);
        StartCoroutine(ShowWhenReady());
    }

    protected override void OnUpdate()
    {
        // Block clicks until the tutorial is visible, so that the player can't leave the map and miss it. Dialogs that cover the map stay usable.
        Node.Touchable = !spotlight.IsOn && !IsCovered;
        var isButtonGone = !button.Exists() || !button.ActiveInHierarchy;
        if (isButtonGone || (canEndByClick && HasClickedElsewhere())) End();
    }

    protected override void OnDestroy()
    {
        button.Click -= End;
        if (isUnlockedByProgress && spotlight.IsOn) EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
        StaticUI.Instance.OrNull()?.isUserGuideShowing = false;
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideShow);
        AppFacade.Instance.GetKeyEventManager.OrNull()?.RemoveBackPressListener(KeyEventManager.Priority.Overlay, OnBack);
    }

    private bool HasClickedElsewhere() => Stage.Input.WasPointerPressed && !Stage.Input.IsPointerOver(button);

    /// <summary>Scrolls to the button, and shows the tutorial as soon as nothing covers the map.</summary>
    private IEnumerator<Wait> ShowWhenReady()
    {
        yield return Wait.Seconds(StartDelay);
        ScrollToButton();
        yield return Wait.Seconds(ScrollDuration);
        if (isUnlockedByProgress) yield return Wait.For(FlyLightToButton());
        // Wait until no dialog covers the map. Otherwise, a click in the dialog would end the tutorial before the player has seen it.
        yield return Wait.Until(() => !IsCovered);
        Show();
        yield return Wait.Seconds(MinShowDuration);
        canEndByClick = true;
    }

    /// <summary>Scrolls the lists that contain the button, so that the button is visible.</summary>
    private void ScrollToButton()
    {
        for (var parent = button.Parent; parent is not null; parent = parent.Parent)
            if (parent is Scroller list) list.ScrollTo(button, ScrollDuration);
    }

    /// <summary>Lets a light fly from the middle of the screen to the button.</summary>
    private IEnumerator<Wait> FlyLightToButton()
    {
        var light = (Particles)Node.Add(CellEffects.CreateTrail());
        light.Rate = 120;
        light.Lifetime = (0.3f, 0.7f);
        light.ParticleSize = (24, 64);
        var end = button.WorldPosition;
        var middle = CUtils.GetMiddlePoint(light.WorldPosition, end, -0.8f);
        yield return Wait.For(light.FollowPathInWorld([middle, end], 0.7f).Ease(Ease.QuadInOut));
        light.Rate = 0;
        Sound.Instance?.Play(Sound.Others.ExtraCollect, 1);
        button.PunchScale((0.3f, 0.3f), 0.4f, 2);
        yield return Wait.Seconds(0.5f);
    }

    private void Show()
    {
        // During the delay, the player may have opened or closed a panel, so that the button is no longer visible.
        if (StaticUI.Instance.isMapSidebarShowing != isOnSidebar)
        {
            End();
            return;
        }
        button.Click += End;
        if (isUnlockedByProgress) EventDispatcher.TriggerEvent(GlobalEvents.HideBanner);
        Node.Add(spotlight);
        var margin = shape is null ? HoleMargin : 0;
        spotlight.Show(new SpotlightHole(button, shape, margin, IsInteractable: true));
        var board = Node.Add(new GuideBoard(text, hasButton: false) { IgnoresPointer = true });
        board.PointAt(button, 24, below: true);
        board.Get<Animator>()!.Play("show");
        if (shape is null) Node.Add(HighlightCopy.Create(button));
        Node.Add(hand);
        hand.TapOn(button);
    }

    private bool OnBack()
    {
        if (!spotlight.IsOn) return false;
        End();
        return true;
    }

    private void End() => Node.Destroy();
}
