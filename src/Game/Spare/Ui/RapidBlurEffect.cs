namespace Quillet.Game;

/// <summary>
/// Lies over what it blurs. The soft picture of that is made once, when the effect is switched on; the stronger the blur, the less of
/// the sharp one is seen through it.
/// </summary>
public sealed class RapidBlurEffect : Panel
{
    public const float Full = 8;
    private const float Pixels = 14;

    public RapidBlurEffect() => (Anchor, Fit, Alpha, Active) = (Anchor.Fill, PictureFit.Cover, 0, false);

    // Both from 0 to 8
    public float DownSampleRate { get; private set; }
    public float BlurSpreadSize { get; private set; }

    public void Set(float strength)
    {
        DownSampleRate = BlurSpreadSize = strength;
        Alpha = Math.Clamp(strength / Full, 0, 1);
    }

    protected override void OnActiveChanged(bool alive)
    {
        if (!alive) return;
        // It must not see itself.
        Alpha = 0;
        Picture = Renderer.Snapshot(Pixels);
        Set(BlurSpreadSize);
    }
}
