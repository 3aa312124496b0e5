using Quillet.Service;

namespace Quillet.Game;

/// <summary>The look of a tournament. There are two types: the normal tournament, and the super tournament that sometimes replaces it.</summary>
public sealed record TournamentAppearance(string Name, Tone Tone, Picture Icon, Picture Star, string LandscapeName, string AnnouncementKey)
{
    private static readonly TournamentAppearance
        Normal = new("Tournament", Theme.Purple, "ui/icon-trophy", "ui/icon-star", "6_4", "Tournament_Map_Des"),
        Super = new("Super tournament", Theme.Coral, "ui/icon-crown", "ui/icon-super-star", "10_5", "Tournament_Map_Super_Des");

    /// <summary>The look of the current tournament. If none is running, the look of the last one.</summary>
    public static TournamentAppearance Current => Get(Data.WeekendRankData.RankType.Value);

    public static TournamentAppearance Get(int rankType) => rankType == WeekendRankData.SuperType ? Super : Normal;

    /// <summary>Returns how many coins a player gets for the rank in the tournament.</summary>
    public int GetReward(RankPlayer player) => player.RewardCoin + (this == Super ? player.RewardCoinV2 : 0);

    /// <summary>Returns the picture of a block of the podium for the three best players.</summary>
    public Picture GetPodiumPicture(bool isFirst) => $"ui/podium-{Tone.Name}{(isFirst ? "-first" : "")}";
}
