using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>One of the first three, on a block whose foot hides behind the list.</summary>
public sealed class PodiumPlace : Node
{
    /// <summary>How far the list's upper edge lies below the upper edge of all.</summary>
    public const float ListTop = 556;

    private const float BlockWidth = 204, Hidden = 90, Shadow = 20;

    private static readonly (string Metal, Color Ink, float X, float Top, float Face, float Size)[] Places =
        [("gold", "#7a3f06", 0, 296, 156, 1.15f), ("silver", "#3f4e61", -214, 330, 124, 1), ("bronze", "#6b3210", 214, 354, 124, 1)];

    private readonly Label name;

    /// <param name="place">0 for the first.</param>
    public PodiumPlace(RankPlayer player, int place)
    {
        var (metal, ink, x, top, face, size) = Places[place];
        var (look, first) = (TournamentAppearance.Current, place == 0);
        var (height, head) = (ListTop - top + Hidden, top - face * 0.36f);
        var foot = head + face / 2;
        (Name, Anchor, X) = ($"Place{place + 1}", Top, x);
        Add(new Panel { Picture = look.GetPodiumPicture(first), Size = (BlockWidth + Shadow * 2, height + Shadow * 2), Y = -top - height / 2 });
        Add(new Portrait(player, face, metal) { Y = -head });
        if (first) Add(new Panel { Picture = "ui/icon-crown", Size = (88, 88), Y = -158 });
        Add(new Panel
        {
            Picture = "ui/disc-white", Size = (54, 54), Y = -foot,
            Children = [new Panel { Picture = $"ui/disc-{metal}", Size = (44, 44) }, new Label { Text = $"{place + 1}", TextSize = 26, Color = ink }],
        });
        name = Add(new Label { Text = player.UserName ?? "", TextSize = 30 * size, Size = (BlockWidth - 24, 44), MinTextSize = 18, Y = -foot - 48 * size });
        Add(Amount(look.Star, player.Star, 30 * size, Color.White)).Y = -foot - 88 * size;
        if (look.GetReward(player) is > 0 and var coins)
            Add(new Panel
            {
                Picture = "ui/pill", Color = "#2a12636b", Size = (132, 44), Y = 38 - ListTop,
                Children = [Amount("ui/icon-coin", coins, 28, "#ffe27a")],
            });
    }

    public void ShowName(string? text) => name.Text = text ?? "";

    private static Row Amount(Picture icon, int count, float size, Color color) => new()
    {
        FitWidth = true, FitHeight = true, Spacing = 8,
        Children = [new Panel { Picture = icon, Size = (size * 1.2f, size * 1.2f) }, new Label { Text = $"{count:N0}", TextSize = size, Color = color }],
    };
}
