using System.Numerics;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Game.Bowl;

namespace Quillet.Tools.Puzzles.Bowl;

/// <summary>
/// The levels of the bowl, a 3D game. More kinds of things make a level harder, and more of each kind make it longer. The time limit is set
/// last, from the times of simulated careful players, who win nearly every level without a limit.
/// </summary>
internal sealed class BowlBook : LevelBook
{
    private const int MinThings = 9, MaxThings = 99, MinKinds = 3, MaxKinds = 15;
    private const string TimeLimitProperty = nameof(Tile3dLevelAsset.limitTime);

    /// <summary>The first levels give new players at least this many seconds, except for hard levels.</summary>
    private const int FirstLevels = 10, MinFirstSeconds = 60;

    private const int ThingsPerLayer = 10;
    private const float LayerHeight = 1.1f, LayerRadius = 2.1f;

    /// <summary>The models, beginning with those that are easy to tell apart.</summary>
    private static readonly string[] Kinds =
    [
        "duck", "doughnut", "car", "strawberry", "banana", "dice", "grapes", "mug", "cactus", "beachball", "whale", "star",
        "melon", "gift", "icecream", "pear", "hat", "carrot", "rocket", "egg", "mushroom", "bone", "brick", "heart",
        "snowman", "cheese", "pretzel", "pencil", "cupcake", "cone", "lollipop", "pumpkin", "ladybird", "key", "boat",
    ];

    public override string Game => "3d";

    public override PuzzleBoard Read(string root, int level)
    {
        var json = JObject.Parse(File.ReadAllText(GetPath(root, level)));
        return new BowlBoard(new(root), GetLayoutId(level), json.ToObject<Tile3dLevelData>()!, (int)json[TimeLimitProperty]!);
    }

    protected override void Write(string root, int level, PuzzleBoard board)
    {
        var path = GetPath(root, level);
        var bowl = (BowlBoard)board;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // PuzzlesTool copies the time limit from here to the table of levels.
        var json = new JObject(JObject.FromObject(bowl.Map).Properties()) { [TimeLimitProperty] = bowl.Seconds };
        File.WriteAllText(path, json.ToString(Formatting.None) + "\n");
    }

    /// <summary>Creates the things for the level, then chooses the time limit that fits the plan.</summary>
    protected override (PuzzleBoard Board, int Wins) FindBoard(int level, Random chance)
    {
        var board = (BowlBoard)CreateBoard(level, 0, chance);
        var times = board.MeasureWinTimes(LevelPlan.Tries);
        var (_, best, _) = LevelPlan.GetTargetWins(level, LevelCount);
        board.Seconds = Enumerable.Range(1, (int)times.Last(float.IsFinite) + 2).MinBy(seconds => Math.Abs(CountWinners(seconds) - best));
        if (level <= FirstLevels && !LevelPlan.IsHard(level)) board.Seconds = Math.Max(board.Seconds, MinFirstSeconds);
        return (board, CountWinners(board.Seconds));

        int CountWinners(int seconds) => times.Count(time => time < seconds);
    }

    protected override PuzzleBoard CreateBoard(int level, double hardness, Random chance)
    {
        var progress = (level - 1) / (LevelCount - 1.0);
        // Levels with a gift are easier.
        if (LevelPlan.HasGift(level)) progress *= 0.75;
        var groups = (int)Math.Round((MinThings + (MaxThings - MinThings) * progress) / Tile3dConst.MatchSize);
        var kindCount = Math.Min(groups, (int)Math.Round(MinKinds + (MaxKinds - MinKinds) * progress));
        // Each level adds another model to choose from.
        var chosen = Kinds[..Math.Min(Kinds.Length, kindCount + 4 + level)];
        chance.Shuffle(chosen);
        var things = Enumerable.Range(0, groups).SelectMany(group => Enumerable.Repeat(chosen[group % kindCount], Tile3dConst.MatchSize)).ToArray();
        var asset = new Tile3dLevelAsset();
        if (level > 1) chance.Shuffle(things);
        foreach (var (index, kind) in things.Index()) asset.AddItem(new(kind, level == 1 ? GetGroundPosition(index) : GetLayeredPosition(index)));
        var maxGoals = level switch { < 4 => 2, < 18 => 3, _ => 4 };
        foreach (var goal in chosen[..Math.Min(kindCount, maxGoals)])
            asset.AddGoalCard(new(goal, things.Count(kind => kind == goal)));
        return new BowlBoard(new("."), GetLayoutId(level), asset.ToLevel(), int.MaxValue);
    }

    /// <summary>Returns a position in rows of three on the ground, which the first level uses.</summary>
    private static Vector3 GetGroundPosition(int index) => new((index % 3 - 1) * 1.35f, 0.5f, (index / 3 - 1) * 1.25f - 0.25f);

    /// <summary>Returns a position in layers above each other, from which the things fall into the bowl.</summary>
    private static Vector3 GetLayeredPosition(int index)
    {
        var (layer, place) = (index / ThingsPerLayer, index % ThingsPerLayer);
        // Turning by the golden angle (2.4 radians) spreads things evenly over a disc.
        var angle = (place + layer * 0.37f) * 2.4f;
        var radius = MathF.Sqrt((place + 0.5f) / ThingsPerLayer) * LayerRadius;
        return new(MathF.Cos(angle) * radius, 1 + layer * LayerHeight, MathF.Sin(angle) * radius);
    }

    private static int GetLayoutId(int level) => Tile3dConst.TutorialLayoutId - 1 + level;
    private static string GetPath(string root, int level) => Path.Combine(root, "content", "tile3d", "levels", $"{GetLayoutId(level)}.json");
}
