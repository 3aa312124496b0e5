namespace Quillet.Game;

// Further data about rewards. No dialog reads it yet.
public sealed partial class DialogData
{
    public int RewardType;

    /// <summary>Where the player got the rewards, as a <see cref="PropStatisticsData.RewardLocation"/>.</summary>
    public int RewardLocation;
}
