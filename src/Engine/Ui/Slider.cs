namespace Quillet.Engine;

/// <summary>Selects a value from 0 to 1. The player drags the knob, or presses anywhere on the track to move the knob there.</summary>
public class Slider : Node, IPointerTarget, IDragTarget
{
    private float currentValue;
    private float valueBeforePress;

    /// <summary>How far to the right of the knob's centre the player has pressed it.</summary>
    private float grabOffset;

    public Slider()
    {
        Touchable = true;
        Size = (400, 60);
        Add(new Panel("Track") { Picture = "ui/slider-track", Anchor = Anchor.MiddleRow, Size = (0, 20) });
        var range = Add(new Node("Way") { Anchor = Anchor.Fill, Size = (-44, 0) });
        range.Add(new Panel("Bar") { Picture = "ui/slider-fill", Pivot = (1, 0.5f), Size = (22, 20) });
        range.Add(new Panel("Knob") { Picture = "ui/slider-knob" }).MatchPictureSize();
        PlaceKnob();
    }

    // These parts aren't stored in fields, because a copy of the slider has its own parts.
    public Panel Track => (Panel)Children[0];

    /// <summary>The filled part of the track.</summary>
    public Panel Bar => (Panel)KnobRange.Children[0];

    /// <summary>The knob. Its range ends where this picture touches the ends of the track. For a smaller slider, scale the slider, not the knob.</summary>
    public Panel Knob => (Panel)KnobRange.Children[1];

    /// <summary>The area in which the centre of the knob can move.</summary>
    private Node KnobRange => Children[1];

    /// <summary>Setting this raises <see cref="Changed"/>, like a drag does. Use <see cref="SetWithoutNotify"/> to move the knob silently.</summary>
    public float Value
    {
        get => currentValue;
        set
        {
            var oldValue = currentValue;
            SetWithoutNotify(value);
            if (currentValue != oldValue) Changed?.Invoke(currentValue);
        }
    }

    public Action<float>? Changed { get; set; }

    public void SetWithoutNotify(float value)
    {
        var validValue = Math.Clamp(value, 0, 1);
        if (validValue == currentValue) return;
        currentValue = validValue;
        PlaceKnob();
    }

    private void PlaceKnob()
    {
        Bar.Anchor = new((0, 0.5f), (Value, 0.5f));
        Knob.Anchor = Anchor.At(Value, 0.5f);
    }

    void IPointerTarget.OnPress(Vec2 screenPosition)
    {
        valueBeforePress = Value;
        var distance = Picking.ScreenToLocal(Knob, screenPosition).X;
        // If the player presses the knob near its edge, the knob doesn't jump to the pointer, but keeps its distance to it.
        var isOnKnob = Math.Abs(distance) <= Knob.Width / 2;
        grabOffset = isOnKnob ? distance : 0;
        MoveKnobTo(screenPosition);
    }

    void IPointerTarget.OnCancel()
    {
        // If the press has become a drag of the list around the slider, the value is reset. If a drag of the knob is interrupted, its value stays.
        if (!Stage.Input.IsDragging) Value = valueBeforePress;
    }

    bool IDragTarget.WantsDrag(Vec2 direction) => Math.Abs(direction.X) > Math.Abs(direction.Y);
    void IDragTarget.OnDrag(Vec2 screenPosition) => MoveKnobTo(screenPosition);

    private void MoveKnobTo(Vec2 screenPosition)
    {
        var range = KnobRange.Rect;
        var knobX = Picking.ScreenToLocal(KnobRange, screenPosition).X - grabOffset;
        Value = (knobX - range.X) / range.Width;
    }
}
