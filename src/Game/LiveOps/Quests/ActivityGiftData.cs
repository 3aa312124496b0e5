namespace Quillet.Game;

/// <summary>The rewards of one step of an activity.</summary>
/// <param name="Counts">How many the player gets of each.</param>
/// <param name="Ids">The ids of the rewards, see <see cref="Prize.FindById"/>; -1 for none.</param>
public sealed record ActivityGiftData(int[] Counts, int[] Ids)
{
    public IEnumerable<(int Id, int Count)> RewardCounts => Ids.Zip(Counts).Where(static reward => reward.First >= 0);
    public IEnumerable<Prize> Prizes => Ids.Zip(Counts, Prize.FindById).OfType<Prize>();
}
