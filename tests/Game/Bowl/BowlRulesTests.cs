/*
 * Runs the controller of the bowl game on the real models of the bowl and the things, with time
 * advanced by hand. StartLevel builds a level from a short text of goals, Tap and Play drive it,
 * and GetTray and the results list turn the outcome into letters and words to compare. Kinds are
 * written as letters throughout, and the tutorial layout serves where taps must work at once.
 * Other tests use the physics world, the visibility map or the level data directly. The test
 * framework creates a new instance for each case, so games and results start empty.
 */
using System.Numerics;
using Newtonsoft.Json;
using Quillet.Game.Bowl;

namespace Quillet.Tests;

/// <summary>The rules and physics of the bowl game, without its page.</summary>
public sealed class BowlRulesTests : IDisposable
{
    /// <summary>Letters that stand for the kinds of things in test cases.</summary>
    private static readonly Dictionary<char, string> kinds = new()
    {
        ['A'] = "duck", ['B'] = "car", ['C'] = "dice", ['D'] = "mug", ['E'] = "star", ['F'] = "pear", ['G'] = "gift",
    };

    private static readonly string root = Path.Combine(Bundles.FindRoot(), "tile3d");

    /// <summary>
    /// Every game that StartLevel creates is kept here so that Dispose can release it, also when an
    /// assertion fails midway.
    /// </summary>
    private readonly List<Tile3dController> games = [];

    /// <summary>"won" or "lost" for each game that has ended.</summary>
    private readonly List<string> results = [];

    public void Dispose() => games.ForEach(static game => game.Dispose());

    private static Model ReadModel(string name) => Model.Read(File.ReadAllBytes(Path.Combine(root, name + ".model")));

    /// <param name="thingsPerKind">Number of things of each kind.</param>
    private Tile3dController StartLevel(string goals, int thingsPerKind = 6, float seconds = 100, int layout = Tile3dConst.TutorialLayoutId, int seed = 1)
    {
        // Things start in layers of four by four, 1.2 apart in height. With six per kind, number
        // 21 is a mug at (-0.5, 2.2, -0.5). The divisions are between integers, so all of a layer
        // has the same height.
        var asset = new Tile3dLevelAsset();
        foreach (var (index, kind) in kinds.Values.SelectMany(kind => Enumerable.Repeat(kind, thingsPerKind)).Index())
            asset.AddItem(new(kind, new(index % 4 - 1.5f, 1 + index / 16 * 1.2f, index / 4 % 4 - 1.5f)));
        // Goals are separated by a bar and hold a letter and a count, so "A,6|B,6" asks for six
        // ducks and six cars.
        foreach (var goal in Tile3dLevelAsset.ParseGoals(goals)) asset.AddGoalCard(new(kinds[goal.id[0]], goal.count));
        var game = new Tile3dController(new BowlPhysics(ReadModel("bowl"), ReadModel("walls")), static kind => ReadModel("common/" + kind), new Random(seed));
        game.levelSuccessEvent += _ => results.Add("won");
        game.levelFailedEvent += _ => results.Add("lost");
        game.Init(layout, asset.ToLevel(), seconds);
        games.Add(game);
        return game;
    }

    /// <summary>
    /// Advances in whole physics ticks, so the time played can exceed the given seconds by a tick.
    /// </summary>
    private static void Play(Tile3dController game, float seconds)
    {
        for (var left = seconds; left > 0; left -= PhysicsWorld.TickDuration) game.Update(PhysicsWorld.TickDuration);
    }

    /// <summary>
    /// Takes the first thing of the kind, whether or not it is visible, and returns whether the
    /// game accepted it. One of that kind must still be in the bowl.
    /// </summary>
    private static bool Tap(Tile3dController game, char kind) => game.TryTake(game.ChessboradItems.Find(tile => tile.Id == kinds[kind])!);

