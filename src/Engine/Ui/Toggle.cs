namespace Quillet.Engine;

/// <summary>A switch: two pictures, with a knob that slides from one side to the other if there is one.</summary>
public class Toggle : Button
{
    private float share;
    private Tween? slide;

    public Toggle()
    {
        (Picture, OffPicture, Knob) = ("ui/toggle-track-on", "ui/toggle-track-off", "ui/toggle-knob");
        TakePictureSize();
    }

    /// <summary>A change by code is told as one by hand is; <see cref="SetWithoutNotify"/> tells nobody.</summary>
    public bool IsOn
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Slide();
            Changed?.Invoke(value);
        }
    }

    public Action<bool>? Changed { get; set; }

    /// <summary>What is shown when it is off; <see cref="Panel.Picture"/> when it is on.</summary>
    public Picture? OffPicture { get; set; }
    public Picture? Knob { get; set; }

    protected internal override bool LooksDisabled => base.LooksDisabled || !IsOn;

    public void SetWithoutNotify(bool on)
    {
        var changed = Changed;
        Changed = null;
        IsOn = on;
        Changed = changed;
    }

    protected override void OnClick()
    {
        IsOn = !IsOn;
        base.OnClick();
    }

    protected override void OnCopied()
    {
        base.OnCopied();
        slide = null;
    }

    protected override void DrawFace(Painter to, Vec2 size)
    {
        var (on, color) = (Picture, Color);
        if (share < 1)
        {
            Picture = OffPicture;
            base.DrawFace(to, size);
        }
        if (share > 0)
        {
            (Picture, Color) = (on, color.Fade(share));
            base.DrawFace(to, size);
        }
        (Picture, Color) = (on, color);
        if (Knob is null) return;
        var rect = GetRect(size);
        var way = size.X - size.Y;
        to.Picture(Knob, new(rect.Center + ((share - 0.5f) * way, 0) - Knob.Size / 2, Knob.Size), color);
    }

    private void Slide()
    {
        slide?.Kill();
        var aim = IsOn ? 1 : 0;
        if (ActiveInHierarchy) slide = this.TweenValue(share, aim, 0.18f, value => share = value).Ease(Ease.CubicInOut).InRealTime();
        else share = aim;
    }
}
