namespace Quillet.Game;

/// <summary>The rewards of one step of an activity.</summary>
/// <param name="Counts">The amount of each reward.</param>
/// <param name="Ids">The id of each reward, see <see cref="Prize.FindById"/>; -1 for none.</param>
public sealed record ActivityGiftData(int[] Counts, int[] Ids)
{
    public IEnumerable<(int Id, int Count)> RewardCounts => Ids.Zip(Counts).Where(static reward => reward.First >= 0);
    public IEnumerable<Prize> Prizes => Ids.Zip(Counts, Prize.FindById).OfType<Prize>();
}
