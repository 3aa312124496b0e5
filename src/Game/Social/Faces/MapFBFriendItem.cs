using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Who stands at a level of the road: the face of the first, and how many are behind.</summary>
public sealed class MapFBFriendItem : Node
{
    private const float Face = 62;

    private readonly Photo photo = new(Face);
    private readonly Badge more = new() { Anchor = Center, Position = (26, 24), Scale = (0.72f, 0.72f) };

    public MapFBFriendItem()
    {
        Name = "Friends";
        Add(photo);
        // The other side is the level's.
        photo.Find("Computer")!.X *= -1;
        Add(more);
    }

    public IReadOnlyList<FBFriendItem> listFriend
    {
        get;
        set
        {
            field = value;
            photo.Show(value[0]);
            more.Text = value.Count > 1 ? $"+{value.Count - 1}" : "";
        }
    } = [];
}
