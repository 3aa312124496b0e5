/*
 * Copies two colours to the label when the component is enabled or when SetColors is called.
 * Setting a colour property alone doesn't reach the label until UpdateLabel runs.
 */
namespace Quillet.Game;

/// <summary>Colours its label with a vertical gradient.</summary>
public sealed class Gradient : Component
{
    public Color TopColor { get; set; } = Color.White;
    public Color BottomColor { get; set; } = Color.Black;

    public void UpdateLabel()
    {
        if (Node is not Label label) return;
        label.Color = TopColor;
        label.LowerColor = BottomColor;
    }

    public void SetColors(Color top, Color bottom)
    {
        TopColor = top;
        BottomColor = bottom;
        UpdateLabel();
    }

    protected override void OnEnable() => UpdateLabel();
}
