namespace Quillet.Game;

/// <summary>The usual animations with which dialogs and other frames appear and disappear.</summary>
public static class PopupAnimation
{
    /// <summary>Adds the clips "show" and "hide" to a view, unless it has clips of these names.</summary>
    public static Animator AddTo(Node view)
    {
        var animator = view.Get<Animator>() ?? view.Add<Animator>();
        if (!animator.Has("show")) animator.Add("show", () => Show(view));
        if (!animator.Has("hide")) animator.Add("hide", () => Hide(view));
        return animator;
    }

    private static Sequence Show(Node view)
    {
        var sequence = new Sequence(view)
            .Insert(0, () =>
            {
                view.Scale = (0.7f, 0.7f);
                view.Alpha = 0;
            })
            .Insert(0, view.FadeTo(1, 0.12f))
            .Insert(0, view.ScaleTo(1, 0.5f).Ease(EaseSpring));
        // The ribbon, the close button and other parts at the card's edges pop up one after the other.
        var startTime = 0.08f;
        foreach (var child in view.Children)
        {
            if (!child.IgnoresLayout) continue;
            sequence.Insert(0, () => child.Scale = Vec2.Zero).Insert(startTime, child.ScaleTo(1, 0.42f).Ease(EaseSpring));
            startTime += 0.06f;
        }
        return sequence;
    }

    public static Sequence Hide(Node view) => new Sequence(view)
        .Insert(0, view.ScaleTo(0.86f, 0.16f).Ease(Ease.QuadIn))
        .Insert(0, view.FadeTo(0, 0.16f).Ease(Ease.QuadIn));

    /// <summary>An easing that moves a little beyond the end value and then softly back.</summary>
    private static float EaseSpring(float t) => 1 - MathF.Exp(-6 * t) * MathF.Cos(t * 2.4f * MathF.PI) * (1 - t);
}
