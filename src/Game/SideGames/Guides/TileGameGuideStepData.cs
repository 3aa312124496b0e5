namespace Quillet.Game.SideGames;

/// <summary>A step of a tutorial: a text, and the part of the page to which it points.</summary>
/// <param name="Message">The text. Words between asterisks are highlighted: "Tap the *first* one!"</param>
public sealed record TileGameGuideStepData(string Message)
{
    /// <summary>The node that the player has to tap. It stays bright while the rest of the page is dark. If null, the player can tap anywhere.</summary>
    public Node? Target { get; init; }

    /// <summary>
    /// The size of the bright area around the node. If null, the area is as large as the node. Only used together with <see cref="MaskShape"/>, or if
    /// the node has no picture.
    /// </summary>
    public Vec2? MaskSize { get; init; }

    /// <summary>
    /// The shape of the bright area around the node. If null, it has the shape of the node's picture, or is round if the node has no picture.
    /// </summary>
    public Picture? MaskShape { get; init; }

    /// <summary>Whether a hand shows the player where to tap.</summary>
    public bool IsNeedArrow { get; init; }

    /// <summary>Called when the player taps the node, before the next step begins.</summary>
    public Action? OnClickMaskAction { get; init; }

    /// <summary>Whether the player can also tap anywhere else on the page to continue the tutorial.</summary>
    public bool IsNeedBackgroundAction { get; init; }

    /// <summary>Whether the bright area starts large, and then shrinks to the node.</summary>
    public bool IsNeedAnimation { get; init; }

    /// <summary>Whether the player has to drag something instead of tapping it. The caller then has to start the next step.</summary>
    public bool IsDrag { get; init; }

    /// <summary>
    /// Whether a tap outside the bright area only calls <see cref="OnClickMaskAction"/>, and doesn't start the next step. The caller then has to
    /// start it.
    /// </summary>
    public bool WaitCallback { get; init; }

    /// <summary>How far the text is above the middle of the page. Only used if the step doesn't point to a node.</summary>
    public float yOffset { get; init; }
}
