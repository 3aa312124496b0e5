namespace Quillet.Game;

/// <summary>The rewards for completing a step of an activity.</summary>
/// <param name="Counts">The amount of each reward.</param>
/// <param name="Ids">The id of each reward, see <see cref="Prize.FindById"/>. An id of -1 stands for no reward.</param>
public sealed record ActivityGiftData(int[] Counts, int[] Ids)
{
    public IEnumerable<(int Id, int Count)> RewardCounts => Ids.Zip(Counts).Where(static reward => reward.First >= 0);
    public IEnumerable<Prize> Prizes => Ids.Zip(Counts, Prize.FindById).OfType<Prize>();
}
