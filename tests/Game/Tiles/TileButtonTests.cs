/*
 * Taps the prop buttons and tiles of the open tile page and compares the blocks on the screen with
 * the state of the board. A test opens a level, taps, lets time pass with PlayFor so that
 * animations can end, and then looks at the tray, the props and the positions. OpenLevel has to
 * run first, because Page and Game look up the open page on each use. Game casts the board to a
 * TrayBoard, so tests that play pairs go through Page.Rule.Board instead.
 */
using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Tests;

/// <summary>The buttons of the tile games, and where the tiles are on the screen afterwards.</summary>
public class TileButtonTests : SideGameTest
{
    /// <summary>
    /// Tests fill the whole tray here without a match, so the level has to offer seven free tiles
    /// with different faces at once.
    /// </summary>
    private const int FlatLevel = 10;

    /// <summary>Positions of the props on the page.</summary>
    private const int Undo = 0, Magnet = 1, Shuffle = 2;

    /// <summary>Distances in the tray and in the columns of recalled tiles above it.</summary>
    private const float SlotDistance = 148, ColumnDistance = 112, RowDistance = 12, HeightAboveTray = 168;

    private static UITileGameMain2 Page => (UITileGameMain2)Pages.FindOpenPage(nameof(UITileGameMain2))!;
    private static TrayBoard Game => (TrayBoard)Page.Rule.Board;

    private static void OpenLevel(int playMode, int level)
    {
        EnterPuzzleGame(playMode);
        ReachLevel(level);
        SkipLevelTutorials();
        Coins = 1000;
        EnterLevel(level);
        // The props are read from the open page, so this has to follow EnterLevel. Tests rely on
        // the three pieces, as when 2 are left after one undo.
        foreach (var prop in Page.Rule.Props) TilePropManager.Instance.AddProp(prop.propIndex, 3);
    }

    private static void PressProp(int position) => Tap(Page.Rule.Props[position]);
    private static void TapButton(string button) => Tap(Pages.Current!.Node.FindDeep(button)!);

    /// <summary>Takes tiles that don't match each other or those in the tray.</summary>
    private static void TakeDifferentTiles(int count)
    {
        var different = Game.FreeTiles.Where(static tile => Game.CountInTray(tile.Face) == 0).DistinctBy(static tile => tile.Face);
        // The tiles are collected before the first tap, because each tap changes the tray and the
        // free tiles on which the query depends. If fewer faces are free than asked for, fewer
        // tiles are taken.
        foreach (var tile in different.Take(count).ToArray()) Tap(Page.Blocks[tile]);
    }

    /// <summary>
    /// Takes only as many tiles as the tray still has room for, so it also works with tiles in the
    /// tray: with one there, six are added. The first wait brings up the page of the loss, whose
    /// RightBtn continues the game, and the second lets the tiles return.
    /// </summary>
    private static void LoseAndPlayOn()
    {
        TakeDifferentTiles(TrayBoard.SlotCount - Game.Tray.Count);
        PlayFor(3);
        TapButton("RightBtn");
        PlayFor(2);
    }

    /// <summary>Returns the rectangle of a tile in the page's coordinates.</summary>
    private static Rect GetRect(Tile tile)
    {
        // Both corners go through world coordinates, so the current scale of the block is part of
        // the size. The check for growing tiles depends on that.
        var block = Page.Blocks[tile];
        var min = Page.Node.ToLocal(block.ToWorld(block.Rect.Min));
        var max = Page.Node.ToLocal(block.ToWorld(block.Rect.Max));
        return new(min, max - min);
    }

    /// <summary>Checks that each tile is in its place on the board, or in its column above the tray.</summary>
    private static void AssertTilesAreInPlace()
    {
        foreach (var (tile, block) in Page.Blocks)
        {
            // Tiles without a place on the board are passed over here. Those in the columns are
            // measured below.
            if (tile.Place is not null)
            {
                var (layer, position, scale) = Page.GetBoardPlacement(tile);
                Assert.Equal(layer, block.Parent);
                Assert.Equal(scale, block.Scale.X);
                Assert.True(Vec2.Distance(position, block.Position) < 0.1f, $"{tile.Place.Index} lies at {block.Position}, not {position}");
            }
        }
        var tray = Page.Node.ToLocal(Page.moveRoot.WorldPosition).Y;
        foreach (var (column, tiles) in Game.RecallColumns.Index())
            foreach (var (row, tile) in tiles.Index())
            {
                var center = GetRect(tile).Center;
                // Column 2 is in the middle, so column 0 lies at -2 * 112 = -224. Row 0 is 168 -
                // 12 = 156 above the tray, and each further row is 12 higher.
                var expectedCenter = new Vec2((column - 2) * ColumnDistance, tray + HeightAboveTray + (row - 1) * RowDistance);
                Assert.True(Math.Abs(center.X - expectedCenter.X) < 1 && Math.Abs(center.Y - expectedCenter.Y) < 1,
                    $"column {column}, row {row} is at {center}");
            }
    }

