namespace Quillet.Game;

/// <summary>
/// Blurs everything behind it. A blurred screenshot is taken once, when the effect is activated. It covers the screen, and becomes more opaque with
/// the strength of the effect.
/// </summary>
public sealed class RapidBlurEffect : Panel
{
    public const float MaxStrength = 8;

    /// <summary>In pixels.</summary>
    private const float BlurRadius = 14;

    public RapidBlurEffect()
    {
        Anchor = Anchor.Fill;
        Fit = PictureFit.Cover;
        Alpha = 0;
        Active = false;
    }

    /// <summary>The strength of the effect, from 0 to <see cref="MaxStrength"/>.</summary>
    public float BlurSpreadSize { get; private set; }

    public void SetStrength(float strength)
    {
        BlurSpreadSize = strength;
        Alpha = Math.Clamp(strength / MaxStrength, 0, 1);
    }

    protected override void OnActiveChanged(bool isActive)
    {
        if (!isActive) return;
        // Hides the effect, so that it isn't part of the screenshot.
        Alpha = 0;
        Picture = Snapshots.Take(BlurRadius);
        SetStrength(BlurSpreadSize);
    }
}
