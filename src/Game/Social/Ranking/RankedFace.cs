/*
 * Builds a photo, a rank badge and a score label once, then refills them through Show, so a card
 * needs no rebuilding when its values change.
 */
namespace Quillet.Game;

/// <summary>Shows a player's picture, rank and score.</summary>
public sealed class RankedFace : Panel
{
    private readonly Photo photo;
    private readonly Label rankLabel = new("No") { TextSize = 22, Color = Theme.Ink };
    private readonly Label scoreLabel = new("Score") { TextSize = 20, Color = "#94500a", Y = -48 };

    public RankedFace(float photoSize) : base("winInfoScripts")
    {
        photo = Add(new Photo(photoSize) { Y = 10 });
        Add(new Panel { Picture = "ui/dot", Size = (38, 38), Position = (-27, 40), Children = [rankLabel] });
        Add(scoreLabel);
    }

    public void Show(int score, string? url, bool isComputer, int rank)
    {
        scoreLabel.SetNumber(score, "N0");
        photo.PictureName = url;
        photo.IsComputer = isComputer;
        SetRank(rank);
    }

    /// <summary>
    /// Leaves photo and score untouched, so winFriendComp can renumber cards step by step while
    /// they move.
    /// </summary>
    public void SetRank(int rank) => rankLabel.SetNumber(rank, "N0");
}
