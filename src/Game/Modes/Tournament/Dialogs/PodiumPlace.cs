using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>One of the first three players in the tournament's ranking, on a podium block whose lower end is hidden behind the list.</summary>
public sealed class PodiumPlace : Node
{
    /// <summary>The distance from the upper edge of the view to the list.</summary>
    public const float ListTop = 556;

    private const float BlockWidth = 204, HiddenHeight = 90, ShadowSize = 20;

    /// <summary>The layout of the three places. Top is the distance from the upper edge of the view to the block.</summary>
    private static readonly (string Metal, Color NumberColor, float X, float Top, float PortraitSize, float TextScale)[] Places =
        [("gold", "#7a3f06", 0, 296, 156, 1.15f), ("silver", "#3f4e61", -214, 330, 124, 1), ("bronze", "#6b3210", 214, 354, 124, 1)];

    private readonly Label name;

    /// <param name="place">The player's rank, from 0.</param>
    public PodiumPlace(RankPlayer player, int place)
    {
        var (metal, numberColor, x, top, portraitSize, textScale) = Places[place];
        var appearance = TournamentAppearance.Current;
        var isFirst = place == 0;
        var blockHeight = ListTop - top + HiddenHeight;
        // Distances from the upper edge of the view, like Top.
        var portraitMiddle = top - portraitSize * 0.36f;
        var portraitBottom = portraitMiddle + portraitSize / 2;
        Name = $"Place{place + 1}";
        Anchor = Top;
        X = x;
        Add(new Panel
        {
            Picture = appearance.GetPodiumPicture(isFirst), Y = -top - blockHeight / 2,
            Size = (BlockWidth + ShadowSize * 2, blockHeight + ShadowSize * 2),
        });
        Add(new Portrait(player, portraitSize, metal) { Y = -portraitMiddle });
        if (isFirst) Add(new Panel { Picture = "ui/icon-crown", Size = (88, 88), Y = -158 });
        Add(new Panel
        {
            Picture = "ui/disc-white", Size = (54, 54), Y = -portraitBottom,
            Children = [new Panel { Picture = $"ui/disc-{metal}", Size = (44, 44) }, new Label { Text = $"{place + 1}", TextSize = 26, Color = numberColor }],
        });
        name = Add(new Label
        {
            Text = player.UserName ?? "", TextSize = 30 * textScale, MinTextSize = 18,
            Size = (BlockWidth - 24, 44), Y = -portraitBottom - 48 * textScale,
        });
        Add(CreateAmount(appearance.Star, player.Star, 30 * textScale, Color.White)).Y = -portraitBottom - 88 * textScale;
        if (appearance.GetReward(player) is > 0 and var coins)
        {
            Add(new Panel
            {
                Picture = "ui/pill", Color = "#2a12636b", Size = (132, 44), Y = 38 - ListTop,
                Children = [CreateAmount("ui/icon-coin", coins, 28, "#ffe27a")],
            });
        }
    }

    public void ShowName(string? text) => name.Text = text ?? "";

    private static Row CreateAmount(Picture icon, int count, float size, Color color) => new()
    {
        FitWidth = true, FitHeight = true, Spacing = 8,
        Children = [new Panel { Picture = icon, Size = (size * 1.2f, size * 1.2f) }, new Label { Text = $"{count:N0}", TextSize = size, Color = color }],
    };
}
