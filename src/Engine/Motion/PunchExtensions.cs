namespace Quillet.Engine;

/// <summary>Creates tweens that shake a node, which returns to where it was.</summary>
public static class PunchExtensions
{
    /// <summary>Makes the node swing around its position, less and less, until it rests there again.</summary>
    /// <param name="by">The direction and strength of the first swing.</param>
    /// <param name="swings">How often the node swings, to either side.</param>
    /// <param name="elasticity">How far it swings to the opposite side, as a share of <paramref name="by"/>.</param>
    public static Tween PunchPosition(this Node node, Vec2 by, float seconds, int swings = 5, float elasticity = 1)
    {
        var rest = Vec2.Zero;
        return Punch(node, seconds, swings, elasticity,
            readRest: () => rest = node.PunchRest.Position.GetRest(node.Position),
            show: swing => node.Position = node.PunchRest.Position.Remember(rest + by * swing));
    }

    /// <summary>Like <see cref="PunchPosition"/>, for the scale.</summary>
    public static Tween PunchScale(this Node node, Vec2 by, float seconds, int swings = 5, float elasticity = 1)
    {
        var rest = Vec2.Zero;
        return Punch(node, seconds, swings, elasticity,
            readRest: () => rest = node.PunchRest.Scale.GetRest(node.Scale),
            show: swing => node.Scale = node.PunchRest.Scale.Remember(rest + by * swing));
    }

    /// <summary>Like <see cref="PunchPosition"/>, for the rotation.</summary>
    public static Tween PunchRotation(this Node node, float degrees, float seconds, int swings = 5, float elasticity = 1)
    {
        var rest = 0f;
        return Punch(node, seconds, swings, elasticity,
            readRest: () => rest = node.PunchRest.Rotation.GetRest(node.Rotation),
            show: swing => node.Rotation = node.PunchRest.Rotation.Remember(rest + degrees * swing));
    }

    /// <summary>Shakes the node around its position with decreasing strength.</summary>
    /// <param name="strength">The largest distance along each axis.</param>
    public static Tween ShakePosition(this Node node, float strength, float seconds)
    {
        var start = node.Position;
        return new Tween(node, seconds, () => start = node.Position, Shake).Ease(Ease.Linear);

        void Shake(float t)
        {
            if (t >= 1) node.Position = start;
            else node.Position = start + (GetOffset(t), GetOffset(t));
        }

        float GetOffset(float t) => Stage.Random.Between(-1f, 1f) * strength * (1 - t);
    }

    /// <param name="readRest">Called at the start, to read the value to which the node returns.</param>
    /// <param name="show">Moves the node. The argument is the result of <see cref="GetSwing"/>.</param>
    private static Tween Punch(Node node, float seconds, int swings, float elasticity, Action readRest, Action<float> show) =>
        new Tween(node, seconds, readRest, t => show(GetSwing(t, swings, elasticity))).Ease(Ease.Linear);

    /// <summary>Returns how far a node has swung at a moment: 1 is the full distance, and negative values are on the opposite side.</summary>
    private static float GetSwing(float t, int swings, float elasticity)
    {
        var wave = MathF.Sin(t * MathF.PI * Math.Max(swings, 1)) * (1 - t);
        return wave < 0 ? wave * elasticity : wave;
    }
}
