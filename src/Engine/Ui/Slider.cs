namespace Quillet.Engine;

/// <summary>A value from 0 to 1 that is set by dragging a knob, or by pressing anywhere on the track.</summary>
public class Slider : Node, IPointerTarget, IDragTarget
{
    private float before;
    private float grip;

    public Slider()
    {
        Touchable = true;
        Size = (400, 60);
        Add(new Panel("Track") { Picture = "ui/slider-track", Anchor = Anchor.MiddleRow, Size = (0, 20) });
        var way = Add(new Node("Way") { Anchor = Anchor.Fill, Size = (-44, 0) });
        way.Add(new Panel("Bar") { Picture = "ui/slider-fill", Pivot = (1, 0.5f), Size = (22, 20) });
        way.Add(new Panel("Knob") { Picture = "ui/slider-knob" }).TakePictureSize();
        Place();
    }

    // Found anew each time, so that a copy of the slider moves its own parts.
    public Panel Track => (Panel)Children[0];
    /// <summary>The filled part of the track.</summary>
    public Panel Bar => (Panel)Children[1].Children[0];
    public Panel Knob => (Panel)Children[1].Children[1];

    /// <summary>A change by code is told as one by hand is; <see cref="SetWithoutNotify"/> tells nobody.</summary>
    public float Value
    {
        get;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (field == value) return;
            field = value;
            Place();
            Changed?.Invoke(value);
        }
    }

    public Action<float>? Changed { get; set; }

    public void SetWithoutNotify(float value)
    {
        var changed = Changed;
        Changed = null;
        Value = value;
        Changed = changed;
    }

    private void Place()
    {
        Bar.Anchor = new((0, 0.5f), (Value, 0.5f));
        Knob.Anchor = Anchor.At(Value, 0.5f);
    }

    void IPointerTarget.OnPress(Vec2 screen)
    {
        before = Value;
        var off = Picking.ScreenToLocal(Knob, screen).X;
        // Held by its edge, the knob doesn't jump.
        grip = Math.Abs(off) <= Knob.Width / 2 ? off : 0;
        Follow(screen);
    }

    void IPointerTarget.OnCancel()
    {
        // Lists are dragged by whatever lies on them, which must not move the knob.
        if (!Stage.Input.IsDragging) Value = before;
    }

    bool IDragTarget.WantsDrag(Vec2 direction) => Math.Abs(direction.X) > Math.Abs(direction.Y);
    void IDragTarget.OnDrag(Vec2 screen) => Follow(screen);

    private void Follow(Vec2 screen)
    {
        var way = Children[1];
        var rect = way.Rect;
        Value = (Picking.ScreenToLocal(way, screen).X - grip - rect.X) / rect.Width;
    }
}
