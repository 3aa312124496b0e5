namespace Quillet.Game;

public enum ScreenType { None, Pad, Normal, FullScree, SomeiOSDevice }

public enum ScreenFitValue { none, localposition, scale }

/// <summary>Whether a canvas scales with the width of the window (zero), its height (one), or both.</summary>
public enum CanvasScalerFit { ignore, zero, zero_point_five, one }

/// <summary>A change to a node: its offset from its original position, or its scale.</summary>
public sealed record ScreenFitChild(ScreenFitValue screenfitvalue, Vec2 targetvalue);

/// <summary>The changes to a node for a type of screen.</summary>
public sealed record ScreenFit(params ScreenFitChild[] screenFitChilds)
{
    public CanvasScalerFit canvasScaler { get; init; }

    /// <param name="alocalPosition">The node's original position.</param>
    public void Fit(Node selftransform, Vec2 alocalPosition)
    {
        if (canvasScaler != CanvasScalerFit.ignore && selftransform is Canvas canvas) canvas.MatchWidthOrHeight = (canvasScaler - CanvasScalerFit.zero) / 2f;
        foreach (var child in screenFitChilds)
        {
            if (child.screenfitvalue == ScreenFitValue.scale) selftransform.Scale = child.targetvalue;
            else if (child.screenfitvalue == ScreenFitValue.localposition) selftransform.LocalPosition = alocalPosition + child.targetvalue;
        }
    }
}
