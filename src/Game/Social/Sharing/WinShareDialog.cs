namespace Quillet.Game;

/// <summary>Lets the player share a picture of the level that they have just won.</summary>
/// <param name="level">The level's number, as shown to the player.</param>
public sealed class WinShareDialog(int level) : Dialog
{
    protected override Node CreateView()
    {
        var area = new ShareArea(
            CreateStar((-80, 78), 56, 12), CreateStar((0, 86), 70, 0), CreateStar((80, 78), 56, -12),
            new Caption($"LEVEL {level:N0}", Theme.Title + 12, Theme.Gold) { Y = 16 },
            new Caption("COMPLETE", Theme.Heading, Theme.Gold) { Y = -42 },
            new ShareScore { Y = -96 });
        return new Card("Your win", Theme.Coral) { Close = ClickClose, Spacing = 28, Children = [area, new ButtonFBShare("levelwin", area)] };
    }

    private static Panel CreateStar(Vec2 place, float size, float rotation) =>
        new() { Picture = "ui/icon-star", Size = (size, size), Position = place, Rotation = rotation };
}
