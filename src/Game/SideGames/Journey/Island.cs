using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

/// <summary>An island on the map. Each level of the puzzle game has one. The level's button is at the origin of this node.</summary>
public sealed class Island : Node
{
    private static readonly PerStage<IslandData[]> Islands =
        new(static () => JsonConvert.DeserializeObject<IslandData[]>(Stage.Bundles.Load("journey")!.ReadText("islands")!)!);

    private static readonly Color DuskTint = "#b7a5da", WindowLight = "#ffeaa0";

    /// <param name="isEvening">Whether to show the island in the evening, with light in its windows.</param>
    public Island(int level, bool isEvening = false)
    {
        var index = (level - 1) % Islands.Value.Length;
        var island = Islands.Value[index];
        Add(new Panel("Land") { Picture = $"journey/island-{index + 1}", Size = (island.w, island.h), Position = (island.x, -island.y) });
        foreach (var movingObject in island.things) Add(CreateMovingNode(movingObject));
        if (isEvening) ShowEvening(island);
    }

    private void ShowEvening(IslandData island)
    {
        foreach (var part in Children) part.Color = DuskTint;
        foreach (var (x, y, width, height) in island.Windows) Add(CreateLitWindow((x, -y), (width, height)));
    }

    private static Panel CreateLitWindow(Vec2 position, Vec2 size) => new("Window")
    {
        Picture = "ui/glow", Color = "#ffd36be0", Size = Vec2.One * Math.Max(size.X, size.Y) * 4, Position = position,
        Children = [new Panel { Picture = "ui/box-12", Color = WindowLight, Size = size }],
    };

    private static Node CreateMovingNode(LandscapeData.MovingObject data)
    {
        Vec2 position = (data.X, -data.Y);
        Vec2 size = (data.Width, data.Height);
        if (data.Motion == "fall") return new Waterfall { Position = position, Size = size };
        // The only other motion is "turn". It belongs to the sails of a windmill.
        return new Panel(data.Motion)
        {
            Picture = $"journey/{data.Picture}", Position = position, Size = size,
            Components = [new TimeAnimation(static (sails, time) => sails.Rotation = -22 * time % 360)],
        };
    }

    /// <summary>An island in the file "islands". The names of the properties are those in the file, where y points down.</summary>
    private sealed record IslandData(float x, float y, float w, float h, LandscapeData.MovingObject[] things, float[][]? lamps)
    {
        /// <summary>The windows in which light is on in the evening.</summary>
        public IEnumerable<(float X, float Y, float Width, float Height)> Windows =>
            (lamps ?? []).Select(static window => (window[0], window[1], window[2], window[3]));
    }

    /// <summary>Draws moving reflections on a waterfall. The waterfall itself is part of the island's picture.</summary>
    private sealed class Waterfall : Node
    {
        private const int ReflectionCount = 5;

        protected override void Draw(Painter painter, Vec2 size)
        {
            for (var i = 0; i < ReflectionCount; i++)
            {
                // Each reflection starts at a different time and place.
                var progress = (float)((Stage.Clock.Time * 0.7 + i * 0.37) % 1);
                var column = i * 0.38f % 1;
                var x = (column - 0.5f) * size.X * 0.8f;
                var length = size.Y * 0.2f;
                var y = size.Y / 2 - progress * size.Y - length;
                painter.DrawPicture("ui/pill", new(x - 2, y, 4, length), Color.White.Fade(0.8f * (1 - progress)));
            }
        }
    }
}
