namespace Quillet.Game;

/// <summary>
/// Blurs everything behind it. A blurred screenshot is taken once, when the effect is activated. It covers the screen, and becomes more opaque with
/// the strength of the effect.
/// </summary>
public sealed class RapidBlurEffect : Panel
{
    public const float Full = 8;
    private const float Pixels = 14;

    public RapidBlurEffect()
    {
        Anchor = Anchor.Fill;
        Fit = PictureFit.Cover;
        Alpha = 0;
        Active = false;
    }

    // Both range from 0 to Full.
    public float DownSampleRate { get; private set; }
    public float BlurSpreadSize { get; private set; }

    public void Set(float strength)
    {
        DownSampleRate = BlurSpreadSize = strength;
        Alpha = Math.Clamp(strength / Full, 0, 1);
    }

    protected override void OnActiveChanged(bool isActive)
    {
        if (!isActive) return;
        // Hides the effect, so that it isn't part of the screenshot.
        Alpha = 0;
        Picture = Renderer.TakeSnapshot(Pixels);
        Set(BlurSpreadSize);
    }
}