    /// <summary>
    /// Letters come in the order of the tray, which puts equal things side by side: taps ABAB give
    /// AABB.
    /// </summary>
    private static string GetTray(Tile3dController game) =>
        string.Concat(game.eliminateAreaItems.Select(static tile => kinds.First(kind => kind.Value == tile.Id).Key));

    /// <summary>
    /// In the first case the seventh thing completes three B, so AACC remains and the level goes
    /// on: a match is resolved before a full tray counts as lost. No time passes between the taps,
    /// so matches and results can't depend on animations.
    /// </summary>
    [Theory]
    [InlineData("A,3", "AABBCCB", "AACC", "")]
    [InlineData("A,3", "ABCDEFG", "ABCDEFG", "lost")]
    [InlineData("A,3", "ABAB", "AABB", "")]
    // More than enough of one goal doesn't make up for another.
    [InlineData("A,3|B,3", "AAAAAA", "", "")]
    [InlineData("A,3|B,3", "AAAAAABBB", "", "won")]
    // Taps after the last match do nothing.
    [InlineData("A,3", "BAAACCC", "B", "won")]
    // A goal counts only when its last thing vanishes in a match.
    [InlineData("A,2", "AAB", "AAB", "")]
    public void ThreeEqualThingsVanishAndAFullTrayLoses(string goals, string taps, string tray, string result)
    {
        var game = StartLevel(goals);
        foreach (var tap in taps) Tap(game, tap);
        Assert.Equal(tray, GetTray(game));
        Assert.Equal(result, string.Join(" ", results));
    }

    /// <summary>
    /// What lies in the tray counts for a goal. After ABB, A lacks five and B four, so two A are
    /// taken. After AABCDE only one place is free, which completes the pair of A but can't hold
    /// three G. After ABCDEF no kind can be completed with the one free place, so the magnet
    /// refuses.
    /// </summary>
    [Theory]
    // The magnet first helps the goal that lacks most, then a goal that lacks three, then whatever fits.
    [InlineData("A,6|B,6", "ABB", "AAABB", true)]
    [InlineData("A,6|B,6", "", "AAA", true)]
    [InlineData("G,3", "AABCDE", "AAABCDE", true)]
    [InlineData("A,6", "ABCDEF", "ABCDEF", false)]
    [InlineData("A,3", "AB", "AAAB", true)]
    public void MagnetTakesThingsForTheGoals(string goals, string taps, string taken, bool canHelp)
    {
        var game = StartLevel(goals);
        foreach (var tap in taps) Tap(game, tap);
        // Props are refused right after a tap, so the magnet has to wait a moment.
        Play(game, 0.5f);
        Assert.Equal(canHelp, game.HasMagnetTargets);
        Assert.Equal(canHelp, game.Magnet());
        // AllTiles keeps things that have vanished, so this holds the tray as well as the finished
        // matches. Sorting the letters makes the order of taking irrelevant.
        var takenTiles = game.AllTiles.Except(game.ChessboradItems);
        var takenKinds = string.Concat(takenTiles.Select(static tile => kinds.First(kind => kind.Value == tile.Id).Key).Order());
        Assert.Equal(taken, takenKinds);
        // A magnet that worked can't be used again at once, while one that found nothing to do
        // stays available.
        Assert.Equal(!canHelp, game.CanUseMagnet());
    }

