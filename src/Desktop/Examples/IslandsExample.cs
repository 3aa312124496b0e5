using Quillet.Game.SideGames;

namespace Quillet.Desktop;

/// <summary>Shows all islands from the map of the puzzle games side by side, and the plane that flies between them.</summary>
internal static class IslandsExample
{
    private const int IslandCount = 60;
    private const int ColumnCount = 6;

    public static Node Create()
    {
        var islands = Enumerable.Range(0, IslandCount).Select(static i => new Node
        {
            Size = (178, 172), Children = [new Island(i + 1) { Scale = (0.36f, 0.36f) }, new Label { Text = $"{i + 1}", TextSize = 24, Y = -64 }],
        });
        var sheet = new Column
        {
            FitWidth = true, FitHeight = true,
            Children = [.. islands.Chunk(ColumnCount).Select(static row => new Row { FitWidth = true, FitHeight = true, Children = [.. row] })],
        };
        return new Canvas("Islands")
        {
            ReferenceSize = Canvas.SideGamesSize,
            Children = [new JourneySky(), new CloudBank(90), sheet, new Plane { Position = (0, 20), Scale = (0.6f, 0.6f), Heading = -42 }],
        };
    }
}
