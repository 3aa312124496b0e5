namespace Quillet.Game;

/// <summary>The one or two rewards of an activity's step: their numbers, -1 for none, and how many of each.</summary>
public sealed record ActivityGiftData(int[] nums, int[] types)
{
    public IEnumerable<(int Id, int Count)> RewardCounts => types.Zip(nums).Where(static reward => reward.First >= 0);
    public IEnumerable<Prize> Prizes => types.Zip(nums, Prize.FindById).OfType<Prize>();
}
