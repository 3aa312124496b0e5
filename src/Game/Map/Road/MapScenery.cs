namespace Quillet.Game;

/// <summary>What stands beside the road of a sub-world: groves, houses, flowers. It is the same at each visit.</summary>
public sealed class MapScenery : Node
{
    // How far to the sides it reaches, so that wide windows are filled too.
    private const float Edge = 272, Widest = 1250;
    private const float RoomForRoad = 78, RoomInBends = 118, RoomForYard = 100;
    /// <summary>There are so many pictures of each kind of thing.</summary>
    private const int Kinds = 3;

    private readonly List<(Picture Picture, Vec2 Foot, float Size)> things = [];
    /// <summary>Where something large stands, and nothing else.</summary>
    private readonly List<Vec2> yards = [];
    private readonly Random chance;
    private readonly MapRoad road;
    private readonly int world;

    public MapScenery(MapRoad road, int world, int number) : base("Scenery")
    {
        (this.road, this.world, chance) = (road, world + 1, new Random(number + 7));
        // What is large is rare: one stands inside every second bend, so that one is seen at a time. A whole land has them on the same side.
        var inside = this.world % 2 == 0 ? -1 : 1;
        for (var y = MapRoad.BendHeight * (1 - inside * 0.25f) - 40; y < road.Height; y += MapRoad.BendHeight * 2)
        {
            var yard = new Vec2(inside * Between(140, 160), y);
            Put("large", yard, 1);
            yards.Add(yard);
        }
        for (var side = -1; side <= 1; side += 2)
            for (var y = 60f; y < road.Height; y += Between(130, 220)) Grow(side, y);
        // In the bends there is room too.
        for (var y = 160f; y < road.Height; y += 90) Put("low", new(Between(-170, 170), y), Between(0.78f, 0.95f), RoomInBends);
        for (var i = 0; i < road.Height / 95; i++) Put("drift", new(Between(-330, 330), Between(0, road.Height)), 1);
        // What is nearer covers what is farther.
        things.Sort(static (a, b) => b.Foot.Y.CompareTo(a.Foot.Y));
    }

    protected override void Draw(Painter to, Vec2 size)
    {
        var screen = Stage.Screen.Size.Y;
        foreach (var (picture, foot, scale) in things)
        {
            var share = (foot.Y * to.Matrix.M22 + to.Matrix.M32) / screen;
            if (share is < -0.2f or > MapPerspective.Horizon) continue;
            var shown = picture.Size * (scale * MapPerspective.GetScale(share));
            to.Picture(picture, new(foot.X - shown.X / 2, foot.Y, shown.X, shown.Y), Color);
        }
    }

    /// <summary>A group of things at one side, and more of them out to where only wide windows reach.</summary>
    private void Grow(int side, float y)
    {
        for (var x = Edge; x < Widest; x += Between(150, 260))
        {
            var middle = new Vec2(side * (x + Between(0, 50)), y + Between(-70, 70));
            if (chance.Next(4) == 0) Put("low", middle, Between(0.8f, 1.05f));
            else
                for (var i = 0; i < 5; i++) Put("tall", middle + new Vec2(Between(-66, 66), Between(-44, 44)), Between(0.85f, 1.25f));
        }
    }

    private void Put(string kind, Vec2 foot, float size, float room = RoomForRoad)
    {
        if (road.DistanceTo(foot + (0, 14)) <= room || yards.Exists(yard => Vec2.Distance(yard, foot) <= RoomForYard)) return;
        things.Add(($"things/{world}_{kind}{chance.Next(1, Kinds + 1)}", foot, size));
    }

    private float Between(float low, float high) => low + (high - low) * (float)chance.NextDouble();
}
