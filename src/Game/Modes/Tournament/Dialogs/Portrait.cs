using Quillet.Service;

namespace Quillet.Game;

/// <summary>A player's picture in the tournament. If the player has no picture of their own, one of the game's avatars is shown.</summary>
public sealed class Portrait : Photo
{
    public Portrait(RankPlayer player, float size, string ring = "white") : base(size, ring)
    {
        var hasOwnPicture = PlayerAppearance.FindPictureNumber(player.HeadUrl) is not null;
        PictureName = hasOwnPicture ? player.HeadUrl : PlayerAppearance.GetPictureName(player.HeadIndex);
        IsComputer = player.IsComputer;
    }
}
