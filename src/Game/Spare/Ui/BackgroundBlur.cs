namespace Quillet.Game;

/// <summary>The commands of the event "BlurEffect". Those that take effect at once don't call the callback.</summary>
public enum BlurType { Blur, DisBlur, BlurAtOnce, DisBlurAtOnce }

/// <summary>Starts and ends a <see cref="RapidBlurEffect"/> on the event "BlurEffect". A new command cancels the previous one.</summary>
public sealed class BackgroundBlur : Component
{
    private Coroutine? running;

    public required RapidBlurEffect blurEffectScript { get; init; }

    /// <summary>By how much the strength changes in each frame.</summary>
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