    /// <summary>
    /// Walks through the waiting times in order: at the start nothing is accepted, after a tap no
    /// prop is, and while a thing flies back neither a tap on it nor a shuffle is.
    /// </summary>
    [Fact]
    public void PropsAndTapsWaitForEachOther()
    {
        var game = StartLevel("A,3", layout: Tile3dConst.TutorialLayoutId + 1);
        Assert.False(Tap(game, 'A'));
        Assert.False(game.Shuffle());
        Play(game, 4);
        Assert.True(Tap(game, 'A'));
        Assert.False(game.RevertOne());

        Play(game, 0.5f);
        Assert.True(game.RevertOne());
        Assert.Equal(3, game.GoalCards["duck"]);
        Assert.Equal("", GetTray(game));

        // The thing put back is the last in the list. It is listed again at once, although it
        // can't be taken before it has landed.
        var flying = game.ChessboradItems[^1];
        Play(game, 0.3f);
        Assert.False(game.TryTake(flying));
        Assert.False(game.Shuffle());

        Play(game, 2);
        Assert.True(game.Shuffle());

        var clock = game.RemainTime;
        game.Frozen();
        // The clock stands still for about ten seconds. Nine show no change, and of eleven in
        // total one is lost.
        Play(game, 9);
        Assert.Equal(clock, game.RemainTime);
        Play(game, 2);
        Assert.InRange(clock - game.RemainTime, 0.9f, 1.1f);
    }

    /// <summary>
    /// No time passes between the last tap and going on, so the waiting time after a tap is still
    /// running. Throwing things back must work regardless, unlike RevertOne.
    /// </summary>
    [Fact]
    public void ContinuingEmptiesTheTrayDespiteCooldowns()
    {
        var game = StartLevel("A,3", layout: Tile3dConst.TutorialLayoutId + 1);
        Play(game, 4);
        foreach (var kind in "ABCDEFG") Tap(game, kind);
        Assert.Equal(["lost"], results);
        game.ThrowTilesBack(Tile3dConst.Capacity);
        game.PlayOn();
        // Time for all seven to fly back and settle, before checking that none missed the bowl.
        Play(game, 5);
        Assert.Equal(0, game.GetTrayTileCount());
        Assert.Equal(game.AllTiles.Count, game.ChessboradItems.Count);
        Assert.Equal(GameState.Ongoing, game.gameState);
        Assert.Equal(3, game.GoalCards["duck"]);
        Assert.DoesNotContain(game.AllTiles, static tile => BowlPhysics.IsOutsideBowl(tile.Position));
    }

    /// <summary>
    /// 84 things start in a pile up to seven units high, which strains the walls more than a normal
    /// level. Several seeds and shuffles vary how they fall, and the four seconds before each
    /// shuffle let the last one finish.
    /// </summary>
    [Fact]
    public void AllThingsStayInTheBowl()
    {
        for (var seed = 0; seed < 4; seed++)
        {
            var game = StartLevel("A,3", thingsPerKind: 12, layout: Tile3dConst.TutorialLayoutId + 1, seed: seed);
            for (var shuffle = 0; shuffle < 4; shuffle++)
            {
                Play(game, 4);
                Assert.DoesNotContain(game.AllTiles, static tile => BowlPhysics.IsOutsideBowl(tile.Position));
                game.Shuffle();
            }
        }
    }

    /// <summary>The physics stops when all things are at rest. Shuffling, or taking things from below, must start it again.</summary>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void ThingsAtRestMoveAgainWhenShuffledOrUnsupported(bool shuffles)
    {
        var game = StartLevel("A,3", thingsPerKind: 9, layout: Tile3dConst.TutorialLayoutId + 1);
        Play(game, 8);
        Assert.True(game.Physics.IsAtRest);
        // Remembers the resting places per tile, as the list of things in the bowl gets shorter
        // when some are taken.
        var places = game.AllTiles.ToDictionary(static tile => tile, static tile => tile.Position);
        if (shuffles) Assert.True(game.Shuffle());
        else
        {
            // The lowest six carry the others. Six also stay below the capacity of the tray, so
            // the level isn't lost.
            foreach (var tile in game.AllTiles.OrderBy(static tile => tile.Position.Y).Take(6)) game.MoveToEliminate(tile);
        }
        Play(game, 0.5f);
        // Only things still in the bowl are counted, so those taken don't pass for moved ones.
        Assert.InRange(game.ChessboradItems.Count(tile => Vector3.Distance(tile.Position, places[tile]) > 0.1f), 5, places.Count);
    }

