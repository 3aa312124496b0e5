using Quillet.Service;

namespace Quillet.Game;

/// <summary>The faces of friends who are in a world, as many as there is room for.</summary>
public sealed class FriendFaces : Row
{
    private const int Most = 4;
    private const float Face = 38;

    public FriendFaces(IReadOnlyList<FBFriendItem> friends)
    {
        (Name, FitWidth, FitHeight, Spacing) = ("Friends", true, true, -14);
        foreach (var friend in friends.Take(Most)) Add(new Photo(friend, Face));
        if (friends.Count > Most)
            Add(new Label
            {
                Text = $"+{friends.Count - Most}", TextSize = Theme.Small, Color = Theme.SoftInk, Align = Quillet.Engine.Align.Right,
                Size = (56, Face),
            });
    }
}
