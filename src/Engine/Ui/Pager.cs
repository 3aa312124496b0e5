namespace Quillet.Engine;

/// <summary>Pages side by side (or below each other) that come to rest one at a time.</summary>
public class Pager : Scroller
{
    /// <summary>What the wheel tells sooner after the last time belongs to the same push of it, or the same swipe over a touchpad.</summary>
    private const double Same = 0.075;
    /// <summary>A swipe grows stronger for no longer than this.</summary>
    private const double Rise = 0.3;

    private Vec2 laidFor;
    private int laidCount;
    private int page;
    private double wheeled = double.MinValue, turned = double.MinValue;
    private int wheelWay;
    /// <summary>How weak the swipe has become since it turned a page.</summary>
    private float weakest;

    public Pager() => Direction = ScrollDirection.Horizontal;

    /// <summary>Each gets the pager's own size.</summary>
    public IReadOnlyList<Node> Pages
    {
        get => Content.Children;
        init
        {
            foreach (var each in value) Content.Add(each);
        }
    }

    /// <summary>The page that is shown or on its way. Setting it turns there at once.</summary>
    public int Page
    {
        get => page;
        set => TurnTo(value, 0);
    }

    public Action<int>? PageChanged { get; set; }
    /// <summary>The player tried to go on past the first page (false) or the last (true).</summary>
    public Action<bool>? EdgeReached { get; set; }

    /// <summary>Let go faster than this, in units a second, it turns.</summary>
    public float FlickSpeed { get; set; } = 300;
    /// <summary>Dragged further than this share of a page, it turns.</summary>
    public float TurnThreshold { get; set; } = 0.5f;

    /// <summary>Does nothing for a page that isn't there.</summary>
    public void TurnTo(int page, float seconds = 0.4f)
    {
        if (page < 0 || page >= Pages.Count) return;
        // First: pages that are only laid out now come to rest on it.
        SetPage(page);
        if (seconds > 0) ScrollTo(PlaceOf(page), seconds);
        else Offset = PlaceOf(page);
    }

    public void Next() => TurnTo(page + 1);
    public void Back() => TurnTo(page - 1);

    private Vec2 PlaceOf(int page) => AlongMainAxis(page * GetMainAxis(RealSize));

    protected override void OnContentPlaced()
    {
        if (laidFor == RealSize && laidCount == Pages.Count) return;
        (laidFor, laidCount) = (RealSize, Pages.Count);
        Content.Size = laidFor + AlongMainAxis(GetMainAxis(laidFor) * (laidCount - 1));
        for (var i = 0; i < Pages.Count; i++)
        {
            var (each, at) = (Pages[i], PlaceOf(i));
            (each.Anchor, each.Size) = (Anchor.TopLeft, laidFor);
            each.Position = (at.X + each.Pivot.X * laidFor.X, -at.Y - (1 - each.Pivot.Y) * laidFor.Y);
        }
        if (!Held) Offset = PlaceOf(page);
    }

    protected override void OnReleased()
    {
        var (way, speed, size) = (GetMainAxis(DragDelta), GetMainAxis(Velocity), GetMainAxis(RealSize));
        if (Math.Abs(speed) > FlickSpeed) Settle(Math.Sign(speed));
        // A slow drag may lead over several pages, and rests on the nearest.
        else Settle(Math.Abs(way) > size * TurnThreshold ? Math.Sign(way) * Math.Max((int)MathF.Round(Math.Abs(way) / size), 1) : 0);
    }

    /// <summary>
    /// One push turns one page. A touchpad tells of one in many parts, and goes on after the fingers have left, more and more weakly: what is much
    /// stronger again is the next.
    /// </summary>
    protected override void OnWheel(float steps)
    {
        var (now, way, force) = (Stage.Clock.RealTime, Math.Sign(steps), Math.Abs(steps));
        // What a long frame tells may have come at its beginning.
        var (goesOn, fades) = (now - Stage.Clock.RealDelta - wheeled < Same && way == wheelWay, now - turned >= Rise);
        (wheeled, wheelWay) = (now, way);
        if (!goesOn || (fades && force > Math.Max(1, weakest * 3)))
        {
            (turned, weakest) = (now, force);
            Settle(-way);
        }
        else weakest = fades ? Math.Min(weakest, force) : force;
    }

    private void Settle(int turn)
    {
        var to = Math.Clamp(page + turn, 0, Pages.Count - 1);
        SpringTo(PlaceOf(to));
        if (to == page && turn != 0) EdgeReached?.Invoke(turn > 0);
        SetPage(to);
    }

    private void SetPage(int to)
    {
        if (to == page) return;
        page = to;
        PageChanged?.Invoke(to);
    }
}
