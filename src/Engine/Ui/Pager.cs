namespace Quillet.Engine;

/// <summary>Pages side by side or below each other. The player turns them by dragging, with a flick or with the wheel.</summary>
public class Pager : Scroller
{
    private int currentPage;
    private WheelSwipes wheelSwipes = new();

    /// <summary>The size of the pager when its pages were last arranged.</summary>
    private Vec2 arrangedSize;

    private int arrangedCount;

    public Pager() => Direction = ScrollDirection.Horizontal;

    /// <summary>The pages. Each one gets the size of the pager.</summary>
    public IReadOnlyList<Node> Pages
    {
        get => Content.Children;
        init
        {
            foreach (var page in value) Content.Add(page);
        }
    }

    /// <summary>The current page, or the page to which the pager is moving. Setting this shows the page without an animation.</summary>
    public int Page
    {
        get => currentPage;
        set => TurnTo(value, seconds: 0);
    }

    public Action<int>? PageChanged { get; set; }

    /// <summary>Called when the player tries to turn back from the first page (false) or forward from the last page (true).</summary>
    public Action<bool>? EdgeReached { get; set; }

    /// <summary>The page turns if the player releases it at a higher speed than this, in units per second.</summary>
    public float FlickSpeed { get; set; } = 300;

    /// <summary>How far the player must drag a page to turn it, as a share of the page's length.</summary>
    public float TurnThreshold { get; set; } = 0.5f;

    /// <summary>Scrolls to a page. Does nothing if the page doesn't exist.</summary>
    public void TurnTo(int page, float seconds = 0.4f)
    {
        if (page < 0 || page >= Pages.Count) return;
        // The page must be set first. Scrolling may arrange new pages, which moves the content to the current page.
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
        for (var i = 0; i < Pages.Count; i++) PlaceChild(Pages[i], GetPageOffset(i), arrangedSize);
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
            // With a slow drag, the player can move over several pages.
            var pageCount = Math.Max((int)MathF.Round(Math.Abs(distance) / pageLength), 1);
            TurnBy(Math.Sign(distance) * pageCount);
        }
    }

    /// <summary>Turns one page per swipe on a touchpad, or per turn of a mouse wheel.</summary>
    protected override void OnWheel(float steps)
    {
        if (wheelSwipes.Add(steps)) TurnBy(-Math.Sign(steps));
    }

    /// <summary>Returns how far the content must be scrolled to show a page.</summary>
    private Vec2 GetPageOffset(int page) => AlongMainAxis(page * GetMainAxis(RealSize));

    /// <summary>Turns by some pages with an animation. With 0 pages, the current page springs back to its place.</summary>
    /// <param name="pageCount">The number of pages; negative to turn back.</param>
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
