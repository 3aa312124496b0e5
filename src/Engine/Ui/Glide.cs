namespace Quillet.Engine;

/// <summary>
/// How something scrolls in one direction: it follows the finger, rolls on when let go, gives way beyond its ends
/// and is drawn back. All steps come out the same at any frame rate.
/// </summary>
internal struct Glide
{
    /// <summary>How fast rolling dies down, and how hard it is drawn to where it shall be.</summary>
    private const float Drag = 2.2f, Pull = 13;
    /// <summary>How much of the finger's way is followed beyond the ends, at first.</summary>
    private const float Slack = 0.55f;

    public float At;
    /// <summary>Units a second.</summary>
    public float Speed;
    /// <summary>How far it can go; the start is at 0.</summary>
    public float End;
    /// <summary>How much is seen at once.</summary>
    public float View;
    /// <summary>Where it is drawn to, if anywhere.</summary>
    public float? Aim;

    private float grabbedAt;
    private float last;

    public void Grab()
    {
        (Aim, Speed, last) = (null, 0, At);
        var beyond = At - Math.Clamp(At, 0, End);
        grabbedAt = At - beyond + Loosen(beyond);
    }

    /// <summary>Follows the finger, which is so far from where it grabbed.</summary>
    public void Follow(float by)
    {
        var to = grabbedAt + by;
        var inside = Math.Clamp(to, 0, End);
        At = inside + Tighten(to - inside);
    }

    /// <summary>Learns the finger's speed while it is held.</summary>
    public void Measure(float seconds)
    {
        if (seconds <= 0) return;
        Speed += ((At - last) / seconds - Speed) * (1 - MathF.Exp(-30 * seconds));
        last = At;
    }

    /// <summary>Moves by itself.</summary>
    public void Roll(float seconds)
    {
        var aim = Aim ?? Math.Clamp(At, 0, End);
        if (Aim is null && At == aim)
        {
            var kept = MathF.Exp(-Drag * seconds);
            At += Speed * (1 - kept) / Drag;
            Speed = Math.Abs(Speed) < 8 ? 0 : Speed * kept;
            return;
        }
        // A spring that doesn't swing over.
        var (off, pull) = (At - aim, MathF.Exp(-Pull * seconds));
        var push = Speed + Pull * off;
        At = aim + (off + push * seconds) * pull;
        Speed = (Speed - Pull * push * seconds) * pull;
        if (Math.Abs(At - aim) > 0.2f || Math.Abs(Speed) > 8) return;
        (At, Speed, Aim) = (aim, 0, null);
    }

    private readonly float Tighten(float way) =>
        View <= 0 ? 0 : Math.Sign(way) * View * (1 - 1 / (Math.Abs(way) * Slack / View + 1));

    private readonly float Loosen(float way) =>
        View <= 0 ? 0 : Math.Sign(way) * View / Slack * (1 / (1 - Math.Min(Math.Abs(way) / View, 0.99f)) - 1);
}
