namespace Quillet.Engine;

/// <summary>How a picture fits its panel.</summary>
public enum PictureFit { Stretch, Contain, Cover }

/// <summary>From where a partly filled panel grows.</summary>
public enum FillFrom { Left, Right, Bottom, Top, Clockwise, CounterClockwise }

/// <summary>A rectangle with a picture, a nine-patch or a plain colour.</summary>
public class Panel : Node
{
    public Panel() { }
    public Panel(string name) : base(name) { }

    /// <summary>Null for a plain rectangle in the panel's colour.</summary>
    public Picture? Picture { get; set; }
    public PictureFit Fit { get; set; }

    /// <summary>The share that is shown, 0 to 1.</summary>
    public float Fill { get; set; } = 1;
    public FillFrom FillFrom { get; set; }
}
