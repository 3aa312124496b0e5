namespace Quillet.Game;

/// <summary>
/// A butterfly. Its wings beat by themselves, slowly while it sits and fast while it flies; where it flies, sparks follow. Whoever
/// sends it somewhere gets the flight, to wait for.
/// </summary>
public sealed class ButterFly : Component
{
    private const float Size = 96, Glow = 1.5f;
    private const float Rest = 1.6f, Flight = 26, Tilt = 24;
    /// <summary>How far a flight bends aside, as a share of its length.</summary>
    private const float Bend = 0.28f;

    private readonly Panel left = Wing("ui/wing-left", 1), right = Wing("ui/wing-right", 0);
    private readonly Panel glow = new("Glow") { Picture = "ui/glow", Color = "#ffc58a", Size = (Size * Glow, Size * Glow), Alpha = 0.55f };
    private readonly Particles tail = new("Tail")
    {
        Picture = "ui/spark", Tints = [Color.White, "#fff3b0", "#ffd76b"], InWorld = true,
        Lifetime = (0.35f, 0.8f), Speed = (10, 70), PieceSize = (16, 42), SizesOverLifetime = [1, 0], Gravity = (0, -60),
    };
    private float phase = Stage.Random.Between(0f, MathF.Tau), pace = Rest, aim = Rest;

    public static ButterFly Create()
    {
        var one = new ButterFly();
        _ = new Node("ButterFly") { Size = (Size, Size), Children = [one.tail, one.glow, one.left, one.right], Components = [one], Active = false };
        return one;
    }

    /// <summary>Sits down on something, as large as that allows.</summary>
    public void SitOn(Node place, float size)
    {
        Node.SetParent(place, keepPlace: false);
        (Node.LocalPosition, Node.Scale, Node.Rotation, Node.Alpha) = (Vec2.Zero, Vec2.One * (size / Size), Turn(), 1);
        Node.Active = true;
        FlapSlowly();
    }

    /// <summary>Opens its wings where it is, above all else.</summary>
    public void TakeOff(Node sky, float seconds)
    {
        Node.SetParent(sky, keepPlace: true);
        FlapFast();
        Node.ScaleTo(Node.Scale.X * 1.35f, seconds).Ease(Ease.BackOut);
        Node.RotateTo(0, seconds);
        tail.Burst(8);
    }

    /// <summary>Flies in a bow, turned to where it goes.</summary>
    public Tween FlyTo(Vec2 end, float seconds, float size)
    {
        FlapFast();
        tail.Rate = 48;
        var begin = Node.WorldPosition;
        var (way, side) = (end - begin, Stage.Random.Between(0, 2) == 0 ? 1 : -1);
        var along = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI - 90;
        // Wings never point down for long.
        Node.RotateTo(Math.Clamp(MathF.IEEERemainder(along, 360), -Tilt * 2, Tilt * 2), seconds * 0.25f);
        Node.RotateTo(Turn(), seconds * 0.25f).Delay(seconds * 0.75f);
        Node.ScaleTo(size / Size, seconds).Ease(Ease.QuadIn);
        return Node.FollowPathInWorld([CUtils.GetMiddlePoint(begin, end, way.Length * Bend * side), end], seconds).Ease(Ease.QuadInOut).Then(FlapSlowly);
    }

    /// <summary>Leaves the screen at its upper edge.</summary>
    public void FlyAway(Node sky)
    {
        Node.KillTweens();
        Node.SetParent(sky, keepPlace: true);
        FlyTo(sky.ToWorld((Node.LocalPosition.X * 1.5f, sky.RealSize.Y / 2 + Size)), 0.6f, Size);
    }

    public void FlapFast() => aim = Flight;

    public void FlapSlowly()
    {
        aim = Rest;
        tail.Rate = 0;
    }

    protected override void OnUpdate()
    {
        pace += (aim - pace) * Math.Min(1, Stage.Clock.Delta * 5);
        phase += pace * Stage.Clock.Delta;
        // Resting wings hardly close.
        var depth = 0.12f + 0.5f * Math.Clamp(pace / Flight, 0, 1);
        var open = 1 - depth * (0.5f - 0.5f * MathF.Cos(phase));
        left.Scale = right.Scale = (open, 1);
        left.Rotation = (1 - open) * 14;
        right.Rotation = -left.Rotation;
    }

    private static float Turn() => Stage.Random.Between(-Tilt, Tilt);

    private static Panel Wing(Picture picture, float pivot) => new() { Picture = picture, Size = (Size / 2, Size), Pivot = (pivot, 0.5f) };
}

/// <summary>Marks a cell whose letter is shown from the start.</summary>
public sealed class PreCell;
