using System.Numerics;
using Newtonsoft.Json;
using Quillet.Game.Bowl;

namespace Quillet.Tests;

/// <summary>The rules of the bowl, without a page.</summary>
public sealed class BowlRulesTests : IDisposable
{
    /// <summary>In the tests each kind is a letter.</summary>
    private static readonly Dictionary<char, string> kinds = new()
    {
        ['A'] = "duck", ['B'] = "car", ['C'] = "dice", ['D'] = "mug", ['E'] = "star", ['F'] = "pear", ['G'] = "gift",
    };

    private static readonly string root = Path.Combine(Bundles.FindRoot(), "tile3d");

    private readonly List<Tile3dController> games = [];
    private readonly List<string> told = [];

    public void Dispose() => games.ForEach(static game => game.Dispose());

    private static Model Read(string name) => Model.Read(File.ReadAllBytes(Path.Combine(root, name + ".model")));

    /// <param name="things">How many of each kind.</param>
    private Tile3dController Begin(string goals, int things = 6, float seconds = 100, int layout = Tile3dConst.TutorialLayoutId, int seed = 1)
    {
        var asset = new Tile3dLevelAsset();
        foreach (var (index, kind) in kinds.Values.SelectMany(kind => Enumerable.Repeat(kind, things)).Index())
            asset.AddItem(new(kind, new(index % 4 - 1.5f, 1 + index / 16 * 1.2f, index / 4 % 4 - 1.5f)));
        foreach (var goal in Tile3dLevelAsset.Parse(goals)) asset.AddGoalCard(new(kinds[goal.id[0]], goal.count));
        var game = new Tile3dController(new BowlPhysics(Read("bowl"), Read("walls")), static kind => Read("common/" + kind), new Random(seed));
        game.levelSuccessEvent += _ => told.Add("won");
        game.levelFailedEvent += _ => told.Add("lost");
        game.Init(layout, asset.ToLevel(), seconds);
        games.Add(game);
        return game;
    }

    private static void Play(Tile3dController game, float seconds)
    {
        for (var left = seconds; left > 0; left -= PhysicsWorld.TickDuration) game.Update(PhysicsWorld.TickDuration);
    }

    private static bool Tap(Tile3dController game, char kind) => game.TryTake(game.ChessboradItems.Find(tile => tile.Id == kinds[kind])!);

    private static string Tray(Tile3dController game) =>
        string.Concat(game.eliminateAreaItems.Select(static tile => kinds.First(kind => kind.Value == tile.Id).Key));

    [Theory]
    [InlineData("A,3", "AABBCCB", "AACC", "")]
    [InlineData("A,3", "ABCDEFG", "ABCDEFG", "lost")]
    [InlineData("A,3", "ABAB", "AABB", "")]
    // What is too many of one goal doesn't make up for another.
    [InlineData("A,3|B,3", "AAAAAA", "", "")]
    [InlineData("A,3|B,3", "AAAAAABBB", "", "won")]
    // Taps after the last match do nothing.
    [InlineData("A,3", "BAAACCC", "B", "won")]
    // The last one of a goal must find its match.
    [InlineData("A,2", "AAB", "AAB", "")]
    public void ThreeEqualOnesVanishAndSevenOthersAreTooMany(string goals, string taps, string tray, string end)
    {
        var game = Begin(goals);
        foreach (var tap in taps) Tap(game, tap);
        Assert.Equal((tray, end), (Tray(game), string.Join(" ", told)));
    }

    [Theory]
    // The goal that lacks most comes first, then one of which three are missing, then whatever fits.
    [InlineData("A,6|B,6", "ABB", "AAABB", true)]
    [InlineData("A,6|B,6", "", "AAA", true)]
    [InlineData("G,3", "AABCDE", "AAABCDE", true)]
    [InlineData("A,6", "ABCDEF", "ABCDEF", false)]
    [InlineData("A,3", "AB", "AAAB", true)]
    public void TheMagnetDrawsWhatIsMissing(string goals, string taps, string drawn, bool helps)
    {
        var game = Begin(goals);
        foreach (var tap in taps) Tap(game, tap);
        Play(game, 0.5f);
        Assert.Equal((helps, helps), (game.HasMagnetTargets, game.Magnet()));
        var left = string.Concat(game.AllTiles.Except(game.ChessboradItems).Select(static tile => kinds.First(kind => kind.Value == tile.Id).Key).Order());
        Assert.Equal(drawn, left);
        Assert.Equal(!helps, game.CanUseMagnet());
    }

