namespace Quillet.Game;

/// <summary>The rewards of one step of an activity.</summary>
/// <param name="nums">How many the player gets of each.</param>
/// <param name="types">The ids of the rewards, see <see cref="Prize.FindById"/>; -1 for none.</param>
public sealed record ActivityGiftData(int[] nums, int[] types)
{
    public IEnumerable<(int Id, int Count)> RewardCounts => types.Zip(nums).Where(static reward => reward.First >= 0);
    public IEnumerable<Prize> Prizes => types.Zip(nums, Prize.FindById).OfType<Prize>();
}
