using System.Numerics;

namespace Quillet.Engine;

/// <summary>
/// Creates many small pictures that fly and fade, in bursts or as a steady stream. They start at random points of the node's rectangle. Lengths are in
/// the node's units, and angles in degrees, anticlockwise.
/// </summary>
public class Particles : Node
{
    // These random numbers are separate from those of the game, so that effects don't change what happens in the game.
    private static readonly Random Random = new(1);

    private Particle[] particles = [];

    /// <summary>How many particles the stream must still create. A fraction is kept for the next frame.</summary>
    private float pendingCount;

    public Particles() { }
    public Particles(string name) : base(name) { }

    /// <summary>The picture of each particle. If null, the particles are plain squares.</summary>
    public Picture? Picture { get; set; }

    /// <summary>How many particles the stream creates per second; 0 for no stream.</summary>
    public float Rate { get; set; }

    // ---- chosen at random for each particle ----

    /// <summary>How long a particle is visible, in seconds.</summary>
    public RandomRange Lifetime { get; set; } = 1;

    public RandomRange Speed { get; set; } = (100, 200);
    public RandomRange Direction { get; set; } = (0, 360);
    public RandomRange StartRotation { get; set; }

    /// <summary>How fast a particle rotates, in degrees per second.</summary>
    public RandomRange Spin { get; set; }

    /// <summary>How many times per second a particle turns over, like a piece of paper in the air.</summary>
    public RandomRange Tumble { get; set; }

    /// <summary>The height of a particle. The width depends on the picture.</summary>
    public RandomRange ParticleSize { get; set; } = 24;

    /// <summary>Each particle gets one of these colours.</summary>
    public Color[] Tints { get; set; } = [Color.White];

    // ---- effective in flight ----

    public Vec2 Gravity { get; set; }

    /// <summary>About how much of its speed a particle loses per second, as a share.</summary>
    public float Drag { get; set; }

    /// <summary>The colours that each particle passes through during its lifetime, evenly spaced.</summary>
    public Color[] ColorsOverLifetime { get; set; } = [Color.White, Color.Clear];

    /// <summary>The sizes of a particle during its lifetime, as multiples of <see cref="ParticleSize"/>, evenly spaced.</summary>
    public float[] SizesOverLifetime { get; set; } = [1];

    /// <summary>Whether flying particles stay where they are when the node moves.</summary>
    public bool UsesWorldSpace { get; set; }

    /// <summary>The number of particles that are flying.</summary>
    public int Count { get; private set; }

    /// <summary>Creates some particles at once.</summary>
    public void Burst(int count)
    {
        if (Count + count > particles.Length)
        {
            // The array gets room for all particles of the stream, so that it needn't grow again soon.
            var streamCapacity = (int)(Rate * Lifetime.To * 1.2f) + 4;
            Array.Resize(ref particles, Math.Max(Count + count, Math.Max(particles.Length * 2, streamCapacity)));
        }
        var rect = Rect;
        var matrix = UsesWorldSpace ? WorldMatrix : Matrix3x2.Identity;
        for (var i = 0; i < count; i++) particles[Count++] = CreateParticle(rect, matrix);
    }

    protected override void OnActiveChanged(bool isActive)
    {
        if (!isActive) Count = 0;
        else if (Get<Updater>() is null) AddComponent(new Updater());
    }

    protected override void OnCopied()
    {
        particles = [];
        Count = 0;
    }

