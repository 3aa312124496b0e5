namespace Quillet.Game;

public enum ScreenType { None, Pad, Normal, FullScree, SomeiOSDevice }

public enum ScreenFitValue { none, localposition, scale }

/// <summary>Whether a canvas scales with the width of the window (zero), its height (one), or both. "ignore" changes nothing.</summary>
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
        if (node is Canvas canvas) SetCanvasScale(canvas);
        foreach (var change in Changes)
        {
            if (change.Kind == ScreenFitValue.scale) node.Scale = change.Value;
            else if (change.Kind == ScreenFitValue.localposition) node.LocalPosition = originalPosition + change.Value;
        }
    }

    private void SetCanvasScale(Canvas canvas)
    {
        if (CanvasFit == CanvasScalerFit.ignore) return;
        canvas.MatchWidthOrHeight = CanvasFit switch
        {
            CanvasScalerFit.zero => 0,
            CanvasScalerFit.zero_point_five => 0.5f,
            _ => 1,
        };
    }
}
