namespace Quillet.Game;

public static partial class CUtils
{
    /// <summary>From the lowest score to the highest.</summary>
    public static List<FBFriendItem> GetOrderedFriends() => [.. Data.FireBaseData.listFriend.Values.OrderBy(static friend => friend.GetScore())];

    /// <summary>With the player among them, after friends who have as much.</summary>
    public static List<FBFriendItem> GetOrderedFriendsIncludeSelf()
    {
        var data = Data;
        var (self, level) = (data.FireBaseData, data.LevelData);
        return [.. self.listFriend.Values.Append(new FBFriendItem
        {
            id = self.FBUserID, photoUrl = self.FaceBookImageUrl, name = self.FBUsername, score = $"{data.ScoreData.All_PlayerScore}",
            world = $"{level.UnlockedWorld}", subWorld = $"{level.UnlockedSubWorld}", level = $"{level.UnlockedLevel}",
        }).OrderBy(static friend => friend.GetScore())];
    }
}
