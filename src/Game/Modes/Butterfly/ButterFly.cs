namespace Quillet.Game;

/// <summary>An animated butterfly. Its wings beat slowly while it sits, and fast while it flies with a trail of sparks behind it.</summary>
public sealed class ButterFly : Component
{
    private const float Size = 96, GlowSize = Size * 1.5f;

    // How fast the wings beat, in radians per second.
    private const float RestingSpeed = 1.6f, FlyingSpeed = 26;

    /// <summary>How quickly the wings change from one speed to another.</summary>
    private const float SpeedChangeRate = 5;

    // How far the wings close with each beat, as a fraction of their width. Fast wings close further.
    private const float MinClosing = 0.12f, ExtraClosingInFlight = 0.5f;

    /// <summary>How far a sitting butterfly can be rotated to the left or right, in degrees.</summary>
    private const float MaxTilt = 24;

    /// <summary>How far a flight curves away from the straight line, as a fraction of the distance.</summary>
    private const float FlightCurve = 0.28f;

    private readonly Panel leftWing = CreateWing("ui/wing-left", pivot: 1);
    private readonly Panel rightWing = CreateWing("ui/wing-right", pivot: 0);
    private readonly Panel glow = new("Glow") { Picture = "ui/glow", Color = "#ffc58a", Size = (GlowSize, GlowSize), Alpha = 0.55f };
    private readonly Particles trail = new("Tail")
    {
        Picture = "ui/spark", Tints = [Color.White, "#fff3b0", "#ffd76b"], UsesWorldSpace = true,
        Lifetime = (0.35f, 0.8f), Speed = (10, 70), ParticleSize = (16, 42), SizesOverLifetime = [1, 0], Gravity = (0, -60),
    };
    private float wingPhase = Stage.Random.Between(0f, MathF.Tau);
    private float wingSpeed = RestingSpeed, targetWingSpeed = RestingSpeed;

    public static ButterFly Create()
    {
        var butterfly = new ButterFly();
        var node = new Node("ButterFly")
        {
            Size = (Size, Size), Active = false,
            Children = [butterfly.trail, butterfly.glow, butterfly.leftWing, butterfly.rightWing],
        };
        return node.AddComponent(butterfly);
    }

    /// <summary>Places the butterfly in the middle of a node, without an animation.</summary>
    public void SitOn(Node place, float size)
    {
        Node.SetParent(place, keepWorldPosition: false);
        Node.LocalPosition = Vec2.Zero;
        Node.Scale = Vec2.One * (size / Size);
        Node.Rotation = GetRandomTilt();
        Node.Alpha = 1;
        Node.Active = true;
        FlapSlowly();
    }

    /// <summary>Animates how the butterfly takes off from its cell and becomes larger.</summary>
    /// <param name="layer">The butterfly's new parent, which is drawn above the board.</param>
    public void TakeOff(Node layer, float seconds)
    {
        Node.SetParent(layer, keepWorldPosition: true);
        FlapFast();
        Node.ScaleTo(Node.Scale.X * 1.35f, seconds).Ease(Ease.BackOut);
        Node.RotateTo(0, seconds);
        trail.Burst(8);
    }

    /// <summary>Lets the butterfly fly to a world position, in a curve. It turns in the direction of the flight.</summary>
    /// <param name="size">The butterfly's size on arrival.</param>
    public Tween FlyTo(Vec2 end, float seconds, float size)
    {
        FlapFast();
        trail.Rate = 48;
        var start = Node.WorldPosition;
        var offset = end - start;
        var curveSide = Stage.Random.Between(0, 2) == 0 ? 1 : -1;
        Node.RotateTo(GetFlightRotation(offset), seconds * 0.25f);
        Node.RotateTo(GetRandomTilt(), seconds * 0.25f).Delay(seconds * 0.75f);
        Node.ScaleTo(size / Size, seconds).Ease(Ease.QuadIn);

        var middle = CUtils.GetMiddlePoint(start, end, offset.Length * FlightCurve * curveSide);
        return Node.FollowPathInWorld([middle, end], seconds).Ease(Ease.QuadInOut).Then(FlapSlowly);
    }

    /// <summary>Lets the butterfly fly off the screen over the upper edge.</summary>
    public void FlyAway(Node layer)
    {
        Node.KillTweens();
        Node.SetParent(layer, keepWorldPosition: true);
        FlyTo(layer.ToWorld((Node.LocalPosition.X * 1.5f, layer.RealSize.Y / 2 + Size)), 0.6f, Size);
    }

    protected override void OnUpdate()
    {
        wingSpeed += (targetWingSpeed - wingSpeed) * Math.Min(1, Stage.Clock.Delta * SpeedChangeRate);
        wingPhase += wingSpeed * Stage.Clock.Delta;
        var maxClosing = MinClosing + ExtraClosingInFlight * Math.Clamp(wingSpeed / FlyingSpeed, 0, 1);
        var openness = 1 - maxClosing * (0.5f - 0.5f * MathF.Cos(wingPhase));
        leftWing.Scale = (openness, 1);
        rightWing.Scale = (openness, 1);
        leftWing.Rotation = (1 - openness) * 14;
        rightWing.Rotation = -leftWing.Rotation;
    }

    private void FlapFast() => targetWingSpeed = FlyingSpeed;

    private void FlapSlowly()
    {
        targetWingSpeed = RestingSpeed;
        trail.Rate = 0;
    }

    /// <summary>Returns the rotation that turns the butterfly's head in the direction of the flight.</summary>
    private static float GetFlightRotation(Vec2 direction)
    {
        // In the picture, the butterfly's head points up. So a flight straight up needs no rotation.
        var rotation = MathF.Atan2(direction.Y, direction.X) * 180 / MathF.PI - 90;
        // Without this limit, the butterfly could fly upside down.
        return Math.Clamp(MathF.IEEERemainder(rotation, 360), -MaxTilt * 2, MaxTilt * 2);
    }

    private static float GetRandomTilt() => Stage.Random.Between(-MaxTilt, MaxTilt);

    private static Panel CreateWing(Picture picture, float pivot) => new() { Picture = picture, Size = (Size / 2, Size), Pivot = (pivot, 0.5f) };
}
