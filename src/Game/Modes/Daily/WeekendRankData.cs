namespace Quillet.Game;

/// <summary>The player's part in the weekly tournament.</summary>
public sealed class WeekendRankData : IData
{
    public bool IsDuringRank { get; set; }
    /// <summary>1 for the large tournament.</summary>
    public int RankType { get; set; }
    public PrefData<bool> CollectStarGuideShown { get; } = new BoolPrefData(PrefKeys.weekrank_guide_collect_star, false);

    public void Initilize() { }
}
