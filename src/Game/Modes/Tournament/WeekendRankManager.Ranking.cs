using Quillet.Service;

namespace Quillet.Game;

// This part gives other code the tournament's ranking, and the player's rank and reward.
public sealed partial class WeekendRankManager
{
    private readonly TournamentRanking ranking = new();

    /// <summary>Returns the player's rank in the tournament, from 1; 0 if the rank isn't known.</summary>
    public int GetLocalRankIndex() => ranking.OwnRow?.Rank ?? 0;

    /// <summary>Returns the last ranking that the service has sent. If there is none, returns a list with only the player.</summary>
    public List<RankPlayer> GetRankList()
    {
        ranking.Show(State.RankList.Value);
        return ranking.Rows;
    }

    /// <summary>Returns the last ranking from the service, after moving the player to the rank for their latest stars.</summary>
    public List<RankPlayer> GetLocalRankList()
    {
        UpdateOwnRank();
        return ranking.Rows;
    }

    /// <summary>Returns the final ranking of the last tournament; null if it isn't known yet.</summary>
    public List<RankPlayer>? GetFinalRankList()
    {
        if (State.FinalRankList.Value is not { Count: > 0 } rows) return null;
        ranking.Show(rows);
        return ranking.Rows;
    }

    /// <summary>Returns how many coins the player gets for their rank.</summary>
    public int GetRewardCoin()
    {
        if (ranking.OwnRow is null) GetFinalRankList();
        return ranking.OwnRow is { } ownRow ? TournamentAppearance.Current.GetReward(ownRow) : 0;
    }

    /// <summary>Calculates the player's rank from their latest stars and the last ranking that the service has sent.</summary>
    public void UpdateOwnRank() => ranking.ApplyLatestStars(State.RankList.Value);
}
