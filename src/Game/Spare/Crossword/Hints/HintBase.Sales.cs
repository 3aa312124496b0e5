namespace Quillet.Game;

// Another way to read the sale of a hint.
public abstract partial class HintBase
{
    /// <summary>Returns the remaining time of this hint's sale.</summary>
    public TimeSpan CheckHintHalf() => Stock.SaleTimeLeft;
}
