namespace Quillet.Game.SideGames;

/// <summary>The scene of the puzzle games. It only contains the pages that the <see cref="PageManager"/> opens.</summary>
public static class TileGameScene
{
    /// <summary>The layer behind all pages.</summary>
    public const int BackLayer = 3;

    public static Node Build() => new("Tiles")
    {
        Children = [
            new Camera("BackCamera") { LayerMask = 1 << BackLayer, DrawOrder = -4 },
            new Canvas("Pages")
            {
                ReferenceSize = Canvas.SideGamesSize,
                Components = [new PageManager()],
            },
            new SceneOverlay(),
        ],
    };
}
