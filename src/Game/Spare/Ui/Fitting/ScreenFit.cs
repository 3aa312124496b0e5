namespace Quillet.Game;

public enum ScreenType { None, Pad, Normal, FullScree, SomeiOSDevice }

public enum ScreenFitValue { none, localposition, scale }

/// <summary>Which side of the window a canvas goes by.</summary>
public enum CanvasScalerFit { ignore, zero, zero_point_five, one }

/// <summary>A change to a node: where it lies from its usual place, or how large it is.</summary>
public sealed record ScreenFitChild(ScreenFitValue screenfitvalue, Vec2 targetvalue);

/// <summary>All that changes on one shape of screen.</summary>
public sealed record ScreenFit(params ScreenFitChild[] screenFitChilds)
{
    public CanvasScalerFit canvasScaler { get; init; }

    /// <param name="alocalPosition">The node's usual place.</param>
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
