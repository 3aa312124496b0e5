using Quillet.Service;

namespace Quillet.Game;

/// <summary>The picture of a player in the tournament: the one that the player has chosen, or else an avatar of the game.</summary>
public sealed class Portrait : Photo
{
    public Portrait(RankPlayer player, float size, string ring = "white") : base(size, ring)
    {
        var hasOwnPicture = PlayerAppearance.FindPictureNumber(player.HeadUrl) is not null;
        Url = hasOwnPicture ? player.HeadUrl : PlayerAppearance.GetPictureName(player.HeadIndex);
        IsComputer = player.IsComputer;
    }
}
