namespace Quillet.Game;

/// <summary>Moves a node away from the upper or lower edge on tall screens.</summary>
public sealed class IPhoneXAdapter : Component
{
    public const int TOP_YOffset = 110, BOTTOM_YOffset = 102;
    private const int SmallTopOffset = 73, SmallBottomOffset = 68;

    /// <summary>The ratio of height to width from which a screen is tall.</summary>
    private const float MinTallRatio = 2;

    /// <summary>Whether the node is at the lower edge.</summary>
    public bool bottom { get; init; }

    /// <summary>Whether to use the smaller offset.</summary>
    public bool scale { get; init; }

    /// <summary>Whether to increase the padding if the node is a layout, instead of moving it.</summary>
    public bool controlPadding { get; init; } = true;

    protected override void OnCreate()
    {
        if (Stage.Screen.HeightToWidth < MinTallRatio) return;
        var topOffset = scale ? SmallTopOffset : TOP_YOffset;
        var bottomOffset = scale ? SmallBottomOffset : BOTTOM_YOffset;
        var offset = bottom ? bottomOffset : topOffset;
        if (!controlPadding || Node is not Layout layout) Node.Y += bottom ? offset : -offset;
        else if (bottom) layout.Padding = layout.Padding with { Bottom = layout.Padding.Bottom + offset };
        else layout.Padding = layout.Padding with { Top = layout.Padding.Top + offset };
    }
}
