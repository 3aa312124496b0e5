using System.Numerics;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Game.Bowl;

namespace Quillet.Tools.Puzzles.Bowl;

/// <summary>
/// The heaps of the 3D game. More kinds make one hard, more of each make it long. The clock comes last: it is read off the times of
/// careful players, who win nearly every heap without one.
/// </summary>
internal sealed class BowlBook : LevelBook
{
    private const int FewestThings = 9, MostThings = 99, FewestKinds = 3, MostKinds = 15;
    private const string Limit = nameof(Tile3dLevelAsset.limitTime);
    /// <summary>Who is new to it shall look around.</summary>
    private const int FirstLevels = 10, Unhurried = 60;
    private const int InALayer = 10;
    private const float LayerHeight = 1.1f, LayerWidth = 2.1f;

    /// <summary>What is easy to tell apart comes first.</summary>
    private static readonly string[] kinds =
    [
        "duck", "doughnut", "car", "strawberry", "banana", "dice", "grapes", "mug", "cactus", "beachball", "whale", "star",
        "melon", "gift", "icecream", "pear", "hat", "carrot", "rocket", "egg", "mushroom", "bone", "brick", "heart",
        "snowman", "cheese", "pretzel", "pencil", "cupcake", "cone", "lollipop", "pumpkin", "ladybird", "key", "boat",
    ];

    public override string Game => "3d";

    public override PuzzleBoard Read(string root, int level)
    {
        var json = JObject.Parse(File.ReadAllText(PathOf(root, level)));
        return new BowlBoard(new(root), LayoutOf(level), json.ToObject<Tile3dLevelData>()!, (int)json[Limit]!);
    }

    protected override void Write(string root, int level, PuzzleBoard board)
    {
        var (path, heap) = (PathOf(root, level), (BowlBoard)board);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // The clock stands in the table of levels too, which is made from this.
        File.WriteAllText(path, new JObject(JObject.FromObject(heap.Map).Properties()) { [Limit] = heap.Seconds }.ToString(Formatting.None) + "\n");
    }

    /// <summary>The heap follows from the level, and the clock from the plan.</summary>
    protected override (PuzzleBoard Board, int Wins) Find(int level, Random chance)
    {
        var board = (BowlBoard)CreateBoard(level, 0, chance);
        var times = board.MeasureWinTimes(LevelPlan.Tries);
        var (_, best, _) = LevelPlan.GetTargetWins(level, LevelCount);
        board.Seconds = Enumerable.Range(1, (int)times.Last(float.IsFinite) + 2).MinBy(seconds => Math.Abs(Wins(seconds) - best));
        if (level <= FirstLevels && !LevelPlan.IsHard(level)) board.Seconds = Math.Max(board.Seconds, Unhurried);
        return (board, Wins(board.Seconds));

        int Wins(int seconds) => times.Count(time => time < seconds);
    }

    protected override PuzzleBoard CreateBoard(int level, double hardness, Random chance)
    {
        var climb = (level - 1) / (LevelCount - 1.0);
        // With a gift comes a rest.
        if (LevelPlan.HasGift(level)) climb *= 0.75;
        var threes = (int)Math.Round((FewestThings + (MostThings - FewestThings) * climb) / Tile3dConst.Group);
        var number = Math.Min(threes, (int)Math.Round(FewestKinds + (MostKinds - FewestKinds) * climb));
        // With each level another kind may turn up.
        var chosen = kinds[..Math.Min(kinds.Length, number + 4 + level)];
        chance.Shuffle(chosen);
        var things = Enumerable.Range(0, threes).SelectMany(three => Enumerable.Repeat(chosen[three % number], Tile3dConst.Group)).ToArray();
        var asset = new Tile3dLevelAsset();
        if (level > 1) chance.Shuffle(things);
        foreach (var (index, kind) in things.Index()) asset.AddItem(new(kind, level == 1 ? OnGround(index) : Layered(index)));
        foreach (var goal in chosen[..Math.Min(number, 2 + (level >= 4 ? 1 : 0) + (level >= 18 ? 1 : 0))])
            asset.AddGoalCard(new(goal, things.Count(kind => kind == goal)));
        return new BowlBoard(new("."), LayoutOf(level), asset.ToLevel(), int.MaxValue);
    }

    private static Vector3 OnGround(int index) => new((index % 3 - 1) * 1.35f, 0.5f, (index / 3 - 1) * 1.25f - 0.25f);

    private static Vector3 Layered(int index)
    {
        var (layer, place) = (index / InALayer, index % InALayer);
        var (angle, far) = ((place + layer * 0.37f) * 2.4f, MathF.Sqrt((place + 0.5f) / InALayer) * LayerWidth);
        return new(MathF.Cos(angle) * far, 1 + layer * LayerHeight, MathF.Sin(angle) * far);
    }

    private static int LayoutOf(int level) => Tile3dConst.TutorialLayoutId - 1 + level;
    private static string PathOf(string root, int level) => Path.Combine(root, "content", "tile3d", "levels", $"{LayoutOf(level)}.json");
}
