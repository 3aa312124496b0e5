using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Tests;

/// <summary>What the buttons of the games with tiles do, pressed as a player presses them, and where the tiles are seen then.</summary>
public class TileButtonTests : SideGameTest
{
    private const int Tiles = 0, Pairs = 2, FlatLevel = 10;
    private const int Undo = 0, Magnet = 1, Shuffle = 2;

    private static UITileGameMain2 Page => (UITileGameMain2)Pages.GetActivePage(nameof(UITileGameMain2))!;
    private static NormalGame Game => (NormalGame)Page.rule.Board;
    private static string Shown => Pages.GetCurrentUIName();

    private static void Open(int playMode, int level)
    {
        EnterPuzzleGame(playMode);
        Hub.CurLevel = Hub.MaxReachLevel = level;
        (Hub.CanGuideRules, Hub.CanGuideProps, Hub.CanGuideMajiangRules, Hub.CanGuideMajiangProps, Hub.CanGuideMajiangFlashlightProp) =
            (false, false, false, false, false);
        Coins = 1000;
        EnterLevel(level);
        foreach (var prop in Page.rule.Props) TilePropManager.Instance.AddProp(prop.propIndex, 3);
    }

    private static void PressProp(int index) => Tap(Page.rule.Props[index]);
    private static void Answer(string button) => Tap(Pages.Current!.Node.FindDeep(button)!);

    /// <summary>Tiles of different faces, one after the other.</summary>
    private static void TakeDifferent(int count)
    {
        var different = Game.FreeTiles.Where(static tile => Game.CountInTray(tile.Card) == 0).DistinctBy(static tile => tile.Card);
        foreach (var tile in different.Take(count).ToArray()) Tap(Page.Blocks[tile]);
    }

    private static void LoseAndPlayOn()
    {
        TakeDifferent(NormalGame.SlotCount - Game.Tray.Count);
        PlayFor(3);
        Answer("RightBtn");
        PlayFor(2);
    }

    /// <summary>Where a tile is seen, in the units of the page.</summary>
    private static Rect Seen(Tile tile)
    {
        var (block, page) = (Page.Blocks[tile], Page.Node);
        var (from, to) = (page.ToLocal(block.ToWorld(block.Rect.Min)), page.ToLocal(block.ToWorld(block.Rect.Max)));
        return new(from, to - from);
    }

    /// <summary>Whether each tile of the board lies alone in its place, and what was taken back in columns above the tray.</summary>
    private static void AssertAllLie()
    {
        foreach (var (tile, block) in Page.Blocks)
        {
            if (tile.Place is not null)
            {
                var (layer, place, scale) = Page.GetHome(tile);
                Assert.Equal((layer, scale), (block.Parent, block.Scale.X));
                Assert.True(Vec2.Distance(place, block.Position) < 0.1f, $"{tile.Place.Index} lies at {block.Position}, not {place}");
            }
        }
        var tray = Page.Node.ToLocal(Page.moveRoot.WorldPosition).Y;
        foreach (var (column, tiles) in Game.Recall.Index())
            foreach (var (row, tile) in tiles.Index())
            {
                var seen = Seen(tile);
                Assert.True(Math.Abs(seen.Center.X - (column - 2) * 112) < 1 && Math.Abs(seen.Center.Y - tray - 168 - 12 * (row - 1)) < 1,
                    $"column {column}, row {row} is seen at {seen.Center}");
            }
    }

    [Fact]
    public void WhoPlaysOnFindsEachTileInAPlaceAndTheTrayEmpty()
    {
        Open(Tiles, FlatLevel);
        for (var i = 0; i < 2; i++)
        {
            LoseAndPlayOn();
            Assert.Equal(("UITileGameMain2", 0), (Shown, Game.Tray.Count));
            AssertAllLie();
            TakeDifferent(1);
            PlayFor(1);
            Assert.Equal(-3 * 148, Page.Blocks[Game.Tray[0]].Position.X);
        }
    }

    [Fact]
    public void AShuffleLeavesWhatWasTakenBackAboveTheTray()
    {
        Open(Tiles, FlatLevel);
        TakeDifferent(3);
        PlayFor(1);
        PressProp(Undo);
        PlayFor(1);
        AssertAllLie();
        PressProp(Shuffle);
        PlayFor(2);
        AssertAllLie();
    }

    [Fact]
    public void UndoSavesALevelWhileTheSeventhTileFlies()
    {
        Open(Tiles, FlatLevel);
        TakeDifferent(NormalGame.SlotCount);
        PressProp(Undo);
        PlayFor(3);
        Assert.Equal(("UITileGameMain2", 4, 2), (Shown, Game.Tray.Count, TilePropManager.Instance.GetPropCount(TileGamePropId.TILE_REVOCATION_ID)));
        AssertAllLie();
    }

    /// <summary>Also where there is nothing to undo: the button shows a plus.</summary>
    [Fact]
    public void APropThatIsUsedUpCanBeHadWhenever()
    {
        Open(Tiles, FlatLevel);
        TilePropManager.Instance.UseProp(TileGamePropId.TILE_REVOCATION_ID, 3);
        PressProp(Undo);
        WaitForPages();
        Assert.Equal("UITilePropPack", Shown);
    }

