namespace Quillet.Game;

/// <summary>The player's part in the weekly tournament.</summary>
public sealed class WeekendRankData : IData
{
    public bool IsDuringRank { get; set; }
    /// <summary>When the next tournament begins, and when this one ends; the first day of all while that isn't known.</summary>
    public DateTime BeginTime { get; set; }
    public DateTime EndTime { get; set; }
    /// <summary>1 for the large tournament.</summary>
    public int RankType { get; set; }
    public PrefData<bool> CollectStarGuideShown { get; } = new BoolPrefData(PrefKeys.weekrank_guide_collect_star, false);

    public void Initilize() { }
}
