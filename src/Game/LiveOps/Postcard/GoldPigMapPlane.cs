namespace Quillet.Game.Postcards;

/// <summary>
/// The paper plane on the postcard event's map. It circles above the player's level. When the player reaches another level, the plane flies there and
/// circles again.
/// </summary>
public sealed class GoldPigMapPlane : Component
{
    /// <summary>The radius of the circle in which the plane flies.</summary>
    public const float Radius = 112;

    /// <summary>How fast the plane circles, in degrees per second.</summary>
    private const float CircleSpeed = 130;

    /// <summary>
    /// The highest speed of the plane between two levels, in units per second. A long flight therefore takes more than <see cref="MinFlightDuration"/>.
    /// </summary>
    private const float MaxFlightSpeed = 900;

    /// <summary>The minimum duration of a flight to another level, in seconds.</summary>
    private const float MinFlightDuration = 0.55f;

    /// <summary>The centre of the circle in which the plane flies. During a flight to another level, the centre moves with the plane.</summary>
    private Vec2 center;

    /// <summary>Where the plane will circle next. Only set while the plane waits to leave its present circle.</summary>
    private Vec2? nextCenter;

    /// <summary>The plane's position on its circle, in degrees. The plane is rotated by the same angle.</summary>
    private float angle;

    private Action? arrivalCallback;

    /// <summary>Whether the plane is circling. False while it is hidden, and while it flies to another level.</summary>
    public bool IsCircling { get; private set; }

    public static Node Create()
    {
        var plane = new GoldPigMapPlane();
        return new Node("Plane")
        {
            Active = false, IgnoresPointer = true,
            Children = [new PlaneTrail(plane), new Panel("Paper") { Picture = "postcards/plane", Size = (104, 108) }],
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

    /// <summary>Stops the circling and hides the plane.</summary>
    public void StopRotate()
    {
        IsCircling = false;
        Node.Active = false;
    }

    /// <summary>Lets the plane fly to another position. The plane first circles until its nose points there.</summary>
    /// <param name="onArrived">Called when the plane has arrived.</param>
    public void FlyTo(Vec2 position, Action? onArrived = null)
    {
        nextCenter = position;
        arrivalCallback = onArrived;
    }

    /// <summary>Shows the plane and lets it fly from one position to another, without circling first.</summary>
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
        // If the plane has nowhere to fly, this angle is infinite, and the plane keeps circling.
        var angleToDeparture = nextCenter is { } target ? GetAngleTo(GetDepartureAngle(target)) : float.PositiveInfinity;
        if (angleToDeparture <= step)
        {
            // The plane turns exactly to the departure angle. Otherwise it would leave the circle at a different point at each frame rate.
            angle += angleToDeparture;
            Leave();
        }
        else angle = (angle + step) % 360;
        UpdatePosition();
    }

    /// <summary>Returns how many degrees the plane still has to turn to the left to reach an angle, from 0 to 360.</summary>
    private float GetAngleTo(float targetAngle)
    {
        // Two whole turns are added so that the remainder can't be negative.
        const float twoTurns = 720;
        return (targetAngle - angle + twoTurns) % 360;
    }

    /// <summary>Returns the angle on the plane's circle at which its nose points to the given position.</summary>
    private float GetDepartureAngle(Vec2 position)
    {
        var direction = MathF.Atan2(position.Y - center.Y, position.X - center.X) * (180 / MathF.PI);
        // The nose points 90 degrees ahead of the plane's angle on the circle. Adding 270 instead of subtracting 90 keeps the result positive.
        return (direction + 270) % 360;
    }

    /// <summary>Lets the plane leave its circle and fly to the next one.</summary>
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
}