    [Fact]
    public void PropsAndTapsWaitForEachOther()
    {
        var game = Begin("A,3", layout: Tile3dConst.TutorialLayoutId + 1);
        Assert.False(Tap(game, 'A'));
        Assert.False(game.Shuffle());
        Play(game, 4);
        Assert.True(Tap(game, 'A'));
        Assert.False(game.RevertOne());
        Play(game, 0.5f);
        Assert.True(game.RevertOne());
        Assert.Equal((3, ""), (game.GoalCards["duck"], Tray(game)));
        var flying = game.ChessboradItems[^1];
        Play(game, 0.3f);
        Assert.False(game.TryTake(flying));
        Assert.False(game.Shuffle());
        Play(game, 2);
        Assert.True(game.Shuffle());

        var clock = game.RemainTime;
        game.Frozen();
        Play(game, 9);
        Assert.Equal(clock, game.RemainTime);
        Play(game, 2);
        Assert.InRange(clock - game.RemainTime, 0.9f, 1.1f);
    }

    [Fact]
    public void WhatWasPaidForEmptiesTheTrayWhateverTheWaitingTimesSay()
    {
        var game = Begin("A,3", layout: Tile3dConst.TutorialLayoutId + 1);
        Play(game, 4);
        foreach (var kind in "ABCDEFG") Tap(game, kind);
        Assert.Equal(["lost"], told);
        game.Revert(Tile3dConst.Capacity);
        game.PlayOn();
        Play(game, 5);
        Assert.Equal((0, game.AllTiles.Count, GameState.Ongoing, 3),
            (game.GetEliminateAreaItmeCount(), game.ChessboradItems.Count, game.gameState, game.GoalCards["duck"]));
        Assert.DoesNotContain(game.AllTiles, static tile => BowlPhysics.IsOutside(tile.Position));
    }

    [Fact]
    public void NothingStaysOutsideTheBowl()
    {
        for (var seed = 0; seed < 4; seed++)
        {
            var game = Begin("A,3", things: 12, layout: Tile3dConst.TutorialLayoutId + 1, seed: seed);
            for (var toss = 0; toss < 4; toss++)
            {
                Play(game, 4);
                Assert.DoesNotContain(game.AllTiles, static tile => BowlPhysics.IsOutside(tile.Position));
                game.Shuffle();
            }
        }
    }

    /// <summary>Once all lies still, nobody else would move it.</summary>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void AHeapAtRestMovesWhenItIsShuffledOrLosesItsHold(bool shuffles)
    {
        var game = Begin("A,3", things: 9, layout: Tile3dConst.TutorialLayoutId + 1);
        Play(game, 8);
        Assert.True(game.Physics.IsAtRest);
        var places = game.AllTiles.ToDictionary(static tile => tile, static tile => tile.Position);
        if (shuffles) Assert.True(game.Shuffle());
        else foreach (var tile in game.AllTiles.OrderBy(static tile => tile.Position.Y).Take(6)) game.MoveToEliminate(tile);
        Play(game, 0.5f);
        Assert.InRange(game.ChessboradItems.Count(tile => Vector3.Distance(tile.Position, places[tile]) > 0.1f), 5, places.Count);
    }

    /// <summary>A stick that is caught in a slit trembles for as long as one looks.</summary>
    [Theory]
    [InlineData("boat", "lollipop"), InlineData("boat", "key")]
    public void TwoThingsInOnePlaceComeApartAndRest(string one, string other)
    {
        for (var seed = 0; seed < 8; seed++)
        {
            var chance = new Random(seed);
            using var bodies = new PhysicsWorld(BowlPhysics.Gravity);
            foreach (var still in new[] { "bowl", "walls" }) bodies.AddStatic(Read(still).ConvexPieces);
            bodies.Add(Read("common/" + one).ConvexPieces, 1, Vector3.UnitY, Quaternion.Identity);
            bodies.Add(Read("common/" + other).ConvexPieces, 1, Vector3.UnitY, Quaternion.CreateFromYawPitchRoll(Turn(), Turn(), Turn()));
            for (var left = 6f; left > 0; left -= PhysicsWorld.TickDuration) bodies.Step(PhysicsWorld.TickDuration);
            Assert.True(bodies.IsAtRest, $"{one} and {other} still move, seed {seed}");

            float Turn() => chance.NextSingle() * MathF.Tau;
        }
    }

