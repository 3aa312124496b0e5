namespace Quillet.Game.SideGames;

/// <summary>Where the puzzle games are chosen and played. All that is seen are pages.</summary>
public static class TileGameScene
{
    /// <summary>What lies behind all pages, and behind what a game shows between the two.</summary>
    public const int BackLayer = 3;

    public static Node Build() => new("Tiles")
    {
        Children = [
            new Camera("BackCamera") { Layers = 1 << BackLayer, Order = -4 },
            new Canvas("Pages")
            {
                Reference = Canvas.SideGames,
                Children = [new Panel("Ground") { Layer = BackLayer, Anchor = Anchor.Fill, Color = "#7f9df0" }],
                Components = [new PageManager()],
            },
            new SceneOverlay(),
        ],
    };
}
