namespace Quillet.Game.SideGames;

/// <summary>Where the puzzle games are chosen and played. All that is seen are pages.</summary>
public static class TileGameScene
{
    /// <summary>What lies behind all pages.</summary>
    public const int BackLayer = 3;

    public static Node Build() => new("Tiles")
    {
        Children = [
            new Camera("BackCamera") { LayerMask = 1 << BackLayer, Order = -4 },
            new Canvas("Pages")
            {
                ReferenceSize = Canvas.SideGamesSize,
                Components = [new PageManager()],
            },
            new SceneOverlay(),
        ],
    };
}