    [Fact]
    public void ContinuingPutsAllTilesInPlaceAndEmptiesTheTray()
    {
        OpenLevel(Tiles, FlatLevel);
        // The second round starts with one tile in the tray and with the columns filled by the
        // first, so it covers a different case.
        for (var i = 0; i < 2; i++)
        {
            LoseAndPlayOn();
            Assert.Equal("UITileGameMain2", CurrentPage);
            Assert.Empty(Game.Tray);
            AssertTilesAreInPlace();
            TakeDifferentTiles(1);
            PlayFor(1);
            // The seven slots are centred on zero, so the first one is at -3 * 148 = -444. A tile
            // anywhere else would show that the page still counts tiles that have left the tray.
            Assert.Equal(-3 * SlotDistance, Page.Blocks[Game.Tray[0]].Position.X);
        }
    }

    [Fact]
    public void ShuffleKeepsRecalledTilesAboveTheTray()
    {
        OpenLevel(Tiles, FlatLevel);
        TakeDifferentTiles(3);
        PlayFor(1);
        PressProp(Undo);
        PlayFor(1);
        // Checked before the shuffle as well, so that a failure at the end can only come from the
        // shuffle.
        AssertTilesAreInPlace();
        PressProp(Shuffle);
        PlayFor(2);
        AssertTilesAreInPlace();
    }

    [Fact]
    public void UndoCanSaveALevelWhileTheSeventhTileFlies()
    {
        OpenLevel(Tiles, FlatLevel);
        TakeDifferentTiles(TrayBoard.SlotCount);
        // No time passes between the last tap and this press, so the tray is full but the loss has
        // not been shown yet. The undo takes back three of the seven tiles, which leaves four.
        PressProp(Undo);
        PlayFor(3);
        Assert.Equal("UITileGameMain2", CurrentPage);
        Assert.Equal(4, Game.Tray.Count);
        Assert.Equal(2, CountProps(TileGamePropId.TILE_REVOCATION_ID));
        AssertTilesAreInPlace();
    }

    /// <summary>Its button shows a plus then, and opens the offer even if there is nothing to undo.</summary>
    [Fact]
    public void UsedUpPropIsOfferedAtAnyTime()
    {
        OpenLevel(Tiles, FlatLevel);
        // Uses up the three pieces from OpenLevel. No tile has been taken yet, so the tray is
        // empty.
        TilePropManager.Instance.UseProp(TileGamePropId.TILE_REVOCATION_ID, 3);
        PressProp(Undo);
        WaitForPages();
        Assert.Equal("UITilePropPack", CurrentPage);
    }

    /// <summary>The sound of the prop replaces that of the button. A prop that still needs a target plays only the button's sound.</summary>
    [Fact]
    public void PropsPlayTheirOwnSound()
    {
        OpenLevel(Tiles, FlatLevel);
        TakeDifferentTiles(1);
        PlayFor(1);
        var sounds = new List<string>();
        // Listens only after the first tile has landed, so that its own sounds don't get into the
        // list.
        Stage.Audio.Played += (path, _) => sounds.Add(Path.GetFileNameWithoutExtension(path));
        PressProp(Undo);
        PressProp(Magnet);
        Assert.Equal(["Tile_Prop_Backout", "Tile_Click"], sounds);
    }

    /// <summary>
    /// The magnet is pressed first and the loss follows while it waits for a target. With Tiles the
    /// full tray causes the loss, with Pairs a board on which no two faces are equal.
    /// </summary>
    [Theory]
    [InlineData(Tiles)]
    [InlineData(Pairs)]
    public void LosingEndsTheChoiceOfATargetForTheMagnet(int playMode)
    {
        OpenLevel(playMode, FlatLevel);
        if (playMode == Tiles) TakeDifferentTiles(TrayBoard.SlotCount);
        PressProp(Magnet);
        if (playMode == Pairs)
        {
            foreach (var (index, tile) in Page.Rule.Board.Tiles.Index()) tile.Face = index;
            Page.Rule.Init(isNewLevel: false);
        }
        PlayFor(3);
        Assert.Equal("UITileSlotFull", CurrentPage);

        TapButton("RightBtn");
        PlayFor(2);
        // Counted after continuing, because that can put tiles back on the board.
        var before = Page.Rule.Board.Tiles.Count;
        var id = Page.Rule.Props[Magnet].propIndex;
        Assert.False(Page.Rule.IsUsingProp);

        Tap(Page.Blocks[Page.Rule.Board.Tiles.First(Page.Rule.Board.IsOpen)]);
        PlayFor(1);
        // An ordinary tap moves one tile to the tray in Tiles, but only selects a tile in Pairs. A
        // magnet that was still waiting would take three tiles or a pair and use up one piece.
        Assert.Equal(playMode == Tiles ? before - 1 : before, Page.Rule.Board.Tiles.Count);
        Assert.Equal(3, CountProps(id));
    }

