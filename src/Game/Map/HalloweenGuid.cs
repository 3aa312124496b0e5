namespace Quillet.Game;

/// <summary>
/// Points at a door that has just opened, or at something else to touch: all else is dark, and a hand taps on it. A touch on it does what
/// that always does; one anywhere else ends the guide, and so does the back key. It never outlives what it points at.
/// </summary>
public sealed class HalloweenGuid(Button item, string text, bool onPanel, Picture? shape, bool fromRoad) : Component
{
    private const float Arrival = 0.9f, RollTime = 0.3f, Glance = 0.7f, Room = 16;

    private readonly Spotlight mask = new();
    private readonly GuideHand hand = new();
    /// <summary>The one on which the thing lies, if it does on any.</summary>
    private readonly Dialog? dialog = DialogController.instance?.current;

    /// <summary>Whoever was about to touch something else has read it by then.</summary>
    private bool isSeen;

    private bool IsCovered => DialogController.instance?.current != dialog || StaticUI.Instance.IsSettingShowing() || TestAdLibrary.IsShowing;

    /// <param name="text">What is behind the door.</param>
    /// <param name="onPanel">The door is on a panel that has just opened.</param>
    /// <param name="shape">The light around what can't be read without the ground that it lies on; none lights the thing alone.</param>
    /// <param name="fromRoad">The road has opened it: first a light flies there, and no banner shines in the dark.</param>
    public static void StartHalloweenGuid(Button item, string text, bool onPanel = false, Picture? shape = null, bool fromRoad = false)
    {
        Node canvas = item;
        while (canvas is not Canvas && canvas.Parent is { } above) canvas = above;
        canvas.Add(new Node(nameof(HalloweenGuid)) { Anchor = Anchor.Fill, Components = [new HalloweenGuid(item, text, onPanel, shape, fromRoad)] });
    }

    protected override void OnStart()
    {
        StaticUI.Instance.isUserGuideShowing = true;
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideClose);
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.hppp, OnBack);
        StartCoroutine(Arrive());
    }

    protected override void OnUpdate()
    {
        // It comes only once, so nobody leaves before it. Whatever has opened over it can be touched.
        Node.Touchable = !mask.IsOn && !IsCovered;
        if (!item.Exists() || !item.ActiveInHierarchy || (isSeen && Stage.Input.WasPointerPressed && !Stage.Input.IsPointerOver(item))) End();
    }

    protected override void OnDestroy()
    {
        item.Click -= End;
        if (fromRoad && mask.IsOn) EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
        StaticUI.Instance.OrNull()?.isUserGuideShowing = false;
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideShow);
        AppFacade.Instance.GetKeyEventManager.OrNull()?.RemoveBackPressListener(KeyEventManager.Priority.hppp, OnBack);
    }

    private IEnumerator<Wait> Arrive()
    {
        yield return Wait.Seconds(Arrival);
        // In a list it may lie further down.
        for (var above = item.Parent; above is not null; above = above.Parent)
            if (above is Scroller list) list.ScrollTo(item, RollTime);
        yield return Wait.Seconds(RollTime);
        if (fromRoad) yield return Wait.For(SendLight());
        // Whoever has gone to the shop meanwhile would end it there, unseen.
        yield return Wait.Until(() => !IsCovered);
        Show();
        yield return Wait.Seconds(Glance);
        isSeen = true;
    }

    private IEnumerator<Wait> SendLight()
    {
        var light = (Particles)Node.Add(CellEffects.CreateTrail());
        (light.Rate, light.Lifetime, light.PieceSize) = (120, (0.3f, 0.7f), (24, 64));
        var (start, end) = (light.WorldPosition, item.WorldPosition);
        yield return Wait.For(light.FollowPathInWorld([CUtils.GetMiddlePoint(start, end, -0.8f), end], 0.7f).Ease(Ease.QuadInOut));
        light.Rate = 0;
        Sound.instance?.Play(Sound.Others.ExtraCollect, 1);
        item.PunchScale((0.3f, 0.3f), 0.4f, 2);
        yield return Wait.Seconds(0.5f);
    }

    private void Show()
    {
        // Whoever has opened a panel meanwhile knows their way.
        if (StaticUI.Instance.isMapSidebarShowing != onPanel)
        {
            End();
            return;
        }
        item.Click += End;
        if (fromRoad) EventDispatcher.TriggerEvent(GlobalEvents.HideBanner);
        Node.Add(mask);
        mask.Show(new Hole(item, shape, shape is null ? Room : 0, IsInteractable: true));
        var board = Node.Add(new GuideBoard(text, confirms: false) { TouchThrough = true });
        board.PointAt(item, 24, below: true);
        board.Get<Animator>()!.Play("show");
        if (shape is null) Node.Add(HighlightCopy.Create(item));
        Node.Add(hand);
        hand.TapOn(item);
    }

    private bool OnBack()
    {
        if (!mask.IsOn) return false;
        End();
        return true;
    }

    private void End() => Node.Destroy();
}
