using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// A player's face in a ring: one of the game's own pictures. What another player said is no address, so nothing is ever loaded for it.
/// </summary>
public class Photo : Panel
{
    /// <summary>The ring's picture is larger than the ring, for its shadow.</summary>
    private const float WithShadow = 1.16f, Inside = 0.87f, SignSize = 0.46f;

    private readonly Panel face;
    private readonly float size;
    private Panel? sign;

    /// <param name="ring">"white", or a metal.</param>
    public Photo(float size, string ring = "white")
    {
        this.size = size;
        (Name, Picture, Size) = ("Photo", $"ui/disc-{ring}", Vec2.One * size * WithShadow);
        face = Add(new Panel { Size = Vec2.One * size * Inside });
        url = "";
    }

    public Photo(FBFriendItem player, float size, string ring = "white") : this(size, ring) => Show(player);

    /// <summary>The picture's name. What names none shows the first one.</summary>
    public string? url
    {
        get;
        set => face.Picture = $"avatar/avatar_{PlayerAppearance.FindPictureNumber(field = value) ?? 0}";
    }

    /// <summary>Whether the computer plays them, which a small sign says.</summary>
    public bool IsComputer
    {
        get => sign?.Active == true;
        set
        {
            if (value) sign ??= Add(MakeSign());
            sign?.Active = value;
        }
    }

    /// <summary>Where the sign stands: 1 for the right, -1 for the left.</summary>
    public int SignSide { get; init; } = 1;

    public void Show(FBFriendItem player) => (url, IsComputer) = (player.photoUrl, ComputerFriend.FindNumber(player.id) is not null);

    private Panel MakeSign() => new("Computer")
    {
        Picture = "ui/dot", Size = Vec2.One * size * SignSize, Position = (size * 0.36f * SignSide, -size * 0.34f),
        Children = [new Panel { Picture = "ui/icon-robot", Size = Vec2.One * size * SignSize * 0.82f }],
    };
}
