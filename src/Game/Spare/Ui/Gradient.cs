namespace Quillet.Game;

/// <summary>Lets its text shade from one colour to another, from top to bottom.</summary>
public sealed class Gradient : Component
{
    public Color topColor { get; set; } = Color.White;
    public Color bottomColor { get; set; } = Color.Black;

    public void UpdateMesh()
    {
        if (Node is Label text) (text.Color, text.LowerColor) = (topColor, bottomColor);
    }

    public void RefreshTopBottomColor(Color top, Color bottom)
    {
        (topColor, bottomColor) = (top, bottom);
        UpdateMesh();
    }

    protected override void OnEnable() => UpdateMesh();
}
