using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>One of the three best players in the tournament, standing on a podium. The podium's lower end is hidden behind the list of players.</summary>
public sealed class PodiumPlace : Node
{
    /// <summary>The distance from the upper edge of the view to the list.</summary>
    public const float ListTop = 556;

    private const float BlockWidth = 204, HiddenHeight = 90, ShadowSize = 20;

    /// <summary>How far the middle of the portrait is above the podium's block, as a fraction of the portrait's size.</summary>
    private const float PortraitElevation = 0.36f;

    /// <summary>The distances from the number of the place down to the name and to the stars, at text scale 1.</summary>
    private const float NameDistance = 48, StarsDistance = 88;

    private static readonly PlaceLayout[] Layouts =
    [
        new("gold", "#7a3f06", X: 0, Top: 296, PortraitSize: 156, TextScale: 1.15f),
        new("silver", "#3f4e61", X: -214, Top: 330, PortraitSize: 124, TextScale: 1),
        new("bronze", "#6b3210", X: 214, Top: 354, PortraitSize: 124, TextScale: 1),
    ];

    private readonly Label name;

    /// <param name="place">The player's rank, from 0.</param>
    public PodiumPlace(RankPlayer player, int place)
    {
        var layout = Layouts[place];
        var appearance = TournamentAppearance.Current;
        var isFirst = place == 0;
        // The player's portrait stands on the podium's block, and the number of the place covers its lower edge. The name and the stars follow below.
        var portraitY = layout.PortraitSize * PortraitElevation - layout.Top;
        var numberY = portraitY - layout.PortraitSize / 2;
        var nameY = numberY - NameDistance * layout.TextScale;
        var starsY = numberY - StarsDistance * layout.TextScale;
        var textSize = 30 * layout.TextScale;
        Name = $"Place{place + 1}";
        Anchor = Top;
        X = layout.X;
        Add(CreateBlock(appearance.GetPodiumPicture(isFirst), layout.Top));
        Add(new Portrait(player, layout.PortraitSize, layout.Metal) { Y = portraitY });
        if (isFirst) Add(new Panel { Picture = "ui/icon-crown", Size = (88, 88), Y = -158 });
        Add(CreateNumber(place + 1, layout)).Y = numberY;
        name = Add(new Label { Text = player.UserName ?? "", TextSize = textSize, MinTextSize = 18, Size = (BlockWidth - 24, 44), Y = nameY });
        Add(CreateAmount(appearance.Star, player.Star, textSize, Color.White)).Y = starsY;
        var rewardCoins = appearance.GetReward(player);
        if (rewardCoins > 0) Add(CreateReward(rewardCoins));
    }

    public void ShowName(string? text) => name.Text = text ?? "";

    /// <param name="top">The distance from the upper edge of the view to the block.</param>
    private static Panel CreateBlock(Picture picture, float top)
    {
        var height = ListTop - top + HiddenHeight;
        return new() { Picture = picture, Size = (BlockWidth + ShadowSize * 2, height + ShadowSize * 2), Y = -top - height / 2 };
    }

    private static Panel CreateNumber(int rank, PlaceLayout layout) => new()
    {
        Picture = "ui/disc-white", Size = (54, 54),
        Children = [
            new Panel { Picture = $"ui/disc-{layout.Metal}", Size = (44, 44) },
            new Label { Text = $"{rank}", TextSize = 26, Color = layout.NumberColor },
        ],
    };

    private static Panel CreateReward(int coins) => new()
    {
        Picture = "ui/pill", Color = "#2a12636b", Size = (132, 44), Y = 38 - ListTop,
        Children = [CreateAmount("ui/icon-coin", coins, 28, "#ffe27a")],
    };

    private static Row CreateAmount(Picture icon, int count, float size, Color color) => new()
    {
        FitWidth = true, FitHeight = true, Spacing = 8,
        Children = [
            new Panel { Picture = icon, Size = (size * 1.2f, size * 1.2f) },
            new Label { Text = $"{count:N0}", TextSize = size, Color = color },
        ],
    };

    /// <param name="Metal">"gold", "silver" or "bronze". The names of the place's pictures contain it.</param>
    /// <param name="Top">The distance from the upper edge of the view to the podium block.</param>
    private sealed record PlaceLayout(string Metal, Color NumberColor, float X, float Top, float PortraitSize, float TextScale);
}
