namespace Quillet.Game.SideGames;

/// <summary>A step of a <see cref="UITileGameGuide"/>: what it says, and what it points at.</summary>
/// <param name="Message">"Tap the *first* one!" has one word in colour.</param>
public sealed record TileGameGuideStepData(string Message)
{
    /// <summary>What is lit, and tapped to go on; none for the whole page.</summary>
    public Node? Target { get; init; }
    /// <summary>How large the light is, in units of the page; the target's own size if left out.</summary>
    public Vec2? MaskSize { get; init; }
    /// <summary>That of the target's own picture if left out, or else round.</summary>
    public Picture? MaskShape { get; init; }
    public bool IsNeedArrow { get; init; }
    /// <summary>What a tap does besides going on.</summary>
    public Action? OnClickMaskAction { get; init; }
    /// <summary>Whether a tap beside the light counts too.</summary>
    public bool IsNeedBackgroundAction { get; init; }
    /// <summary>Whether the light closes in on the target. Nothing can be tapped meanwhile.</summary>
    public bool IsNeedAnimation { get; init; }
    /// <summary>The player drags something: nothing is dark, all can be touched, and whoever guides says when it is done.</summary>
    public bool IsDrag { get; init; }
    /// <summary>A tap beside the light does its action, but whoever guides says when to go on.</summary>
    public bool WaitCallback { get; init; }
    /// <summary>How far the text stands above the middle where it points at nothing.</summary>
    public float yOffset { get; init; }
}