    [Fact]
    public void TheClockStandsWhileSomethingLiesOverTheLevel()
    {
        var game = Begin("A,3", seconds: 5);
        for (var frame = 0; frame < 600; frame++)
        {
            game.PauseWhileCovered();
            game.Update(PhysicsWorld.TickDuration);
        }
        Assert.Equal((5, false), (game.RemainTime, Tap(game, 'A')));
        Play(game, 0.6f);
        Assert.True(Tap(game, 'A'));
        Play(game, 5.1f);
        Assert.Equal(["lost"], told);
        Assert.True(game.RemainTime <= 0.001f);
    }

    [Fact]
    public void TheSameStartLeadsToTheSameHeap()
    {
        var heaps = Enumerable.Range(0, 2).Select(_ =>
        {
            var game = Begin("A,3", layout: Tile3dConst.TutorialLayoutId + 1, seed: 7);
            Play(game, 4);
            return game.AllTiles.Select(static tile => tile.Position).ToArray();
        }).ToArray();
        Assert.Equal(heaps[0], heaps[1]);
    }

    [Fact]
    public void VisibilityMapFindsUncoveredTiles()
    {
        var game = Begin("A,3", layout: Tile3dConst.TutorialLayoutId + 1);
        Play(game, 5);
        var seen = new VisibilityMap().FindVisibleTiles(game.ChessboradItems);
        var camera = new TiltedCamera { Tilt = BowlPhysics.CameraTilt };
        var tiles = game.ChessboradItems.ToDictionary(tile => camera.Add(new(tile.Model) { Position = tile.Position, Rotation = tile.Rotation, Scale = tile.Scale }));
        Assert.InRange(seen.Count, 15, game.ChessboradItems.Count);
        foreach (var (tile, share, spot) in seen.Where(static one => one.VisibleShare > 0.3f))
            Assert.Same(tile, tiles[camera.FrontMost((Vec2)spot)!]);
    }

    [Theory]
    [InlineData("""{"cardsLayout":[{"id":"duck","posInfos":[1,2,3]}],"goalCards":[{"id":"duck","count":3}]}""", "beside the bowl")]
    [InlineData("""{"cardsLayout":[{"id":"duck","posInfos":[115456100,115456101]}],"goalCards":[{"id":"duck","count":2}]}""", "no threes")]
    [InlineData("""{"cardsLayout":[{"id":"duck","posInfos":[115456100,115456101,115456102]}],"goalCards":[{"id":"duck","count":6}]}""", "can't be collected")]
    [InlineData("""{"cardsLayout":[{"id":"unicorn","posInfos":[115456100,115456101,115456102]}],"goalCards":[{"id":"unicorn","count":3}]}""", "no tile")]
    [InlineData("""{"goalCards":[{"id":"duck","count":3}]}""", "no tiles")]
    [InlineData("""{"cardsLayout":[{"id":"duck","posInfos":[115456100,115456101,115456102]}],"goalCards":[{"id":"duck","count":3}]}""", null)]
    public void ALayoutThatCantBePlayedIsRefused(string json, string? fault)
    {
        var found = JsonConvert.DeserializeObject<Tile3dLevelData>(json)!.FindError(static kind => kind == "duck");
        if (fault is null) Assert.Null(found);
        else Assert.Contains(fault, found);
    }

    [Fact]
    public void ALevelCanBeginAgain()
    {
        var game = Begin("A,3", seconds: 50);
        foreach (var tap in "ABCDEFG") Tap(game, tap);
        game.Retry();
        Assert.Equal((50, "", 42, 3, GameState.Ongoing), (game.RemainTime, Tray(game), game.ChessboradItems.Count, game.GoalCards["duck"], game.gameState));
    }

    [Fact]
    public void ARayMeetsAPlane()
    {
        var (above, slope) = (new Vector3(1, 5, 2), new Vector3(0, -1, 1));
        Assert.Equal(new Vector3(1, 1, 2), Tile3dSceneAdapter.ProjectPointOnPlane(above, Vector3.UnitY * 3, Vector3.One));
        var hit = Tile3dSceneAdapter.IntersectPointOfRayToPlane(above, slope, Vector3.UnitY, Vector3.One);
        Assert.True(Vector3.Distance(new(1, 1, 6), hit) < 1e-4f);
    }

    [Fact]
    public void PlacesArePackedInTenths()
    {
        Assert.Equal(new Vector3(-10), Tile3dLevelData.GetPos(0));
        Assert.Equal(new Vector3(92.3f), Tile3dLevelData.GetPos((1 << 30) - 1));
        Assert.Equal(105 << 20 | 110 << 10 | 75, Tile3dLevelData.Pack(new(0.5f, 1, -2.5f)));
    }
}
