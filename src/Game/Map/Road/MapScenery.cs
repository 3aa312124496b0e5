namespace Quillet.Game;

/// <summary>Draws the trees, bushes, houses and flowers beside a sub-world's road. Their random positions are the same at every visit.</summary>
public sealed class MapScenery : Node
{
    // The smallest and the greatest distance of groves from the middle of the map. The second is large enough for wide windows.
    private const float GroveStart = 272, GroveEnd = 1250;

    // The smallest allowed distances: from most objects to the road, from bushes to the road, and from any object to a large one.
    private const float RoadDistance = 78, BushRoadDistance = 118, LargeObjectDistance = 100;

    // The kinds of objects. The names of the pictures contain these words.
    private const string LargeObject = "large", Tree = "tall", Bush = "low", FlowerPatch = "drift";

    /// <summary>The number of pictures for each kind of object.</summary>
    private const int VariantCount = 3;

    private const int TreesPerGrove = 5;

    /// <summary>The objects to draw. Each position is the middle of the object's lower edge.</summary>
    private readonly List<(Picture Picture, Vec2 Position, float Scale)> objects = [];

    private readonly List<Vec2> largeObjectPositions = [];
    private readonly Random random;
    private readonly MapRoad road;

    /// <summary>The number of the world, counted from 1 as in the names of the pictures.</summary>
    private readonly int worldNumber;

    /// <summary>Creates the scenery beside a road.</summary>
    /// <param name="world">The index of the world whose pictures are used.</param>
    /// <param name="number">The index of the sub-world on the whole map. The random positions depend on it.</param>
    public MapScenery(MapRoad road, int world, int number) : base("Scenery")
    {
        this.road = road;
        worldNumber = world + 1;
        random = new Random(number + 7);
        PlaceLargeObjects();
        PlaceGroves(side: -1);
        PlaceGroves(side: 1);
        PlaceBushesInBends();
        PlaceFlowerPatches();
        // Sort from back to front, so that near objects cover distant ones.
        objects.Sort(static (a, b) => b.Position.Y.CompareTo(a.Position.Y));
    }

    protected override void Draw(Painter painter, Vec2 size)
    {
        var screenHeight = Stage.Screen.Size.Y;
        foreach (var (picture, position, scale) in objects)
        {
            // The height of the object's lower end on the screen, from 0 at the lower edge to 1 at the upper edge.
            var height = (position.Y * painter.Matrix.M22 + painter.Matrix.M32) / screenHeight;
            if (height is < -0.2f or > MapPerspective.Horizon) continue;
            var drawnSize = picture.Size * (scale * MapPerspective.GetScale(height));
            painter.DrawPicture(picture, new(position.X - drawnSize.X / 2, position.Y, drawnSize.X, drawnSize.Y), Color);
        }
    }

    /// <summary>
    /// Places a large object, such as a house, on the inside of every second bend, so that only one is visible at a time. In all sub-worlds of the same
    /// world, these objects are on the same side of the road.
    /// </summary>
    private void PlaceLargeObjects()
    {
        var side = worldNumber % 2 == 0 ? -1 : 1;
        // At this height, the road bends to the other side.
        var firstY = MapRoad.BendHeight * (1 - side * 0.25f) - 40;
        for (var y = firstY; y < road.Height; y += MapRoad.BendHeight * 2)
        {
            var position = new Vec2(side * GetRandom(140, 160), y);
            Place(LargeObject, position, 1);
            largeObjectPositions.Add(position);
        }
    }

    /// <summary>Fills one side of the road with rows of trees and bushes.</summary>
    /// <param name="side">-1 for the left side, 1 for the right side.</param>
    private void PlaceGroves(int side)
    {
        for (var y = 60f; y < road.Height; y += GetRandom(130, 220)) PlaceRowOfGroves(side, y);
    }

    /// <summary>Places a row of groves and single bushes, from beside the road outwards.</summary>
    private void PlaceRowOfGroves(int side, float y)
    {
        for (var x = GroveStart; x < GroveEnd; x += GetRandom(150, 260))
        {
            var middle = new Vec2(side * (x + GetRandom(0, 50)), y + GetRandom(-70, 70));
            var isBush = random.Next(4) == 0;
            if (isBush) Place(Bush, middle, GetRandom(0.8f, 1.05f));
            else PlaceGrove(middle);
        }
    }

    private void PlaceGrove(Vec2 middle)
    {
        for (var i = 0; i < TreesPerGrove; i++)
        {
            var offset = new Vec2(GetRandom(-66, 66), GetRandom(-44, 44));
            Place(Tree, middle + offset, GetRandom(0.85f, 1.25f));
        }
    }

    private void PlaceBushesInBends()
    {
        for (var y = 160f; y < road.Height; y += 90)
        {
            var position = new Vec2(GetRandom(-170, 170), y);
            Place(Bush, position, GetRandom(0.78f, 0.95f), BushRoadDistance);
        }
    }

    private void PlaceFlowerPatches()
    {
        for (var i = 0; i < road.Height / 95; i++)
            Place(FlowerPatch, new(GetRandom(-330, 330), GetRandom(0, road.Height)), 1);
    }

    /// <summary>Places an object unless it would stand on the road or too close to a large object.</summary>
    private void Place(string kind, Vec2 position, float scale, float minRoadDistance = RoadDistance)
    {
        if (road.GetDistanceTo(position + (0, 14)) <= minRoadDistance) return;
        if (largeObjectPositions.Exists(other => Vec2.Distance(other, position) <= LargeObjectDistance)) return;
        objects.Add(($"things/{worldNumber}_{kind}{random.Next(1, VariantCount + 1)}", position, scale));
    }

    private float GetRandom(float min, float max) => min + (max - min) * (float)random.NextDouble();
}
