namespace Quillet.Game.SideGames;

/// <summary>
/// The base class of pages that appear and disappear with an animation. The animation clips are called "show" and "hide". Both are optional.
/// </summary>
public abstract class AnimationUI : Component
{
    /// <summary>The maximum time to wait for an animation, in seconds. After that, the player can use the page even if it is still moving.</summary>
    private const float MaxWaitTime = 0.3f;

    private bool isShown;

    protected Animator? Animator { get; set; }

    protected virtual void OnBeginShow(bool isAnimated) { }
    protected virtual void OnShown() { }
    protected virtual void OnBeginHide(bool isAnimated) { }
    protected virtual void OnHidden() { }

    /// <summary>Returns how long to wait for the animation, in seconds. Returns 0 if there is none.</summary>
    /// <param name="isEntering">True if the page appears, false if it disappears.</param>
    public float GetAnimationTime(bool isEntering) =>
        Math.Min(Animator?.GetDuration(GetClipName(isEntering)) ?? 0, MaxWaitTime);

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

    /// <summary>Calls a function and logs its exceptions. So an error in it can't stop a page from opening or closing.</summary>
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
