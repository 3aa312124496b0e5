using Quillet.Service;

namespace Quillet.Game;

/// <summary>The face of a player in the tournament: the picture that they chose, or an animal of the house.</summary>
public sealed class Portrait : Photo
{
    public Portrait(RankPlayer player, float size, string ring = "white") : base(size, ring) =>
        (url, IsComputer) = (PlayerAppearance.FindPictureNumber(player.HeadUrl) is null ? PlayerAppearance.GetPictureName(player.HeadIndex) : player.HeadUrl, player.IsComputer);
}
