namespace Quillet.Game.SideGames;

/// <summary>The animation with which a page that fills the screen appears: it fades in over the previous page.</summary>
internal static class FadeAnimation
{
    private const float Duration = 0.2f;

    /// <summary>Adds the clips "show" and "hide" to a view, unless it has clips of these names.</summary>
    public static Animator AddTo(Node view)
    {
        var animator = view.Get<Animator>() ?? view.Add<Animator>();
        if (!animator.Has("show")) animator.Add("show", () => FadeIn(view));
        if (!animator.Has("hide")) animator.Add("hide", () => KeepVisible(view));
        return animator;
    }

    private static Sequence FadeIn(Node view) =>
        new Sequence(view).Insert(0, () => view.Alpha = 0).Insert(0, view.FadeTo(1, Duration));

    /// <summary>Leaves the old page as it is, until the new one covers it.</summary>
    private static Sequence KeepVisible(Node view) => new Sequence(view).AppendInterval(Duration);
}
