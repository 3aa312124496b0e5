namespace Quillet.Game;

// A further name for a place where ads are shown.
public sealed partial class AdManager
{
    public const string Location_RewardVideo = "reward";
}
