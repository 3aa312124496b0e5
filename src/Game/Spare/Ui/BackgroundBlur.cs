namespace Quillet.Game;

/// <summary>What the event "BlurEffect" asks for. The ones at once call nobody back.</summary>
public enum BlurType { Blur, DisBlur, BlurAtOnce, DisBlurAtOnce }

/// <summary>Blurs what lies behind its effect, and brings it back, on the event "BlurEffect". The latest request holds.</summary>
public sealed class BackgroundBlur : Component
{
    private Coroutine? running;

    public required RapidBlurEffect blurEffectScript { get; init; }
    /// <summary>What each frame adds or takes.</summary>
    public float blurSpeed { get; init; } = 1;

    protected override void OnStart() => EventDispatcher.AddEventListener<BlurType, Action?>(GlobalEvents.BlurEffect, BlurEffectOpt);

    public void BlurEffectOpt(BlurType type, Action? onComplete)
    {
        if (type == BlurType.Blur) SetBlur(onComplete);
        else if (type == BlurType.DisBlur) DisBlur(onComplete);
        else if (type == BlurType.BlurAtOnce) SetBlurAtOnce();
        else DisBlurAtOnce();
    }

    public void SetBlur(Action? onComplete)
    {
        running?.Stop();
        blurEffectScript.Active = true;
        running = StartCoroutine(BlurProgress(onComplete));
    }

    public void DisBlur(Action? onComplete)
    {
        running?.Stop();
        running = StartCoroutine(DisBlurProgress(onComplete));
    }

    public void SetBlurAtOnce()
    {
        running?.Stop();
        blurEffectScript.Active = true;
        blurEffectScript.Set(RapidBlurEffect.Full);
    }

    public void DisBlurAtOnce()
    {
        running?.Stop();
        blurEffectScript.Active = false;
        blurEffectScript.Set(0);
    }

    private IEnumerator<Wait> BlurProgress(Action? onComplete)
    {
        while (blurEffectScript.BlurSpreadSize < RapidBlurEffect.Full)
        {
            yield return Wait.Frame;
            blurEffectScript.Set(blurEffectScript.BlurSpreadSize + blurSpeed);
        }
        blurEffectScript.Set(RapidBlurEffect.Full);
        onComplete?.Invoke();
    }

    private IEnumerator<Wait> DisBlurProgress(Action? onComplete)
    {
        while (blurEffectScript.BlurSpreadSize > 0)
        {
            yield return Wait.Frame;
            blurEffectScript.Set(blurEffectScript.BlurSpreadSize - blurSpeed);
        }
        blurEffectScript.Set(0);
        onComplete?.Invoke();
    }
}
