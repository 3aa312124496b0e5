/*
 * Builds a small card from a photo, a medal with the rank, and the player's name, all set once in
 * the constructor.
 */
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Shows one of the three best players of last week, with a medal.</summary>
public sealed class PreviewItem : Node
{
    public PreviewItem(GloInfoCardModel row, int rank)
    {
        // Ranks start at 1, so rank 1 reads Medals[0]. A rank of 0 or above the number of medals
        // would throw.
        var (metal, numberColor) = RankRow.Medals[rank - 1];
        Size = (120, 136);
        Add(new Photo(78, metal) { PictureName = row.headUrl, Y = 16 });
        Add(new Panel
        {
            Picture = "ui/disc-white", Size = (38, 38), Position = (32, -8),
            Children = [new Panel { Picture = $"ui/disc-{metal}", Size = (31, 31) }, new Label { Text = $"{rank}", TextSize = 19, Color = numberColor }],
        });
        Add(new Label { Text = PlayerAppearance.CleanName(row.Name), TextSize = Theme.Small, Color = "#3b2470", Y = -46, Size = (116, 32), MinTextSize = 14 });
    }
}
