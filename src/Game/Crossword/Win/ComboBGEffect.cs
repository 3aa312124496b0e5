namespace Quillet.Game;

/// <summary>A glow at the edges of the screen during a combo of found words.</summary>
public sealed class ComboBGEffect : Component
{
    /// <summary>Combos with more words than this get the stronger glow.</summary>
    private const int MaxWordsForWeakGlow = 5;

    /// <summary>The scale at which the glow is outside the screen.</summary>
    private const float HiddenScale = 1.2f;

    private const float Duration = 0.8f;
    private const float WeakAlpha = 0.5f;
    private const float StrongAlpha = 0.75f;

    private readonly Panel weakGlow = CreateGlow("BG_Combo");
    private readonly Panel strongGlow = CreateGlow("BG_Combo_max");

    public static ComboBGEffect Create()
    {
        var effect = new ComboBGEffect();
        _ = new Node("ComboBGEffect")
        {
            Anchor = Anchor.Fill, IgnoresPointer = true, Children = [effect.weakGlow, effect.strongGlow], Components = [effect],
        };
        return effect;
    }

    /// <summary>Shows or hides the glow for a combo.</summary>
    /// <param name="wordCount">The number of words in the combo.</param>
    public void ShowComboBGEffect(bool isVisible, int wordCount)
    {
        if (isVisible) ShowForCombo(wordCount);
        else
        {
            Hide(weakGlow);
            Hide(strongGlow);
        }
    }

    protected override void OnCreate()
    {
        HideAtOnce();
        EventDispatcher.AddEventListener(GlobalEvents.LeaveGameCanvas, HideAtOnce);
    }

    private void ShowForCombo(int wordCount)
    {
        if (wordCount <= MaxWordsForWeakGlow)
        {
            Show(weakGlow, WeakAlpha);
            return;
        }
        Show(strongGlow, StrongAlpha);
        // The weak glow stays until the stronger one has appeared.
        Hide(weakGlow, delay: Duration);
    }

    private void HideAtOnce()
    {
        foreach (var glow in new[] { weakGlow, strongGlow })
        {
            glow.KillTweens();
            glow.Scale = (HiddenScale, HiddenScale);
            glow.Active = false;
        }
    }

    /// <summary>Shows the glow in the colour of the tiles behind found letters.</summary>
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

    private static Panel CreateGlow(string name) => new(name)
    {
        Picture = "ui/edge-light", IsAdditive = true, Anchor = Anchor.Fill,
    };
}
