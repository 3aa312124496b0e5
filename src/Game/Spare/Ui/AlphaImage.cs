namespace Quillet.Game;

/// <summary>A place that can be touched but isn't seen.</summary>
public sealed class AlphaImage : Node
{
    public AlphaImage() => Touchable = true;
}