    /// <summary>A click on top would drown it. Where a prop is only aimed there is nothing else to hear.</summary>
    [Fact]
    public void APropIsHeardInItsOwnWay()
    {
        Open(Tiles, FlatLevel);
        TakeDifferent(1);
        PlayFor(1);
        var heard = new List<string>();
        Stage.Audio.Played += (path, _) => heard.Add(Path.GetFileNameWithoutExtension(path));
        PressProp(Undo);
        PressProp(Magnet);
        Assert.Equal(["Tile_Prop_Backout", "Tile_Click"], heard);
    }

    [Theory]
    [InlineData(Tiles)]
    [InlineData(Pairs)]
    public void ALossEndsTheChoiceForTheMagnet(int playMode)
    {
        Open(playMode, FlatLevel);
        if (playMode == Tiles) TakeDifferent(NormalGame.SlotCount);
        PressProp(Magnet);
        if (playMode == Pairs)
        {
            foreach (var (index, tile) in Page.rule.Board.Tiles.Index()) tile.Card = index;
            Page.rule.Init(isNewLevel: false);
        }
        PlayFor(3);
        Assert.Equal("UITileSlotFull", Shown);
        Answer("RightBtn");
        PlayFor(2);
        var (before, id) = (Page.rule.Board.Tiles.Count, Page.rule.Props[Magnet].propIndex);
        Assert.False(Page.rule.IsUsingProp);
        Tap(Page.Blocks[Page.rule.Board.Tiles.First(Page.rule.Board.IsOpen)]);
        PlayFor(1);
        Assert.Equal((playMode == Tiles ? before - 1 : before, 3), (Page.rule.Board.Tiles.Count, TilePropManager.Instance.GetPropCount(id)));
    }

    [Fact]
    public void WhileTheMagnetIsAimedTheCoinShopStaysShut()
    {
        Open(Tiles, FlatLevel);
        var purse = Page.Node.FindDeep("RubyBalance")!;
        PressProp(Magnet);
        Tap(purse);
        WaitForPages();
        Assert.Null(DialogController.instance?.current);
        PressProp(Magnet);
        Tap(purse);
        WaitForPages();
        Assert.Equal(DialogType.Shop, DialogController.instance?.current?.dialogType);
    }

    [Fact]
    public void AColumnClosesUpWhenTheMagnetTakesFromIt()
    {
        Open(Tiles, FlatLevel);
        for (var i = 0; i < 2; i++)
        {
            foreach (var tile in Game.Tiles.Where(Game.IsOpen).DistinctBy(static tile => tile.Card).Take(3).ToArray()) Tap(Page.Blocks[tile]);
            PlayFor(1);
            PressProp(Undo);
            PlayFor(1);
        }
        // Of this face there are three: one below another in its column, one on top of the next, and one on the board.
        var low = Game.Recall[0][0];
        var alike = Game.Tiles.Concat(Game.Recall.SelectMany(static column => column)).Where(tile => tile != low && tile.Card == low.Card);
        foreach (var other in alike.ToArray()) other.Card = 39;
        var asked = Game.Tiles.First(Game.IsOpen);
        asked.Card = Game.Recall[1][^1].Card = low.Card;
        PressProp(Magnet);
        Tap(Page.Blocks[asked]);
        PlayFor(2);
        Assert.Equal("1 0 1 1 1", string.Join(' ', Game.Recall.Select(static column => column.Count)));
        AssertAllLie();
    }

    /// <summary>What was paid for is seen until it has helped.</summary>
    [Fact]
    public void AHintLastsUntilItsPairIsTaken()
    {
        const int hint = 2;
        Open(Pairs, 12);
        var game = (MajiangGame)Page.rule.Board;
        PressProp(hint);
        var shown = Hinted();
        Assert.True(shown.Length > 1);
        var other = game.FreeTiles.First(tile => tile.Card != shown[0].Card);
        Tap(Page.Blocks[other]);
        Tap(Page.Blocks[other]);
        Tap(Page.Blocks[shown[0]]);
        Assert.Equal(shown, Hinted());
        Tap(Page.Blocks[shown[1]]);
        Assert.Empty(Hinted());

        Tile[] Hinted() => [.. game.Tiles.Where(static tile => Page.Blocks[tile].Hinted)];
    }

    /// <summary>In the tray that is so while the magnet looks for something.</summary>
    [Fact]
    public void OnlyTilesThatCanMoveReactToAPress()
    {
        Open(Tiles, FlatLevel);
        TakeDifferent(1);
        PlayFor(1);
        var (taken, free) = (Game.Tray[0], Game.Tiles.First(Game.IsOpen));
        Assert.Equal((false, true), (Grows(taken), Grows(free)));
        PressProp(Magnet);
        Assert.True(Grows(taken));

        static bool Grows(Tile tile)
        {
            var before = Seen(tile).Width;
            Press(GetScreenPosition(Page.Blocks[tile]));
            PlayFor(0.2f);
            var grown = Seen(tile).Width > before + 1;
            Move((5, 5));
            Release();
            PlayFor(0.2f);
            return grown;
        }
    }

    /// <summary>It takes tiles on which nothing lies, wherever they are.</summary>
    [Fact]
    public void InPairsAllThatTheMagnetCanTakeLiesInTheLight()
    {
        Open(Pairs, 12);
        PressProp(Magnet);
        PlayFor(1);
        foreach (var (tile, block) in Page.Blocks) Assert.Equal(Page.rule.Board.IsOpen(tile), block.Shade == 0);
    }
}