    /// <summary>Things with a stick once trembled forever when they were caught in a gap of another one.</summary>
    [Theory]
    [InlineData("boat", "lollipop"), InlineData("boat", "key")]
    public void OverlappingThingsSeparateAndComeToRest(string first, string second)
    {
        // Both things start at the same point and so overlap. The seed only turns the second one,
        // which makes a failing case repeatable by its number.
        for (var seed = 0; seed < 8; seed++)
        {
            var random = new Random(seed);
            using var world = new PhysicsWorld(BowlPhysics.Gravity);
            foreach (var part in new[] { "bowl", "walls" }) world.AddStatic(ReadModel(part).ConvexPieces);
            world.Add(ReadModel("common/" + first).ConvexPieces, 1, Vector3.UnitY, Quaternion.Identity);
            world.Add(ReadModel("common/" + second).ConvexPieces, 1, Vector3.UnitY,
                Quaternion.CreateFromYawPitchRoll(GetRandomAngle(), GetRandomAngle(), GetRandomAngle()));
            for (var left = 6f; left > 0; left -= PhysicsWorld.TickDuration) world.Step(PhysicsWorld.TickDuration);
            Assert.True(world.IsAtRest, $"{first} and {second} still move, seed {seed}");

            float GetRandomAngle() => random.NextSingle() * MathF.Tau;
        }
    }

    /// <summary>
    /// The pause has to be renewed each frame and lapses by itself soon after the last call. Taps
    /// are still refused right after it and accepted 0.6 seconds later. The clock then runs out
    /// within another 5.1 seconds, so the covered time cost nothing.
    /// </summary>
    [Fact]
    public void TimeStopsWhileTheLevelIsCovered()
    {
        var game = StartLevel("A,3", seconds: 5);
        for (var frame = 0; frame < 600; frame++)
        {
            game.PauseWhileCovered();
            game.Update(PhysicsWorld.TickDuration);
        }
        Assert.Equal(5, game.RemainTime);
        Assert.False(Tap(game, 'A'));
        Play(game, 0.6f);
        Assert.True(Tap(game, 'A'));
        Play(game, 5.1f);
        Assert.Equal(["lost"], results);
        Assert.True(game.RemainTime <= 0.001f);
    }

    /// <summary>
    /// Two separate games must agree exactly, without tolerance, so nothing may depend on state
    /// shared between games or on real time.
    /// </summary>
    [Fact]
    public void SameSeedGivesTheSamePositions()
    {
        var heaps = Enumerable.Range(0, 2).Select(_ =>
        {
            var game = StartLevel("A,3", layout: Tile3dConst.TutorialLayoutId + 1, seed: 7);
            Play(game, 4);
            return game.AllTiles.Select(static tile => tile.Position).ToArray();
        }).ToArray();
        Assert.Equal(heaps[0], heaps[1]);
    }

    /// <summary>
    /// Checks the map by a second route: the same heap is placed before a camera with the same
    /// tilt, and the nearest solid at each reported spot must be the reported tile. Things that are
    /// hardly visible are left out of the comparison.
    /// </summary>
    [Fact]
    public void VisibilityMapFindsUncoveredTiles()
    {
        var game = StartLevel("A,3", layout: Tile3dConst.TutorialLayoutId + 1);
        Play(game, 5);
        var visibleTiles = new VisibilityMap().FindVisibleTiles(game.ChessboradItems);
        var camera = new TiltedCamera { Tilt = BowlPhysics.CameraTilt };
        var tiles = game.ChessboradItems.ToDictionary(
            tile => camera.Add(new(tile.Model) { Position = tile.Position, Rotation = tile.Rotation, Scale = tile.Scale }));
        Assert.InRange(visibleTiles.Count, 15, game.ChessboradItems.Count);
        foreach (var (tile, share, spot) in visibleTiles.Where(static visible => visible.VisibleShare > 0.3f))
            Assert.Same(tile, tiles[camera.FindNearestSolid((Vec2)spot)!]);
    }

