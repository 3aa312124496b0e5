namespace Quillet.Engine;

/// <summary>A switch with one picture for "on" and one for "off". It can have a knob that slides to the other side.</summary>
public class Toggle : Button
{
    private bool isOn;

    /// <summary>How far the switch has changed its look: 0 is "off", 1 is "on".</summary>
    private float onShare;

    private Tween? lookTween;

    public Toggle()
    {
        Picture = "ui/toggle-track-on";
        OffPicture = "ui/toggle-track-off";
        KnobPicture = "ui/toggle-knob";
        MatchPictureSize();
    }

    /// <summary>Setting this raises <see cref="Changed"/>, like a click does. Use <see cref="SetWithoutNotify"/> to update the switch silently.</summary>
    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value) return;
            SetWithoutNotify(value);
            Changed?.Invoke(value);
        }
    }

    public Action<bool>? Changed { get; set; }

    /// <summary>The picture while the switch is off. While it is on, it shows <see cref="Panel.Picture"/>.</summary>
    public Picture? OffPicture { get; set; }

    public Picture? KnobPicture { get; set; }

    /// <summary>A switch that is off looks like a disabled button.</summary>
    protected internal override bool LooksDisabled => base.LooksDisabled || !IsOn;

    public void SetWithoutNotify(bool value)
    {
        if (isOn == value) return;
        isOn = value;
        UpdateLook();
    }

    protected override void OnClick()
    {
        IsOn = !IsOn;
        base.OnClick();
    }

    protected override void OnCopied()
    {
        base.OnCopied();
        lookTween = null;
    }

    private protected override void DrawFace(Painter painter, Vec2 size, Picture? picture, Color color)
    {
        // While the switch changes its look, the picture for "on" is faded in over the one for "off".
        if (onShare < 1) base.DrawFace(painter, size, OffPicture, color);
        if (onShare > 0) base.DrawFace(painter, size, picture, color.Fade(onShare));
        if (KnobPicture is not null) DrawKnob(painter, KnobPicture, size, color);
    }

    private void DrawKnob(Painter painter, Picture knob, Vec2 size, Color color)
    {
        // The knob is as wide as the switch is high.
        var slideLength = size.X - size.Y;
        var center = GetRect(size).Center + ((onShare - 0.5f) * slideLength, 0);
        painter.DrawPicture(knob, new(center - knob.Size / 2, knob.Size), color);
    }

    private void UpdateLook()
    {
        const float ChangeDuration = 0.18f;
        lookTween?.Kill();
        var target = IsOn ? 1 : 0;
        if (!ActiveInHierarchy)
        {
            onShare = target;
            return;
        }
        lookTween = this.TweenValue(onShare, target, ChangeDuration, value => onShare = value).Ease(Ease.CubicInOut).InRealTime();
    }
}
