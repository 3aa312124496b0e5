namespace Quillet.Game;

/// <summary>A glow at the edges of the screen during a combo of found words.</summary>
public sealed class ComboBGEffect : Component
{
    /// <summary>Longer combos get the stronger glow.</summary>
    private const int MaxWordsForWeakGlow = 5;

    /// <summary>At this scale the glow lies outside the screen.</summary>
    private const float HiddenScale = 1.2f;

    private const float Duration = 0.8f;
    private const float WeakAlpha = 0.5f, StrongAlpha = 0.75f;

    public required Node WeakGlow { get; init; }
    public required Node StrongGlow { get; init; }

    public static ComboBGEffect Create()
    {
        var weak = CreateGlow("BG_Combo");
        var strong = CreateGlow("BG_Combo_max");
        var effect = new ComboBGEffect { WeakGlow = weak, StrongGlow = strong };
        _ = new Node("ComboBGEffect") { Anchor = Anchor.Fill, IgnoresPointer = true, Children = [weak, strong], Components = [effect] };
        return effect;
    }

    public void ShowComboBGEffect(bool isShow, int correctTimes)
    {
        if (!isShow)
        {
            Hide(WeakGlow);
            Hide(StrongGlow);
        }
        else if (correctTimes <= MaxWordsForWeakGlow) Show(WeakGlow, WeakAlpha);
        else
        {
            Show(StrongGlow, StrongAlpha);
            Hide(WeakGlow, delay: Duration);
        }
    }

    protected override void OnCreate()
    {
        HideAtOnce();
        EventDispatcher.AddEventListener(GlobalEvents.LeaveGameCanvas, HideAtOnce);
    }

    private void HideAtOnce()
    {
        foreach (var glow in new[] { WeakGlow, StrongGlow })
        {
            glow.KillTweens();
            glow.Scale = (HiddenScale, HiddenScale);
            glow.Active = false;
        }
    }

    /// <summary>Shows a glow in the colour of the level's tiles.</summary>
    private static void Show(Node glow, float alpha)
    {
        glow.KillTweens();
        glow.Active = true;
        glow.Color = Data.LevelData.gameLevelData.PanColor.Fade(alpha);
        glow.ScaleTo(1, Duration);
    }

    private static void Hide(Node glow, float delay = 0)
    {
        if (!glow.Active) return;
        glow.KillTweens();
        glow.ScaleTo(HiddenScale, Duration).Delay(delay).Then(() => glow.Active = false);
    }

    private static Panel CreateGlow(string name) => new(name) { Picture = "ui/edge-light", IsAdditive = true, Anchor = Anchor.Fill };
}
