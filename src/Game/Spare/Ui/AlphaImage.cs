namespace Quillet.Game;

/// <summary>An invisible area that receives clicks.</summary>
public sealed class AlphaImage : Node
{
    public AlphaImage() => Touchable = true;
}
