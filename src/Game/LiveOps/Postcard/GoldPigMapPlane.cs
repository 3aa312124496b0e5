namespace Quillet.Game.Postcards;

/// <summary>
/// The paper plane. It circles the player's level; when it is to fly on, it leaves the circle as its nose points there, and comes to the
/// same place on the next one. Its nose is its upper end.
/// </summary>
public sealed class GoldPigMapPlane : Component
{
    /// <summary>Degrees a second.</summary>
    private const float Turning = 130;
    private const float radius = 112, flyDuration = 0.55f, SlowestFlight = 900;

    private Vec2 center;
    private Vec2? flyTarget;
    private float angle;
    private Action? flyOverCallback;

    public bool IsCircling { get; private set; }

    public static Node Create()
    {
        var plane = new GoldPigMapPlane();
        return new Node("Plane")
        {
            Active = false, TouchThrough = true,
            Children = [new Trail(plane), new Panel("Paper") { Picture = "postcards/plane", Size = (104, 108) }],
            Components = [plane],
        };
    }

    /// <summary>Around a place, in the units of its layer.</summary>
    public void StartRotate(Vec2 place)
    {
        (center, angle, flyTarget, IsCircling) = (place, 0, null, true);
        Node.Active = true;
        Show();
    }

    public void StopRotate() => Node.Active = IsCircling = false;

    /// <summary>To another place, as soon as its nose points there.</summary>
    public void FlyTo(Vec2 place, Action? onFlyOver = null) => (flyTarget, flyOverCallback) = (place, onFlyOver);

    /// <summary>From somewhere outside, without waiting.</summary>
    public void FirstFlyIn(Vec2 from, Vec2 place, Action? onFlyOver = null)
    {
        StartRotate(from);
        FlyTo(place, onFlyOver);
        angle = Heading(place);
        Leave();
    }

    protected override void OnUpdate()
    {
        if (!IsCircling) return;
        var step = Turning * Stage.Clock.Delta;
        // However long a frame is, it leaves at the same point.
        if (flyTarget is { } place && (Heading(place) - angle + 720) % 360 is var way && way <= step)
        {
            angle += way;
            Leave();
        }
        else angle = (angle + step) % 360;
        Show();
    }

    /// <summary>The angle on the circle at which the nose points there.</summary>
    private float Heading(Vec2 place) => (MathF.Atan2(place.Y - center.Y, place.X - center.X) * (180 / MathF.PI) + 270) % 360;

    private void Leave()
    {
        var (from, to) = (center, flyTarget!.Value);
        (IsCircling, flyTarget) = (false, null);
        Show();
        this.TweenValue(0, 1, Math.Max(flyDuration, Vec2.Distance(from, to) / SlowestFlight), share =>
        {
            center = Vec2.Lerp(from, to, share);
            Show();
        }).Ease(Ease.SineInOut).Then(() =>
        {
            IsCircling = true;
            var call = flyOverCallback;
            flyOverCallback = null;
            call?.Invoke();
        });
    }

    private void Show()
    {
        var (sin, cos) = MathF.SinCos(angle * (MathF.PI / 180));
        Node.Position = center + new Vec2(cos, sin) * radius;
        Node.Rotation = angle;
    }

    /// <summary>A white thread behind it, as long as it circles.</summary>
    private sealed class Trail(GoldPigMapPlane plane) : Node("Trail")
    {
        private const int Pieces = 24, Shades = 6;
        private const float Piece = 11, First = 20;

        protected override void Draw(Painter to, Vec2 size)
        {
            if (!plane.IsCircling) return;
            // The node turns with the plane, from which the circle lies to the left.
            Span<Vec2> points = stackalloc Vec2[Pieces + 1];
            for (var i = 0; i <= Pieces; i++) points[i] = At(i);
            for (var shade = 1; shade <= Shades; shade++) to.Stroke(points[..(Pieces * shade / Shades + 1)], 8, Color.White.Fade(0.17f));
        }

        private static Vec2 At(int piece)
        {
            var (sin, cos) = MathF.SinCos(-(piece * Piece + First) * (MathF.PI / 180));
            return new(radius * (cos - 1), radius * sin);
        }
    }
}
