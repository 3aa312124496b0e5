using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

/// <summary>The land on which a level lies. The middle of its meadow is its own; mills turn on it, and water falls from it.</summary>
public sealed class Island : Node
{
    private static readonly PerStage<Land[]> lands = new(static () => JsonConvert.DeserializeObject<Land[]>(Stage.Bundles.Load("journey")!.ReadText("islands")!)!);

    private static readonly Color Dusk = "#b7a5da", Lamp = "#ffeaa0";

    /// <param name="isEvening">Whether it lies in the last light, with its windows lit.</param>
    public Island(int level, bool isEvening = false)
    {
        var number = (level - 1) % lands.Value.Length;
        var land = lands.Value[number];
        Add(new Panel("Land") { Picture = $"journey/island-{number + 1}", Size = (land.w, land.h), Position = (land.x, -land.y) });
        foreach (var thing in land.things) Add(Moving(thing));
        if (!isEvening) return;
        foreach (var part in Children) part.Color = Dusk;
        foreach (var (x, y, width, height) in land.Lamps) Add(Lit((x, -y), (width, height)));
    }

    private static Panel Lit(Vec2 place, Vec2 window) => new("Window")
    {
        Picture = "ui/glow", Color = "#ffd36be0", Size = Vec2.One * Math.Max(window.X, window.Y) * 4, Position = place,
        Children = [new Panel { Picture = "ui/box-12", Color = Lamp, Size = window }],
    };

    private static Node Moving(LandscapeData.MovingObject thing)
    {
        var (place, size) = ((Vec2)(thing.x, -thing.y), (Vec2)(thing.w, thing.h));
        return thing.motion == "fall"
            ? new Waterfall { Position = place, Size = size }
            : new Panel(thing.motion)
            {
                Picture = $"journey/{thing.picture}", Position = place, Size = size,
                Components = [new TimeAnimation(static (sails, time) => sails.Rotation = -22 * time % 360)],
            };
    }

    /// <summary>Where its picture lies, and what moves on it.</summary>
    private sealed record Land(float x, float y, float w, float h, LandscapeData.MovingObject[] things, float[][]? lamps)
    {
        /// <summary>The windows of its houses.</summary>
        public IEnumerable<(float X, float Y, float Width, float Height)> Lamps => (lamps ?? []).Select(static lamp => (lamp[0], lamp[1], lamp[2], lamp[3]));
    }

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
