namespace Quillet.Game;

/// <summary>
/// The commands of the event "BlurEffect": to blur the background and to make it clear again, gradually or at once. The commands that take effect
/// at once don't call the callback.
/// </summary>
public enum BlurType { Blur, DisBlur, BlurAtOnce, DisBlurAtOnce }

/// <summary>Starts and ends a <see cref="RapidBlurEffect"/> on the event "BlurEffect". A new command cancels the previous one.</summary>
public sealed class BackgroundBlur : Component
{
    private Coroutine? transition;

    public required RapidBlurEffect blurEffectScript { get; init; }

    /// <summary>By how much the strength changes in each frame.</summary>
    public float blurSpeed { get; init; } = 1;

    protected override void OnStart() => EventDispatcher.AddEventListener<BlurType, Action?>(GlobalEvents.BlurEffect, OnCommand);

    private void OnCommand(BlurType command, Action? onCompleted)
    {
        transition?.Stop();
        switch (command)
        {
            case BlurType.Blur:
                blurEffectScript.Active = true;
                transition = StartCoroutine(Strengthen(onCompleted));
                break;
            case BlurType.DisBlur:
                transition = StartCoroutine(Weaken(onCompleted));
                break;
            case BlurType.BlurAtOnce:
                blurEffectScript.Active = true;
                blurEffectScript.SetStrength(RapidBlurEffect.MaxStrength);
                break;
            default:
                blurEffectScript.Active = false;
                blurEffectScript.SetStrength(0);
                break;
        }
    }

    private IEnumerator<Wait> Strengthen(Action? onCompleted)
    {
        while (blurEffectScript.BlurSpreadSize < RapidBlurEffect.MaxStrength)
        {
            yield return Wait.Frame;
            blurEffectScript.SetStrength(blurEffectScript.BlurSpreadSize + blurSpeed);
        }
        blurEffectScript.SetStrength(RapidBlurEffect.MaxStrength);
        onCompleted?.Invoke();
    }

    private IEnumerator<Wait> Weaken(Action? onCompleted)
    {
        while (blurEffectScript.BlurSpreadSize > 0)
        {
            yield return Wait.Frame;
            blurEffectScript.SetStrength(blurEffectScript.BlurSpreadSize - blurSpeed);
        }
        blurEffectScript.SetStrength(0);
        onCompleted?.Invoke();
    }
}
