namespace Quillet.Game.SideGames;

/// <summary>A part of the screen that appears and disappears with the animation clips "show" and "hide", if its animator has them.</summary>
public abstract class AnimationUI : Component
{
    /// <summary>Callers wait at most this long for an animation. Longer ones, such as springs, end while the player can already act.</summary>
    private const float MaxWaitTime = 0.3f;

    private bool isShown;

    protected Animator? Animator { get; set; }

    protected virtual void OnBeginShow(bool isAnimated) { }
    protected virtual void OnShown() { }
    protected virtual void OnBeginHide(bool isAnimated) { }
    protected virtual void OnHidden() { }

    /// <summary>Returns how long callers wait for the animation; 0 if there is none.</summary>
    /// <param name="isEntering">True for "show", false for "hide".</param>
    public float GetAnimationTime(bool isEntering) => Math.Min(Animator?.GetDuration(GetClipName(isEntering)) ?? 0, MaxWaitTime);

    public IEnumerator<Wait> Show(bool isAnimated)
    {
        var shouldPlay = isAnimated && !isShown;
        Node.Active = true;
        isShown = true;
        InvokeSafely(() => OnBeginShow(shouldPlay));
        if (shouldPlay) yield return Wait.For(PlayEnterAnimation());
        else
        {
            // Skip to the end of the animation.
            Animator?.Play(GetClipName(isEntering: true));
            Animator?.Finish();
        }
        InvokeSafely(OnShown);
    }

    public IEnumerator<Wait> Hide(bool isAnimated)
    {
        var shouldPlay = isAnimated && isShown;
        isShown = false;
        InvokeSafely(() => OnBeginHide(shouldPlay));
        if (shouldPlay) yield return Wait.For(PlayLeaveAnimation());
        InvokeSafely(OnHidden);
    }

    protected virtual IEnumerator<Wait> PlayEnterAnimation() => Play(isEntering: true);
    protected virtual IEnumerator<Wait> PlayLeaveAnimation() => Play(isEntering: false);

    /// <summary>Calls a handler and logs its exceptions, so that a fault in it doesn't stop the opening or closing of a page.</summary>
    protected static void InvokeSafely(Action handler)
    {
        try { handler(); }
        catch (Exception error) { KeelLog.Log.Exception(error); }
    }

    private IEnumerator<Wait> Play(bool isEntering)
    {
        var seconds = GetAnimationTime(isEntering);
        if (seconds <= 0) yield break;
        Animator!.Play(GetClipName(isEntering));
        yield return Wait.Seconds(seconds);
    }

    private static string GetClipName(bool isEntering) => isEntering ? "show" : "hide";
}
