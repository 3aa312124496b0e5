namespace Quillet.Game.SideGames;

/// <summary>A step of a <see cref="UITileGameGuide"/>: its text, and the node that it points at.</summary>
/// <param name="Message">Words between asterisks are highlighted: "Tap the *first* one!"</param>
public sealed record TileGameGuideStepData(string Message)
{
    /// <summary>The node that is left bright, and that the player taps to continue. Without it the whole page is dark and can be tapped.</summary>
    public Node? Target { get; init; }

    /// <summary>The size of the bright area, in units of the page; if left out, that of the target.</summary>
    public Vec2? MaskSize { get; init; }

    /// <summary>The shape of the bright area; if left out, that of the target's picture. A target without a picture gets a round area.</summary>
    public Picture? MaskShape { get; init; }

    /// <summary>Whether a hand shows where to tap.</summary>
    public bool IsNeedArrow { get; init; }

    /// <summary>Called when the player taps the target, before the next step begins.</summary>
    public Action? OnClickMaskAction { get; init; }

    /// <summary>Whether the player can also tap outside the bright area to continue.</summary>
    public bool IsNeedBackgroundAction { get; init; }

    /// <summary>Whether the bright area shrinks down to the target. The pointer is locked during this animation.</summary>
    public bool IsNeedAnimation { get; init; }

    /// <summary>Whether the player has to drag something. Nothing is dark or blocked then, and the caller starts the next step.</summary>
    public bool IsDrag { get; init; }

    /// <summary>Whether the caller starts the next step after a tap outside the bright area. The tap only calls the action.</summary>
    public bool WaitCallback { get; init; }

    /// <summary>How far the text is above the middle of the page, if there is no target.</summary>
    public float yOffset { get; init; }
}
