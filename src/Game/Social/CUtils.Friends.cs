using Quillet.Service;

namespace Quillet.Game;

public static partial class CUtils
{
    /// <summary>From the lowest score to the highest.</summary>
    public static List<FBFriendItem> GetOrderedFriends() => [.. Data.FireBaseData.listFriend.Values.OrderBy(static friend => friend.GetScore())];

    /// <summary>With the player among them, after friends who have as much.</summary>
    public static List<FBFriendItem> GetOrderedFriendsIncludeSelf() =>
        [.. Data.FireBaseData.listFriend.Values.Append(CreateOwnFriendItem()).OrderBy(static friend => friend.GetScore())];

    /// <summary>The player as friends see them.</summary>
    public static FBFriendItem CreateOwnFriendItem()
    {
        var (self, level) = (Data.FireBaseData, Data.LevelData);
        return new()
        {
            id = self.FBUserID, photoUrl = self.FaceBookImageUrl, name = self.FBUsername, score = $"{Data.ScoreData.All_PlayerScore}",
            world = $"{level.UnlockedWorld}", subWorld = $"{level.UnlockedSubWorld}", level = $"{level.UnlockedLevel}",
        };
    }
}