    [Fact]
    public void ShopCannotBeOpenedWhileTheMagnetNeedsATarget()
    {
        OpenLevel(Tiles, FlatLevel);
        var balance = Page.Node.FindDeep("RubyBalance")!;
        PressProp(Magnet);
        Tap(balance);
        WaitForPages();
        Assert.Null(CurrentDialog);
        // The second press ends the choice of a target, after which the same tap on the balance
        // opens the shop.
        PressProp(Magnet);
        Tap(balance);
        WaitForPages();
        Assert.Equal(DialogType.Shop, CurrentDialog?.dialogType);
        Assert.Equal(StoreDialog.OpenSource.TileGame, StoreDialog.Source);
    }

    [Fact]
    public void ColumnClosesItsGapAfterTheMagnet()
    {
        OpenLevel(Tiles, FlatLevel);
        for (var i = 0; i < 2; i++)
        {
            // Only tiles of the board are taken, so those of the first round stay in their
            // columns. After two undos the six tiles are spread as 2 1 1 1 1.
            foreach (var tile in Game.Tiles.Where(Game.IsOpen).DistinctBy(static tile => tile.Face).Take(3).ToArray()) Tap(Page.Blocks[tile]);
            PlayFor(1);
            PressProp(Undo);
            PlayFor(1);
        }
        // Sets up three tiles with the same face: the lower one of a column, the upper one of the next, and one on the board.
        var lowest = Game.RecallColumns[0][0];
        var sameFace = Game.Tiles.Concat(Game.RecallColumns.SelectMany(static column => column)).Where(tile => tile != lowest && tile.Face == lowest.Face);
        // The other tiles with this face get a different one, or the magnet could take them
        // instead of the two in the columns.
        foreach (var other in sameFace.ToArray()) other.Face = 39;
        var target = Game.Tiles.First(Game.IsOpen);
        target.Face = Game.RecallColumns[1][^1].Face = lowest.Face;
        PressProp(Magnet);
        Tap(Page.Blocks[target]);
        PlayFor(2);
        // The magnet takes one tile each from columns 0 and 1. The one left in column 0 was in row
        // 1 and has to sink to row 0, which the last check measures.
        Assert.Equal("1 0 1 1 1", string.Join(' ', Game.RecallColumns.Select(static column => column.Count)));
        AssertTilesAreInPlace();
    }

    /// <summary>Tapping other tiles doesn't remove the hint.</summary>
    [Fact]
    public void HintStaysUntilItsPairIsTaken()
    {
        // With Pairs the third prop is the hint, while the same position holds the shuffle with
        // Tiles.
        const int hint = 2;
        OpenLevel(Pairs, 12);
        var game = (PairsBoard)Page.Rule.Board;
        PressProp(hint);
        var hintedTiles = GetHintedTiles();
        Assert.True(hintedTiles.Length > 1);

        // A different face makes sure that these taps can't complete the hinted pair.
        var other = game.FreeTiles.First(tile => tile.Face != hintedTiles[0].Face);
        Tap(Page.Blocks[other]);
        Tap(Page.Blocks[other]);
        Tap(Page.Blocks[hintedTiles[0]]);
        Assert.Equal(hintedTiles, GetHintedTiles());
        Tap(Page.Blocks[hintedTiles[1]]);
        Assert.Empty(GetHintedTiles());

        Tile[] GetHintedTiles() => [.. game.Tiles.Where(static tile => Page.Blocks[tile].IsHinted)];
    }

    /// <summary>Tiles in the tray react only while the magnet needs a target.</summary>
    [Fact]
    public void OnlyTilesThatCanMoveReactToAPress()
    {
        OpenLevel(Tiles, FlatLevel);
        TakeDifferentTiles(1);
        PlayFor(1);
        var tileInTray = Game.Tray[0];
        var openTile = Game.Tiles.First(Game.IsOpen);
        Assert.False(GrowsWhenPressed(tileInTray));
        Assert.True(GrowsWhenPressed(openTile));
        PressProp(Magnet);
        Assert.True(GrowsWhenPressed(tileInTray));

        static bool GrowsWhenPressed(Tile tile)
        {
            var before = GetRect(tile).Width;
            Press(GetScreenPosition(Page.Blocks[tile]));
            PlayFor(0.2f);
            var hasGrown = GetRect(tile).Width > before + 1;
            // The pointer leaves the tile before the release, so that the press doesn't count as a
            // tap and take the tile.
            Move((5, 5));
            Release();
            PlayFor(0.2f);
            return hasGrown;
        }
    }

    /// <summary>In the game of pairs the magnet can take all tiles on which no other tile lies. All others are darkened.</summary>
    [Fact]
    public void TilesThatTheMagnetCanTakeAreHighlighted()
    {
        OpenLevel(Pairs, 12);
        PressProp(Magnet);
        PlayFor(1);
        // Fails both for an open tile that is darkened and for a covered one that is not.
        foreach (var (tile, block) in Page.Blocks) Assert.Equal(Page.Rule.Board.IsOpen(tile), block.Shade == 0);
    }
}
