namespace Quillet.Game.Postcards;

/// <summary>
/// The paper plane on the journey's map, which circles the player's level. To fly to another level, the plane waits until its nose points there. It then
/// leaves the circle, and arrives at the same point of the next circle.
/// </summary>
public sealed class GoldPigMapPlane : Component
{
    /// <summary>In degrees per second.</summary>
    private const float CircleSpeed = 130;

    /// <summary>
    /// In units per second. A long flight takes more than <see cref="MinFlightDuration"/>, so that the plane doesn't fly faster than this.
    /// </summary>
    private const float MaxFlightSpeed = 900;

    /// <summary>How long a flight takes at least, in seconds.</summary>
    private const float MinFlightDuration = 0.55f;

    private const float Radius = 112;

    /// <summary>The centre of the circle. During a flight, the circle moves with the plane.</summary>
    private Vec2 center;

    /// <summary>The centre of the next circle while the plane waits to leave the present one.</summary>
    private Vec2? nextCenter;

    /// <summary>The plane's position on the circle in degrees, which is also its rotation.</summary>
    private float angle;

    private Action? arrivalCallback;

    /// <summary>Whether the plane is visible and flies in a circle, not to another level.</summary>
    public bool IsCircling { get; private set; }

    public static Node Create()
    {
        var plane = new GoldPigMapPlane();
        return new Node("Plane")
        {
            Active = false, IgnoresPointer = true,
            Children = [new Trail(plane), new Panel("Paper") { Picture = "postcards/plane", Size = (104, 108) }],
            Components = [plane],
        };
    }

    /// <summary>Shows the plane and lets it fly in circles around a position.</summary>
    public void StartRotate(Vec2 position)
    {
        center = position;
        angle = 0;
        nextCenter = null;
        IsCircling = true;
        Node.Active = true;
        UpdatePosition();
    }

    /// <summary>Hides the plane.</summary>
    public void StopRotate()
    {
        IsCircling = false;
        Node.Active = false;
    }

    /// <summary>Lets the plane fly to another position as soon as its nose points there.</summary>
    /// <param name="onArrived">Called when the plane has arrived.</param>
    public void FlyTo(Vec2 position, Action? onArrived = null)
    {
        nextCenter = position;
        arrivalCallback = onArrived;
    }

    /// <summary>Shows the plane and lets it fly from one position to another at once.</summary>
    public void FirstFlyIn(Vec2 start, Vec2 position, Action? onArrived = null)
    {
        StartRotate(start);
        FlyTo(position, onArrived);
        angle = GetDepartureAngle(position);
        Leave();
    }

    protected override void OnUpdate()
    {
        if (!IsCircling) return;
        var step = CircleSpeed * Stage.Clock.Delta;
        var angleToDeparture = nextCenter is { } target ? GetAngleTo(GetDepartureAngle(target)) : float.PositiveInfinity;
        if (angleToDeparture <= step)
        {
            // Turns exactly to the departure point, so that the plane leaves the circle at the same point at any frame rate.
            angle += angleToDeparture;
            Leave();
        }
        else angle = (angle + step) % 360;
        UpdatePosition();
    }

    /// <summary>Returns how many degrees the plane still has to turn to the left until it reaches an angle, from 0 to 360.</summary>
    private float GetAngleTo(float targetAngle) => (targetAngle - angle + 720) % 360;

    /// <summary>Returns the angle on the circle at which the plane's nose points to a position.</summary>
    private float GetDepartureAngle(Vec2 position)
    {
        var direction = MathF.Atan2(position.Y - center.Y, position.X - center.X) * (180 / MathF.PI);
        // The nose points 90 degrees further than the plane's angle on the circle. Adding 270 is the same as subtracting 90, but never negative.
        return (direction + 270) % 360;
    }

    /// <summary>Lets the plane leave the circle and fly to the next one.</summary>
    private void Leave()
    {
        var oldCenter = center;
        var newCenter = nextCenter!.Value;
        IsCircling = false;
        nextCenter = null;
        UpdatePosition();
        var duration = Math.Max(MinFlightDuration, Vec2.Distance(oldCenter, newCenter) / MaxFlightSpeed);
        this.TweenValue(0, 1, duration, share =>
        {
            center = Vec2.Lerp(oldCenter, newCenter, share);
            UpdatePosition();
        }).Ease(Ease.SineInOut).Then(Arrive);
    }

    private void Arrive()
    {
        IsCircling = true;
        var callback = arrivalCallback;
        arrivalCallback = null;
        callback?.Invoke();
    }

    private void UpdatePosition()
    {
        var (sin, cos) = MathF.SinCos(angle * (MathF.PI / 180));
        Node.Position = center + new Vec2(cos, sin) * Radius;
        Node.Rotation = angle;
    }

    /// <summary>The white trail behind the plane. It is only shown on the circle, and gets fainter towards its end.</summary>
    private sealed class Trail(GoldPigMapPlane plane) : Node("Trail")
    {
        private const int SegmentCount = 24, ShadeCount = 6;

        /// <summary>In degrees on the circle. The trail begins a little behind the plane.</summary>
        private const float SegmentAngle = 11, StartAngle = 20;

        protected override void Draw(Painter painter, Vec2 size)
        {
            if (!plane.IsCircling) return;
            Span<Vec2> points = stackalloc Vec2[SegmentCount + 1];
            for (var i = 0; i <= SegmentCount; i++) points[i] = GetPoint(i);
            // Draws transparent lines of different lengths on top of each other, so that the trail is brightest near the plane.
            for (var shade = 1; shade <= ShadeCount; shade++)
            {
                var segments = SegmentCount * shade / ShadeCount;
                painter.DrawStroke(points[..(segments + 1)], 8, Color.White.Fade(0.17f));
            }
        }

        /// <summary>
        /// Returns a point of the trail relative to the plane. The trail rotates with the plane, so the centre of the circle is always on its left.
        /// </summary>
        private static Vec2 GetPoint(int index)
        {
            var (sin, cos) = MathF.SinCos(-(index * SegmentAngle + StartAngle) * (MathF.PI / 180));
            return new(Radius * (cos - 1), Radius * sin);
        }
    }
}
