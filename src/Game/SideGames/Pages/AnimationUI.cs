namespace Quillet.Game.SideGames;

/// <summary>A piece of a screen that comes by the clip "show" and goes by "hide", if it has them.</summary>
public abstract class AnimationUI : Component
{
    /// <summary>Springs swing on after that, and nobody has to wait for them.</summary>
    private const float Longest = 0.3f;

    private bool shown;

    protected Animator? Animator { get; set; }

    protected virtual void OnBeginShow(bool pPlayAnimation) { }
    protected virtual void OnShowed() { }
    protected virtual void OnBeginHide(bool pPlayAnimation) { }
    protected virtual void OnHided() { }

    /// <summary>0 without clips.</summary>
    public float GetAnimationTime(bool pEnter) => Math.Min(Animator?.GetDuration(Clip(pEnter)) ?? 0, Longest);

    public IEnumerator<Wait> Show(bool pPlayAnimation)
    {
        var play = pPlayAnimation && !shown;
        shown = Node.Active = true;
        InvokeSafely(() => OnBeginShow(play));
        if (play) yield return Wait.For(PlayEnterAnimation());
        else
        {
            Animator?.Play(Clip(true));
            Animator?.Finish();
        }
        InvokeSafely(OnShowed);
    }

    public IEnumerator<Wait> Hide(bool pPlayAnimation)
    {
        var play = pPlayAnimation && shown;
        shown = false;
        InvokeSafely(() => OnBeginHide(play));
        if (play) yield return Wait.For(PlayLeaveAnimation());
        InvokeSafely(OnHided);
    }

    protected virtual IEnumerator<Wait> PlayEnterAnimation() => Play(enter: true);
    protected virtual IEnumerator<Wait> PlayLeaveAnimation() => Play(enter: false);

    /// <summary>An error in one of its own steps is told, and it comes and goes all the same.</summary>
    protected static void InvokeSafely(Action step)
    {
        try { step(); }
        catch (Exception error) { KeelLog.Log.Exception(error); }
    }

    private IEnumerator<Wait> Play(bool enter)
    {
        if (GetAnimationTime(enter) is not (> 0 and var seconds)) yield break;
        Animator!.Play(Clip(enter));
        yield return Wait.Seconds(seconds);
    }

    private static string Clip(bool enter) => enter ? "show" : "hide";
}
