using Quillet.Service;

namespace Quillet.Game;

/// <summary>The look of the two types of tournament: the normal one, and the super tournament that replaces it at times.</summary>
public sealed record TournamentAppearance(string Name, Tone Tone, Picture Icon, Picture Star, string LandscapeName, string AnnouncementKey)
{
    private static readonly TournamentAppearance
        Normal = new("Tournament", Theme.Purple, "ui/icon-trophy", "ui/icon-star", "6_4", "Tournament_Map_Des"),
        Super = new("Super tournament", Theme.Coral, "ui/icon-crown", "ui/icon-super-star", "10_5", "Tournament_Map_Super_Des");

    /// <summary>The look of the tournament that runs or ran last.</summary>
    public static TournamentAppearance Current => Get(Data.WeekendRankData.RankType.Value);

    public static TournamentAppearance Get(int rankType) => rankType == WeekendRankData.SuperType ? Super : Normal;

    /// <summary>Returns the coins for a player's rank.</summary>
    public int GetReward(RankPlayer player) => player.RewardCoin + (this == Super ? player.RewardCoinV2 : 0);

    /// <summary>Returns the picture of a podium block.</summary>
    public Picture GetPodiumPicture(bool isFirst) => $"ui/podium-{Tone.Name}{(isFirst ? "-first" : "")}";
}
