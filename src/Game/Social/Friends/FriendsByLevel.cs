using Quillet.Service;

namespace Quillet.Game;

/// <summary>Finds the friends who are at a level. The friends are only sorted again when a friend or the player has reached another level.</summary>
internal sealed class FriendsByLevel
{
    private (int FriendsVersion, (int, int, int) OwnLevel)? sortedState;
    private ILookup<(int World, int SubWorld, int Level), FBFriendItem>? friends;

    /// <summary>Returns the level of a friend. Each number is 0 if it is unknown.</summary>
    public static (int World, int SubWorld, int Level) GetLevel(FBFriendItem friend) =>
        (ParseNumber(friend.world), ParseNumber(friend.subWorld), ParseNumber(friend.level));

    /// <summary>Returns the friends who are at a level, in ascending order of their scores. Includes the player if they are at this level.</summary>
    public IReadOnlyList<FBFriendItem> Get(int world, int subWorld, int level)
    {
        var player = Data.LevelData;
        var state = (Data.FireBaseData.FriendsVersion, (player.UnlockedWorld, player.UnlockedSubWorld, player.UnlockedLevel));
        if (friends is null || sortedState != state)
        {
            friends = CUtils.GetOrderedFriendsIncludeSelf().ToLookup(GetLevel);
            sortedState = state;
        }
        return [.. friends[(world, subWorld, level)]];
    }

    private static int ParseNumber(string? text) => int.TryParse(text, out var number) ? number : 0;
}
