using Quillet.Service;

namespace Quillet.Game;

public sealed partial class FaceBookManager
{
    /// <summary>The player and their friends, the highest score first. Set by <see cref="FBGraph.GetScores"/>.</summary>
    public IReadOnlyList<FBFriendItem> Scores { get; set; } = [];

    public List<FBFriendItem> GetFriendsBySubworld(int world, int subWorld) =>
        GetFriendsByWorld(world).FindAll(friend => FriendsByLevel.GetLevel(friend).SubWorld == subWorld);

    // These methods have no effect, since listFriend returns a new dictionary each time.
    public void AddFriendItem(FBFriendItem item) => Data.FireBaseData.listFriend.TryAdd(item.id, item);
    public void RemoveFriendItem(string id) => Data.FireBaseData.listFriend.Remove(id);
    public void RemoveFriendItem(FBFriendItem item) => RemoveFriendItem(item.id);
}
