using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Shows a player's picture in a ring. Only the game's own pictures are shown. A picture name sent by another player is never used as an address.
/// </summary>
public class Photo : Panel
{
    /// <summary>
    /// The image of the ring includes a shadow, so it must be drawn larger than the ring itself. Its size is multiplied by this number.
    /// </summary>
    private const float RingPictureScale = 1.16f;

    private const float FaceScale = 0.87f, SignScale = 0.46f;

    private readonly Panel face;
    private readonly float size;
    private Panel? sign;

    /// <param name="ring">The colour of the ring: "white", "gold", "silver" or "bronze".</param>
    public Photo(float size, string ring = "white")
    {
        this.size = size;
        Name = "Photo";
        Picture = $"ui/disc-{ring}";
        Size = Vec2.One * size * RingPictureScale;
        face = Add(new Panel { Size = Vec2.One * size * FaceScale });
        PictureName = "";
    }

    public Photo(FBFriendItem player, float size, string ring = "white") : this(size, ring) => Show(player);

    /// <summary>The name of the player's picture. If there is no such picture, the first one is shown.</summary>
    public string? PictureName
    {
        get;
        set
        {
            field = value;
            face.Picture = $"avatar/avatar_{PlayerAppearance.FindPictureNumber(value) ?? 0}";
        }
    }

    /// <summary>Whether a small sign marks the player as a computer player.</summary>
    public bool IsComputer
    {
        get => sign?.Active == true;
        set
        {
            if (value) sign ??= Add(CreateSign());
            sign?.Active = value;
        }
    }

    /// <summary>The side on which the sign for computer players appears: 1 for the right, -1 for the left.</summary>
    public int SignSide { get; init; } = 1;

    public void Show(FBFriendItem player)
    {
        PictureName = player.photoUrl;
        IsComputer = ComputerFriend.FindNumber(player.id) is not null;
    }

    private Panel CreateSign() => new("Computer")
    {
        Picture = "ui/dot", Size = Vec2.One * size * SignScale, Position = (size * 0.36f * SignSide, -size * 0.34f),
        Children = [new Panel { Picture = "ui/icon-robot", Size = Vec2.One * size * SignScale * 0.82f }],
    };
}
