using System.Numerics;

namespace Quillet.Engine;

/// <summary>
/// Many small pictures that fly and fade. They start anywhere in the node's rectangle, in bursts or as a stream.
/// Lengths are in the node's units, angles in degrees, against the clock.
/// </summary>
public class Particles : Node
{
    // Only for the eye: what is shown must not change the game's own chance.
    private static readonly Random Random = new(1);

    private Particle[] particles = [];
    private float owed;

    public Particles() { }
    public Particles(string name) : base(name) { }

    /// <summary>Null for plain squares.</summary>
    public Picture? Picture { get; set; }
    /// <summary>How many come in a second, as long as the node is active.</summary>
    public float Rate { get; set; }

    // What differs from one to the next.
    public RandomRange Lifetime { get; set; } = 1;
    public RandomRange Speed { get; set; } = (100, 200);
    public RandomRange Direction { get; set; } = (0, 360);
    public RandomRange StartRotation { get; set; }
    public RandomRange Spin { get; set; }
    /// <summary>How often in a second a flat piece turns over in the air.</summary>
    public RandomRange Tumble { get; set; }
    /// <summary>The height of a piece; its width follows from the picture.</summary>
    public RandomRange PieceSize { get; set; } = 24;
    /// <summary>Each piece gets one of them.</summary>
    public Color[] Tints { get; set; } = [Color.White];

    // What changes in flight.
    public Vec2 Gravity { get; set; }
    /// <summary>The share of the speed that the air takes in a second, roughly.</summary>
    public float Drag { get; set; }
    /// <summary>Passed through during the life, evenly spaced.</summary>
    public Color[] ColorsOverLifetime { get; set; } = [Color.White, Color.Clear];
    /// <summary>Shares of the piece's size, passed through in the same way.</summary>
    public float[] SizesOverLifetime { get; set; } = [1];

    /// <summary>Whether pieces stay where they are in the world when the node moves away.</summary>
    public bool InWorld { get; set; }

    /// <summary>How many fly now.</summary>
    public int Count { get; private set; }

    /// <summary>Lets so many go at once.</summary>
    public void Burst(int count)
    {
        // A stream has room for all of its pieces at once, so that it makes no garbage later.
        if (Count + count > particles.Length)
            Array.Resize(ref particles, Math.Max(Count + count, Math.Max(particles.Length * 2, (int)(Rate * Lifetime.To * 1.2f) + 4)));
        var (rect, world) = (Rect, InWorld ? WorldMatrix : Matrix3x2.Identity);
        for (var i = 0; i < count; i++) particles[Count++] = Make(rect, world);
    }

    protected override void OnActiveChanged(bool alive)
    {
        if (!alive) Count = 0;
        else if (Get<Mover>() is null) AddComponent(new Mover());
    }

    protected override void OnCopied() => (particles, Count) = ([], 0);

    protected internal override void Draw(Painter to, Vec2 size)
    {
        if (Count == 0) return;
        var from = Picture?.Size ?? Vec2.One;
        var shape = new Vec2(from.X / Math.Max(from.Y, 0.001f), 1) / 2;
        var matrix = InWorld ? to.ViewMatrix : to.Matrix;
        for (var i = 0; i < Count; i++)
        {
            ref readonly var p = ref particles[i];
            var age = p.Age / p.Life;
            var half = shape * (p.Size * At(SizesOverLifetime, age));
            var (sin, cos) = MathF.SinCos(p.Angle * (MathF.PI / 180));
            var flat = p.Tumble == 0 ? 1 : MathF.Cos(p.Age * p.Tumble * MathF.Tau);
            var right = Vector2.TransformNormal(new(cos * half.X, sin * half.X), matrix);
            var up = Vector2.TransformNormal(new(-sin * half.Y * flat, cos * half.Y * flat), matrix);
            to.Sprite(Picture, Vector2.Transform(p.Place, matrix), right, up, p.Tint * Color * At(ColorsOverLifetime, age));
        }
    }

    private Particle Make(in Rect rect, in Matrix3x2 world)
    {
        var place = new Vec2(rect.X + rect.Width * Random.NextSingle(), rect.Y + rect.Height * Random.NextSingle());
        var (sin, cos) = MathF.SinCos(Direction.Pick(Random) * (MathF.PI / 180));
        return new Particle
        {
            Place = Vector2.Transform(place, world),
            Speed = Vector2.TransformNormal(new Vec2(cos, sin) * Speed.Pick(Random), world),
            Size = PieceSize.Pick(Random) * MathF.Sqrt(MathF.Abs(world.GetDeterminant())),
            Life = Math.Max(Lifetime.Pick(Random), 0.001f),
            Angle = StartRotation.Pick(Random),
            Spin = Spin.Pick(Random),
            Tumble = Tumble.Pick(Random),
            Tint = Tints[Random.Next(Tints.Length)],
        };
    }

    private void Move(float seconds)
    {
        owed += Rate * seconds;
        if (owed >= 1)
        {
            Burst((int)owed);
            owed -= (int)owed;
        }
        if (Count == 0) return;
        var pull = (InWorld ? Gravity * WorldScale : Gravity) * seconds;
        var kept = MathF.Exp(-Drag * seconds);
        var left = 0;
        for (var i = 0; i < Count; i++)
        {
            var p = particles[i];
            p.Age += seconds;
            if (p.Age >= p.Life) continue;
            p.Speed = p.Speed * kept + pull;
            p.Place += p.Speed * seconds;
            p.Angle += p.Spin * seconds;
            particles[left++] = p;
        }
        Count = left;
    }

    private static float At(float[] values, float share)
    {
        var (i, rest) = Step(values.Length, share);
        return rest == 0 ? values[i] : float.Lerp(values[i], values[i + 1], rest);
    }

    private static Color At(Color[] values, float share)
    {
        var (i, rest) = Step(values.Length, share);
        return rest == 0 ? values[i] : Color.Lerp(values[i], values[i + 1], rest);
    }

    private static (int, float) Step(int count, float share)
    {
        var at = Math.Clamp(share, 0, 1) * (count - 1);
        return ((int)at, at - (int)at);
    }

    private struct Particle
    {
        public Vec2 Place, Speed;
        public float Size, Angle, Spin, Tumble, Age, Life;
        public Color Tint;
    }

    private sealed class Mover : Component
    {
        protected override void OnLateUpdate() => ((Particles)Node).Move(Stage.Clock.Delta);
    }
}

/// <summary>A value that differs from one thing to the next: <c>Speed = (200, 400)</c>, or one number for all.</summary>
public readonly record struct RandomRange(float From, float To)
{
    public static implicit operator RandomRange(float all) => new(all, all);
    public static implicit operator RandomRange((float From, float To) range) => new(range.From, range.To);

    internal float Pick(Random random) => From + (To - From) * random.NextSingle();
}
