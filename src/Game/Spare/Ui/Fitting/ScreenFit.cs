namespace Quillet.Game;

public enum ScreenType { None, Pad, Normal, FullScree, SomeiOSDevice }

public enum ScreenFitValue { none, localposition, scale }

/// <summary>Whether a canvas scales with the width of the window (zero), its height (one), or both.</summary>
public enum CanvasScalerFit { ignore, zero, zero_point_five, one }

/// <summary>A change to a node: its offset from its original position, or its scale.</summary>
public sealed record ScreenFitChild(ScreenFitValue Kind, Vec2 Value);

/// <summary>The changes to a node for a type of screen.</summary>
public sealed record ScreenFit(params ScreenFitChild[] Changes)
{
    public CanvasScalerFit CanvasFit { get; init; }

    /// <param name="originalPosition">The node's original position.</param>
    public void Fit(Node node, Vec2 originalPosition)
    {
        if (CanvasFit != CanvasScalerFit.ignore && node is Canvas canvas) canvas.MatchWidthOrHeight = (CanvasFit - CanvasScalerFit.zero) / 2f;
        foreach (var change in Changes)
        {
            if (change.Kind == ScreenFitValue.scale) node.Scale = change.Value;
            else if (change.Kind == ScreenFitValue.localposition) node.LocalPosition = originalPosition + change.Value;
        }
    }
}
