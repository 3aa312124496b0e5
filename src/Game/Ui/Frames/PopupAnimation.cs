namespace Quillet.Game;

/// <summary>How frames come and go: the clips "show" and "hide".</summary>
public static class PopupAnimation
{
    /// <summary>Gives the view these clips, unless it has its own.</summary>
    public static Animator AddTo(Node view)
    {
        var clips = view.Get<Animator>() ?? view.Add<Animator>();
        if (!clips.Has("show")) clips.Add("show", () => In(view));
        if (!clips.Has("hide")) clips.Add("hide", () => Hide(view));
        return clips;
    }

    private static Sequence In(Node view)
    {
        var clip = new Sequence(view)
            .Insert(0, () => (view.Scale, view.Alpha) = ((0.7f, 0.7f), 0))
            .Insert(0, view.FadeTo(1, 0.12f))
            .Insert(0, view.ScaleTo(1, 0.5f).Ease(Spring));
        // What hangs on its edges follows, one after the other.
        var at = 0.08f;
        foreach (var part in view.Children)
        {
            if (!part.OutOfLayout) continue;
            clip.Insert(0, () => part.Scale = Vec2.Zero).Insert(at, part.ScaleTo(1, 0.42f).Ease(Spring));
            at += 0.06f;
        }
        return clip;
    }

    public static Sequence Hide(Node view) => new Sequence(view)
        .Insert(0, view.ScaleTo(0.86f, 0.16f).Ease(Ease.QuadIn))
        .Insert(0, view.FadeTo(0, 0.16f).Ease(Ease.QuadIn));

    /// <summary>A little over the aim and softly back.</summary>
    private static float Spring(float t) => 1 - MathF.Exp(-6 * t) * MathF.Cos(t * 2.4f * MathF.PI) * (1 - t);
}
