/*
 * Keeps the place from which the shop was last opened, in a PerStage value that the static Source
 * property reads and writes.
 */
namespace Quillet.Game;

/// <summary>The shop.</summary>
public sealed class StoreDialog : Dialog
{
    private static readonly PerStage<OpenSource> _source = new();

    public enum OpenSource
    {
        Map, Setting, ButtterflyFail, BuyLife, HalloweenFail, HalloweenBuyLife, NormalHint, SpecificHint, MultiHint, TileGame,
    }

    /// <summary>From where it was opened last.</summary>
    public static OpenSource Source { get => _source.Value; set => _source.Value = value; }
}
