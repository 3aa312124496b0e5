using Quillet.Service;

namespace Quillet.Game;

public static partial class CUtils
{
    /// <summary>
    /// Returns the friends, and computer players nearby who aren't friends yet, in ascending order of their scores. <see cref="FireBaseData.Friends"/> has only
    /// the friends. Callers calculate ranks from this order.
    /// </summary>
    public static List<FBFriendItem> GetOrderedFriends() => [.. Data.FireBaseData.listFriend.Values.OrderBy(static friend => friend.GetScore())];

    /// <summary>
    /// Returns the friends and the player in ascending order of their scores. If a friend has the player's score, the friend comes first. Callers
    /// calculate ranks from this order.
    /// </summary>
    public static List<FBFriendItem> GetOrderedFriendsIncludeSelf() =>
        [.. Data.FireBaseData.listFriend.Values.Append(CreateOwnFriendItem()).OrderBy(static friend => friend.GetScore())];

    /// <summary>Creates the player's own record, as friends see it.</summary>
    public static FBFriendItem CreateOwnFriendItem()
    {
        var self = Data.FireBaseData;
        var level = Data.LevelData;
        return new()
        {
            id = self.FBUserID, photoUrl = self.FaceBookImageUrl, name = self.FBUsername, score = $"{Data.ScoreData.All_PlayerScore}",
            world = $"{level.UnlockedWorld}", subWorld = $"{level.UnlockedSubWorld}", level = $"{level.UnlockedLevel}",
        };
    }
}
