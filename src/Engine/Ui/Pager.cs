namespace Quillet.Engine;

/// <summary>Pages side by side, or below each other, that the player turns by dragging, flicking or with the wheel.</summary>
public class Pager : Scroller
{
    /// <summary>
    /// In seconds. Wheel events in the same direction with shorter pauses between them belong to one swipe on a touchpad, or one turn of a mouse wheel.
    /// </summary>
    private const double MaxSwipePause = 0.075;

    /// <summary>In seconds. A swipe's events get stronger for this long at most, and weaker after that.</summary>
    private const double SwipeRiseTime = 0.3;

    private int currentPage;

    /// <summary>The size of the pager when its pages were last arranged.</summary>
    private Vec2 arrangedSize;

    private int arrangedCount;

    private double lastWheelTime = double.MinValue;
    private int lastWheelDirection;

    /// <summary>When the wheel last turned a page.</summary>
    private double lastWheelTurnTime = double.MinValue;

    /// <summary>The strength of the weakest wheel event since the swipe began to fade.</summary>
    private float weakestWheelStep;

    public Pager() => Direction = ScrollDirection.Horizontal;

    /// <summary>All pages get the size of the pager.</summary>
    public IReadOnlyList<Node> Pages
    {
        get => Content.Children;
        init
        {
            foreach (var page in value) Content.Add(page);
        }
    }

    /// <summary>The page that is shown, or the one that the pager is moving to. Setting it shows the page without an animation.</summary>
    public int Page
    {
        get => currentPage;
        set => TurnTo(value, seconds: 0);
    }

    public Action<int>? PageChanged { get; set; }

    /// <summary>Called when the player tries to turn beyond the first page (false) or the last (true).</summary>
    public Action<bool>? EdgeReached { get; set; }

    /// <summary>In units per second. The page turns if the player releases it at a higher speed.</summary>
    public float FlickSpeed { get; set; } = 300;

    /// <summary>The share of a page's length by which the player has to drag to turn it.</summary>
    public float TurnThreshold { get; set; } = 0.5f;

    /// <summary>Does nothing if there is no such page.</summary>
    public void TurnTo(int page, float seconds = 0.4f)
    {
        if (page < 0 || page >= Pages.Count) return;
        // Set before scrolling, because scrolling may first arrange new pages, which resets the offset to that of the current page.
        SetPage(page);
        if (seconds > 0) ScrollTo(GetPageOffset(page), seconds);
        else Offset = GetPageOffset(page);
    }

    public void Next() => TurnTo(currentPage + 1);
    public void Back() => TurnTo(currentPage - 1);

    protected override void OnContentPlaced()
    {
        if (arrangedSize == RealSize && arrangedCount == Pages.Count) return;
        arrangedSize = RealSize;
        arrangedCount = Pages.Count;
        Content.Size = arrangedSize + AlongMainAxis(GetMainAxis(arrangedSize) * (arrangedCount - 1));
        for (var i = 0; i < Pages.Count; i++)
        {
            var page = Pages[i];
            var offset = GetPageOffset(i);
            page.Anchor = Anchor.TopLeft;
            page.Size = arrangedSize;
            page.Position = (offset.X + page.Pivot.X * arrangedSize.X, -offset.Y - (1 - page.Pivot.Y) * arrangedSize.Y);
        }
        if (!IsDragged) Offset = GetPageOffset(currentPage);
    }

    protected override void OnReleased()
    {
        var distance = GetMainAxis(DragDistance);
        var speed = GetMainAxis(Velocity);
        var pageLength = GetMainAxis(RealSize);
        if (Math.Abs(speed) > FlickSpeed) TurnBy(Math.Sign(speed));
        else if (Math.Abs(distance) <= pageLength * TurnThreshold) TurnBy(0);
        else
        {
            // A slow drag may lead over several pages.
            var pageCount = Math.Max((int)MathF.Round(Math.Abs(distance) / pageLength), 1);
            TurnBy(Math.Sign(distance) * pageCount);
        }
    }

    /// <summary>
    /// Turns one page per swipe. A touchpad reports a swipe as many events, which go on after the fingers have left it and get weaker and weaker.
    /// An event that is much stronger again belongs to the next swipe.
    /// </summary>
    protected override void OnWheel(float steps)
    {
        var now = Stage.Clock.RealTime;
        var direction = Math.Sign(steps);
        var strength = Math.Abs(steps);
        // In a long frame, the event may have happened right at the beginning.
        var pause = now - Stage.Clock.RealDelta - lastWheelTime;
        var continuesLastSwipe = pause < MaxSwipePause && direction == lastWheelDirection;
        var isFading = now - lastWheelTurnTime >= SwipeRiseTime;
        lastWheelTime = now;
        lastWheelDirection = direction;
        var isMuchStronger = strength > Math.Max(1, weakestWheelStep * 3);
        var isNewSwipe = !continuesLastSwipe || (isFading && isMuchStronger);
        if (isNewSwipe)
        {
            lastWheelTurnTime = now;
            weakestWheelStep = strength;
            TurnBy(-direction);
        }
        else weakestWheelStep = isFading ? Math.Min(weakestWheelStep, strength) : strength;
    }

    /// <summary>Returns the <see cref="Scroller.Offset"/> at which a page is shown.</summary>
    private Vec2 GetPageOffset(int page) => AlongMainAxis(page * GetMainAxis(RealSize));

    /// <summary>Lets the pager spring to another page, or back to the current one if the number is 0.</summary>
    /// <param name="pageCount">Negative to turn back.</param>
    private void TurnBy(int pageCount)
    {
        var page = Math.Clamp(currentPage + pageCount, 0, Pages.Count - 1);
        SpringTo(GetPageOffset(page));
        if (page == currentPage && pageCount != 0) EdgeReached?.Invoke(pageCount > 0);
        SetPage(page);
    }

    private void SetPage(int page)
    {
        if (page == currentPage) return;
        currentPage = page;
        PageChanged?.Invoke(page);
    }
}
