namespace Quillet.Engine;

/// <summary>Makes a button shrink while it is pressed, and grow a little while the pointer is over it.</summary>
internal struct PressAnimation
{
    private const float PressedScale = 0.92f, HoveredScale = 1.03f;

    // In seconds.
    private const float PressDuration = 0.07f, ReleaseDuration = 0.32f, HoverDuration = 0.12f, LeaveDuration = 0.2f;

    private bool isPressed;
    private bool isHovered;
    private Tween? tween;

    public void Press(Node button)
    {
        isPressed = true;
        Scale(button, PressedScale, PressDuration, Ease.QuadOut);
    }

    public void Release(Node button)
    {
        isPressed = false;
        var restingScale = isHovered && InputTargets.IsInteractable(button) ? HoveredScale : 1;
        Scale(button, restingScale, ReleaseDuration, Spring);
    }

    /// <summary>Called when the pointer enters the button.</summary>
    public void Enter(Node button)
    {
        isHovered = true;
        var canBeClicked = !Stage.Input.IsPointerHeld && InputTargets.IsInteractable(button);
        if (isPressed) Scale(button, PressedScale, PressDuration, Ease.QuadOut);
        else if (canBeClicked) Scale(button, HoveredScale, HoverDuration, Ease.QuadOut);
    }

    /// <summary>Called when the pointer leaves the button.</summary>
    public void Leave(Node button)
    {
        isHovered = false;
        if (button.PressScale != 1) Scale(button, 1, LeaveDuration, Ease.QuadOut);
    }

    /// <summary>Shows the button at its normal size at once.</summary>
    public void Stop(Node button)
    {
        tween?.Kill();
        button.PressScale = 1;
        isPressed = false;
    }

    /// <summary>Must be called for a copy of a button. The tween still belongs to the original.</summary>
    public void OnCopied(Node copy)
    {
        copy.PressScale = 1;
        tween = null;
    }

    private void Scale(Node button, float scale, float seconds, Easing ease)
    {
        tween?.Kill();
        if (!button.ActiveInHierarchy) return;
        tween = button.TweenValue(button.PressScale, scale, seconds, value => button.PressScale = value).Ease(ease).InRealTime();
    }

    /// <summary>An easing that swings past the end value and back, less and less.</summary>
    private static float Spring(float t) => 1 - MathF.Exp(-3 * t) * MathF.Cos(t * 3.5f * MathF.PI) * (1 - t);
}
