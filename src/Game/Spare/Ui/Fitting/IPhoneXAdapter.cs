namespace Quillet.Game;

/// <summary>Moves a node away from the upper or lower edge on tall screens.</summary>
public sealed class IPhoneXAdapter : Component
{
    public const int TopOffset = 110, BottomOffset = 102;
    private const int SmallTopOffset = 73, SmallBottomOffset = 68;

    /// <summary>The ratio of height to width from which a screen is tall.</summary>
    private const float MinTallRatio = 2;

    /// <summary>Whether the node is at the lower edge.</summary>
    public bool IsAtBottom { get; init; }

    /// <summary>Whether to use the smaller offset.</summary>
    public bool IsSmall { get; init; }

    /// <summary>Whether to increase the padding if the node is a layout, instead of moving it.</summary>
    public bool ChangesPadding { get; init; } = true;

    protected override void OnCreate()
    {
        if (Stage.Screen.HeightToWidth < MinTallRatio) return;
        var topOffset = IsSmall ? SmallTopOffset : TopOffset;
        var bottomOffset = IsSmall ? SmallBottomOffset : BottomOffset;
        var offset = IsAtBottom ? bottomOffset : topOffset;
        if (!ChangesPadding || Node is not Layout layout) Node.Y += IsAtBottom ? offset : -offset;
        else if (IsAtBottom) layout.Padding = layout.Padding with { Bottom = layout.Padding.Bottom + offset };
        else layout.Padding = layout.Padding with { Top = layout.Padding.Top + offset };
    }
}
