using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

/// <summary>The land on which a level lies. The middle of its meadow is its own; mills turn on it, and water falls from it.</summary>
public sealed class Island : Node
{
    private static readonly PerStage<Land[]> lands = new(static () => JsonConvert.DeserializeObject<Land[]>(Stage.Bundles.Load("journey")!.Text("islands")!)!);

    public Island(int level)
    {
        var number = (level - 1) % lands.Value.Length;
        var land = lands.Value[number];
        Add(new Panel("Land") { Picture = $"journey/island-{number + 1}", Size = (land.w, land.h), Position = (land.x, -land.y) });
        foreach (var thing in land.things) Add(Moving(thing));
    }

    private static Node Moving(LandscapeData.Thing thing)
    {
        var (place, size) = ((Vec2)(thing.x, -thing.y), (Vec2)(thing.w, thing.h));
        return thing.motion == "fall"
            ? new Waterfall { Position = place, Size = size }
            : new Panel(thing.motion) { Picture = $"journey/{thing.picture}", Position = place, Size = size, Components = [new Moves(static (sails, time) => sails.Rotation = -22 * time % 360)] };
    }

    /// <summary>Where its picture lies, and what moves on it.</summary>
    private sealed record Land(float x, float y, float w, float h, LandscapeData.Thing[] things);

    /// <summary>Glints that run down the water.</summary>
    private sealed class Waterfall : Node
    {
        private const int Glints = 5;

        protected override void Draw(Painter to, Vec2 size)
        {
            for (var i = 0; i < Glints; i++)
            {
                var way = (float)((Stage.Clock.Time * 0.7 + i * 0.37) % 1);
                var (x, length) = ((i * 0.38f % 1 - 0.5f) * size.X * 0.8f, size.Y * 0.2f);
                to.Picture("ui/pill", new(x - 2, size.Y / 2 - way * size.Y - length, 4, length), Color.White.Fade(0.8f * (1 - way)));
            }
        }
    }
}