    protected internal override void Draw(Painter painter, Vec2 size)
    {
        if (Count == 0) return;
        var pictureSize = Picture?.Size ?? Vec2.One;
        // Half the width and height of a particle whose size is 1.
        var unitHalf = new Vec2(pictureSize.X / Math.Max(pictureSize.Y, 0.001f), 1) / 2;
        var matrix = UsesWorldSpace ? painter.ViewMatrix : painter.Matrix;
        for (var i = 0; i < Count; i++)
        {
            ref readonly var particle = ref particles[i];
            var progress = particle.Age / particle.Lifetime;
            var half = unitHalf * (particle.Size * Interpolate(SizesOverLifetime, progress));
            var (sin, cos) = MathF.SinCos(particle.Rotation * (MathF.PI / 180));
            // A particle that turns over looks flatter and flatter at first. Then it is upside down and gets higher again.
            var flip = particle.Tumble == 0 ? 1 : MathF.Cos(particle.Age * particle.Tumble * MathF.Tau);
            var right = Vector2.TransformNormal(new(cos * half.X, sin * half.X), matrix);
            var up = Vector2.TransformNormal(new(-sin * half.Y * flip, cos * half.Y * flip), matrix);
            var tint = particle.Tint * Color * Interpolate(ColorsOverLifetime, progress);
            painter.DrawSprite(Picture, Vector2.Transform(particle.Position, matrix), right, up, tint);
        }
    }

    private Particle CreateParticle(in Rect rect, in Matrix3x2 matrix)
    {
        var position = new Vec2(rect.X + rect.Width * Random.NextSingle(), rect.Y + rect.Height * Random.NextSingle());
        var (sin, cos) = MathF.SinCos(Direction.Pick(Random) * (MathF.PI / 180));
        return new Particle
        {
            Position = Vector2.Transform(position, matrix),
            Velocity = Vector2.TransformNormal(new Vec2(cos, sin) * Speed.Pick(Random), matrix),
            Size = ParticleSize.Pick(Random) * MathF.Sqrt(MathF.Abs(matrix.GetDeterminant())),
            Lifetime = Math.Max(Lifetime.Pick(Random), 0.001f),
            Rotation = StartRotation.Pick(Random),
            Spin = Spin.Pick(Random),
            Tumble = Tumble.Pick(Random),
            Tint = Tints[Random.Next(Tints.Length)],
        };
    }

    private void Advance(float seconds)
    {
        pendingCount += Rate * seconds;
        if (pendingCount >= 1)
        {
            Burst((int)pendingCount);
            pendingCount -= (int)pendingCount;
        }
        if (Count == 0) return;
        var gravity = (UsesWorldSpace ? Gravity * WorldScale : Gravity) * seconds;
        var remainingSpeed = MathF.Exp(-Drag * seconds);
        var aliveCount = 0;
        for (var i = 0; i < Count; i++)
        {
            var particle = particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Lifetime) continue;
            particle.Velocity = particle.Velocity * remainingSpeed + gravity;
            particle.Position += particle.Velocity * seconds;
            particle.Rotation += particle.Spin * seconds;
            particles[aliveCount++] = particle;
        }
        Count = aliveCount;
    }

    private static float Interpolate(float[] values, float progress)
    {
        var (i, fraction) = FindSegment(values.Length, progress);
        return fraction == 0 ? values[i] : float.Lerp(values[i], values[i + 1], fraction);
    }

    private static Color Interpolate(Color[] values, float progress)
    {
        var (i, fraction) = FindSegment(values.Length, progress);
        return fraction == 0 ? values[i] : Color.Lerp(values[i], values[i + 1], fraction);
    }

    /// <summary>
    /// Finds the two values between which a particle is at a point of its lifetime. Returns the index of the first, and how close the particle is to
    /// the second.
    /// </summary>
    private static (int Index, float Fraction) FindSegment(int valueCount, float progress)
    {
        var position = Math.Clamp(progress, 0, 1) * (valueCount - 1);
        return ((int)position, position - (int)position);
    }

    private struct Particle
    {
        public Vec2 Position, Velocity;
        public float Size, Rotation, Spin, Tumble, Age, Lifetime;
        public Color Tint;
    }

    /// <summary>Advances the particles in each frame, after the nodes have moved.</summary>
    private sealed class Updater : Component
    {
        protected override void OnLateUpdate() => ((Particles)Node).Advance(Stage.Clock.Delta);
    }
}
