namespace Quillet.Game.SideGames;

/// <summary>Where the puzzle games are chosen and played. All that is seen are pages.</summary>
public static class TileGameScene
{
    public static Node Build() => new("Tiles")
    {
        Children = [
            new Canvas("Pages")
            {
                Reference = Canvas.SideGames,
                Children = [new Panel("Ground") { Anchor = Anchor.Fill, Color = "#7f9df0" }],
                Components = [new PageManager()],
            },
            new SceneOverlay(),
        ],
    };
}
