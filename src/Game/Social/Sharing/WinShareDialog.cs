namespace Quillet.Game;

/// <summary>The level that the player has just won, as a picture to share.</summary>
/// <param name="level">As the win card calls it.</param>
public sealed class WinShareDialog(int level) : Dialog
{
    protected override Node CreateView()
    {
        var area = new ShareArea(
            Star((-80, 78), 56, 12), Star((0, 86), 70, 0), Star((80, 78), 56, -12),
            new Caption($"LEVEL {level:N0}", Theme.Title + 12, Theme.Gold) { Y = 16 },
            new Caption("COMPLETE", Theme.Heading, Theme.Gold) { Y = -42 },
            new ShareScore { Y = -96 });
        return new Card("Your win", Theme.Coral) { Close = ClickClose, Spacing = 28, Children = [area, new ButtonFBShare("levelwin", area)] };
    }

    private static Panel Star(Vec2 place, float size, float turn) => new() { Picture = "ui/icon-star", Size = (size, size), Position = place, Rotation = turn };
}
