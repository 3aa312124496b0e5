using Quillet.Game.Bowl;

namespace Quillet.Desktop;

/// <summary>A heap at rest in its bowl, as full as it ever gets, with some of every kind.</summary>
internal static class BowlExample
{
    private const int Things = 99;

    public static Node Create()
    {
        var camera = new TiltedCamera { Order = 1, ViewHeight = 10.93f, Tilt = BowlPhysics.CameraTilt };
        var (bowl, walls) = (Load("bowl"), Load("walls"));
        var kinds = Stage.Bundles.Load("tile3d/common")!.AssetNames.Order().ToArray();
        var models = kinds.ToDictionary(static kind => kind, SolidExample.Load);
        var layout = new Tile3dLevelAsset { goalCards = { new(kinds[0], 1) } };
        for (var i = 0; i < Things; i++)
        {
            var (angle, far) = (i * 2.4f, MathF.Sqrt(i % 10 / 10f) * 2);
            layout.AddItem(new(kinds[i * 11 % kinds.Length], new(MathF.Cos(angle) * far, 1 + i / 10 * 1.1f, MathF.Sin(angle) * far)));
        }
        using var game = new Tile3dController(new BowlPhysics(bowl, walls), models.GetValueOrDefault, new Random(1));
        game.Init(0, layout.ToLevel(), 1000);
        for (var ticks = 0; ticks < 600 && !game.Physics.IsAtRest; ticks++) game.Update(PhysicsWorld.TickDuration);

        camera.Add(new(bowl));
        foreach (var tile in game.AllTiles) camera.Add(new(tile.Model) { Position = tile.Position, Rotation = tile.Rotation, Scale = tile.Scale });
        return new Node { Children = [camera] };

        static Model Load(string name) => Model.Read(Stage.Bundles.Load("tile3d")!.ReadBytes(name)!);
    }
}
