namespace Quillet.Game;

public enum ScreenType { None, Pad, Normal, FullScree, SomeiOSDevice }

public enum ScreenFitValue { None, Position, Scale }

/// <summary>The side of the window with which a canvas scales.</summary>
public enum CanvasScalerFit { Unchanged, Width, Both, Height }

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
            if (change.Kind == ScreenFitValue.Scale) node.Scale = change.Value;
            else if (change.Kind == ScreenFitValue.Position) node.LocalPosition = originalPosition + change.Value;
        }
    }

    private void SetCanvasScale(Canvas canvas)
    {
        if (CanvasFit == CanvasScalerFit.Unchanged) return;
        canvas.MatchWidthOrHeight = CanvasFit switch
        {
            CanvasScalerFit.Width => 0,
            CanvasScalerFit.Both => 0.5f,
            _ => 1,
        };
    }
}
