namespace Quillet.Game;

/// <summary>Colours its label with a vertical gradient.</summary>
public sealed class Gradient : Component
{
    public Color topColor { get; set; } = Color.White;
    public Color bottomColor { get; set; } = Color.Black;

    public void UpdateMesh()
    {
        if (Node is not Label label) return;
        label.Color = topColor;
        label.LowerColor = bottomColor;
    }

    public void RefreshTopBottomColor(Color top, Color bottom)
    {
        topColor = top;
        bottomColor = bottom;
        UpdateMesh();
    }

    protected override void OnEnable() => UpdateMesh();
}
