using Quillet.Service;

namespace Quillet.Game;

/// <summary>Shows the pictures of friends who are in a world of the map. If there are too many, a number stands for the others.</summary>
public sealed class FriendFaces : Row
{
    private const int MaxFaces = 4;
    private const float FaceSize = 38;

    public FriendFaces(IReadOnlyList<FBFriendItem> friends)
    {
        Name = "Friends";
        FitWidth = true;
        FitHeight = true;
        Spacing = -14;
        foreach (var friend in friends.Take(MaxFaces)) Add(new Photo(friend, FaceSize));
        if (friends.Count > MaxFaces)
            Add(new Label
            {
                Text = $"+{friends.Count - MaxFaces}", TextSize = Theme.Small, Color = Theme.SoftInk, Align = Quillet.Engine.Align.Right,
                Size = (56, FaceSize),
            });
    }
}
