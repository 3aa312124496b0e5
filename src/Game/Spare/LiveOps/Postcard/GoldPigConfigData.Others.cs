/*
 * Passes on two configured numbers and the last postcard, which requires a non-empty postCards.
 */
namespace Quillet.Game.Postcards;

// Further values of the configuration.
public sealed partial class GoldPigConfigData
{
    public int NormalPigRate => config.NormalPigRate;
    public int NextCollectUpLimit => config.NextCollectUpLimit;
    public PostCard LastPostCard => postCards[^1];
}
