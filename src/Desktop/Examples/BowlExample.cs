using Quillet.Game.Bowl;

namespace Quillet.Desktop;

/// <summary>Shows the bowl game with its largest heap of objects, after all of them have stopped moving.</summary>
internal static class BowlExample
{
    private const int ObjectCount = 99;

    public static Node Create()
    {
        var camera = new TiltedCamera { DrawOrder = 1, ViewHeight = 10.93f, Tilt = BowlPhysics.CameraTilt };
        var bowl = Load("bowl");
        var walls = Load("walls");
        var kinds = Stage.Bundles.Load("tile3d/common")!.AssetNames.Order().ToArray();
        var models = kinds.ToDictionary(static kind => kind, SolidExample.LoadModel);
        using var game = new Tile3dController(new BowlPhysics(bowl, walls), models.GetValueOrDefault, new Random(1));
        game.Init(0, CreateLayout(kinds).ToLevel(), 1000);
        for (var ticks = 0; ticks < 600 && !game.Physics.IsAtRest; ticks++) game.Update(PhysicsWorld.TickDuration);

        camera.Add(new(bowl));
        foreach (var tile in game.AllTiles) camera.Add(new(tile.Model) { Position = tile.Position, Rotation = tile.Rotation, Scale = tile.Scale });
        return new Node { Children = [camera] };

        static Model Load(string name) => Model.Read(Stage.Bundles.Load("tile3d")!.ReadBytes(name)!);
    }

    /// <summary>Returns a level whose objects start above the bowl, in layers of ten.</summary>
    private static Tile3dLevelAsset CreateLayout(string[] kinds)
    {
        var layout = new Tile3dLevelAsset { goalCards = { new(kinds[0], 1) } };
        for (var i = 0; i < ObjectCount; i++)
        {
            // Place the objects of each layer on a spiral, so that they are spread evenly.
            var angle = i * 2.4f;
            var radius = MathF.Sqrt(i % 10 / 10f) * 2;
            var height = 1 + i / 10 * 1.1f;
            layout.AddItem(new(kinds[i * 11 % kinds.Length], new(MathF.Cos(angle) * radius, height, MathF.Sin(angle) * radius)));
        }
        return layout;
    }
}