    /// <summary>
    /// The numbers in posInfos are packed positions: 115456100 is (1, 1, 0), and the next two lie
    /// 0.1 further along z. The numbers 1 to 3 give places near (-10, -10, -10), far from the bowl.
    /// The case without an expected error shows that the same layout passes once its goal and kind
    /// fit.
    /// </summary>
    [Theory]
    [InlineData("""{"cardsLayout":[{"id":"duck","posInfos":[1,2,3]}],"goalCards":[{"id":"duck","count":3}]}""", "beside the bowl")]
    [InlineData("""{"cardsLayout":[{"id":"duck","posInfos":[115456100,115456101]}],"goalCards":[{"id":"duck","count":2}]}""", "no threes")]
    [InlineData("""{"cardsLayout":[{"id":"duck","posInfos":[115456100,115456101,115456102]}],"goalCards":[{"id":"duck","count":6}]}""", "can't be collected")]
    [InlineData("""{"cardsLayout":[{"id":"unicorn","posInfos":[115456100,115456101,115456102]}],"goalCards":[{"id":"unicorn","count":3}]}""", "no tile")]
    [InlineData("""{"goalCards":[{"id":"duck","count":3}]}""", "no tiles")]
    [InlineData("""{"cardsLayout":[{"id":"duck","posInfos":[115456100,115456101,115456102]}],"goalCards":[{"id":"duck","count":3}]}""", null)]
    public void InvalidLayoutsAreRejected(string json, string? expectedError)
    {
        var error = JsonConvert.DeserializeObject<Tile3dLevelData>(json)!.FindError(static kind => kind == "duck");
        if (expectedError is null) Assert.Null(error);
        else Assert.Contains(expectedError, error);
    }

    /// <summary>
    /// Retry restores the same level after a loss: the full time, an empty tray, untouched goals
    /// and all 42 things, six of each of seven kinds.
    /// </summary>
    [Fact]
    public void LevelCanBeRestarted()
    {
        var game = StartLevel("A,3", seconds: 50);
        foreach (var tap in "ABCDEFG") Tap(game, tap);
        game.Retry();
        Assert.Equal(50, game.RemainTime);
        Assert.Equal("", GetTray(game));
        Assert.Equal(42, game.ChessboradItems.Count);
        Assert.Equal(3, game.GoalCards["duck"]);
        Assert.Equal(GameState.Ongoing, game.gameState);
    }

    /// <summary>
    /// Both planes lie at height 1. The first normal has length 3, so the result must not depend on
    /// its length. The ray falls from 5 to 1 in four steps of its direction, which takes z from 2
    /// to 6.
    /// </summary>
    [Fact]
    public void PointsAreProjectedOntoPlanes()
    {
        var origin = new Vector3(1, 5, 2);
        var direction = new Vector3(0, -1, 1);
        Assert.Equal(new Vector3(1, 1, 2), Tile3dSceneAdapter.ProjectPointOnPlane(origin, Vector3.UnitY * 3, Vector3.One));
        var hit = Tile3dSceneAdapter.IntersectRayWithPlane(origin, direction, Vector3.UnitY, Vector3.One);
        Assert.True(Vector3.Distance(new(1, 1, 6), hit) < 1e-4f);
    }

    /// <summary>
    /// Each coordinate takes ten bits as tenths above -10, with x highest. So 0.5 becomes 105, 1
    /// becomes 110 and -2.5 becomes 75, and the largest value, 1023, stands for 92.3.
    /// </summary>
    [Fact]
    public void PositionsArePackedWithOneDecimal()
    {
        Assert.Equal(new Vector3(-10), Tile3dLevelData.GetPos(0));
        Assert.Equal(new Vector3(92.3f), Tile3dLevelData.GetPos((1 << 30) - 1));
        Assert.Equal(105 << 20 | 110 << 10 | 75, Tile3dLevelData.Pack(new(0.5f, 1, -2.5f)));
    }
}
