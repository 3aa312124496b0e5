namespace Quillet.Game;

/// <summary>Keeps what lies at the upper or lower edge away from it on long screens.</summary>
public sealed class IPhoneXAdapter : Component
{
    public const int TOP_YOffset = 110, BOTTOM_YOffset = 102;
    private const int SmallTop = 73, SmallBottom = 68;
    private const float Long = 2;

    /// <summary>Whether it lies at the lower edge.</summary>
    public bool bottom { get; init; }
    /// <summary>Whether less is enough.</summary>
    public bool scale { get; init; }
    /// <summary>A layout gets more room at that side, and stays where it is.</summary>
    public bool controlPadding { get; init; } = true;

    protected override void OnCreate()
    {
        if (Stage.Screen.HeightToWidth < Long) return;
        var offset = bottom ? (scale ? SmallBottom : BOTTOM_YOffset) : scale ? SmallTop : TOP_YOffset;
        if (!controlPadding || Node is not Layout layout) Node.Y += bottom ? offset : -offset;
        else if (bottom) layout.Padding = layout.Padding with { Bottom = layout.Padding.Bottom + offset };
        else layout.Padding = layout.Padding with { Top = layout.Padding.Top + offset };
    }
}
