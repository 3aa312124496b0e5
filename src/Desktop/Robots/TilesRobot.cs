using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Desktop.Robots;

/// <summary>Plays levels of the tiles game by the solver's solution, without props.</summary>
internal sealed class TilesRobot(string levels) : BoardRobot("tiles", levels)
{
    protected override IEnumerator<Wait> PlayBoard(LevelRun run, TileBoard board)
    {
        // A guide may have removed the first tiles.
        var cards = board.Layout.Places.Select(place => board.FindTile(place)?.Face ?? -1).ToArray();
        foreach (var place in TileSolver.Solve(board.Layout, cards)!)
        {
            var tile = board.FindTile(board.Layout.Places[place])!;
            yield return Wait.For(TapTile(tile));
            if (tile.Place is not null)
            {
                // The main robot calls this method again.
                if (IsHelper) yield break;
                Fail($"tile {place} of level {run.Level} doesn't move");
            }
            if (board.Tiles.Count == board.Layout.Places.Count / 2) yield return Wait.For(TakeScreenshot("middle"));
        }
    }

    /// <summary>Films two layouts, ten taps, the props, and the full tray with the offer to continue.</summary>
    protected override IEnumerator<Wait> FilmPage()
    {
        yield return Wait.For(OpenLevelWithoutGuide(43));
        yield return Wait.For(TakeScreenshot("piles"));
        yield return Wait.For(OpenLevelWithoutGuide(60));
        var game = (NormalGame)Page.Rule.Board;
        foreach (var place in TileSolver.Solve(game.Layout, game.Layout.Asset.Faces)!.Take(10))
        {
            yield return Wait.For(TapTile(game.FindTile(game.Layout.Places[place])!));
            yield return Wait.For(Film("tap", 2));
        }
        yield return Wait.For(Film("landed", 8));
        yield return Wait.For(FillTray(game, NormalGame.SlotCount - 2));
        yield return Wait.For(Tap(Page.Rule.Props[0]));
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeScreenshot("recall"));
        yield return Wait.For(Tap(Page.Rule.Props[1]));
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(TakeScreenshot("magnet-mode"));
        yield return Wait.For(TapTile(game.FreeTiles.First()));
        yield return Wait.For(Film("magnet", 6));
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(Tap(Page.Rule.Props[2]));
        yield return Wait.For(Film("shuffle", 8));
        yield return Wait.Seconds(1);
        yield return Wait.For(FillTray(game, NormalGame.SlotCount));
        yield return Wait.Seconds(0.7f);
        yield return Wait.For(TakeScreenshot("full"));
        yield return Wait.Seconds(2);
        yield return Wait.For(TakeScreenshot("question"));
        Hub.CurrentRun!.TryPlayOn(TileGamePropId.Quillet_Coin, 100);
        yield return Wait.Seconds(1.5f);
        yield return Wait.For(TakeScreenshot("gone-on"));
    }

    /// <summary>Puts different tiles into the tray, so that none of them match.</summary>
    private IEnumerator<Wait> FillTray(NormalGame game, int count)
    {
        while (game.Tray.Count < count) yield return Wait.For(TapTile(game.FreeTiles.First(tile => game.CountInTray(tile.Face) == 0)));
    }
}

/// <summary>A robot for the games that share the page with tiles: tiles, pairs and memory.</summary>
internal abstract class BoardRobot(string game, string levels) : PuzzleRobot(game, levels)
{
    protected static UITileGameMain2 Page => (UITileGameMain2)Pages!.GetCurrentFullPage()!;

    /// <summary>Plays until the level is won or lost, or until something covers it.</summary>
    protected abstract IEnumerator<Wait> PlayBoard(LevelRun run, TileBoard board);

    /// <summary>Films the page's animations. Called instead of playing if the number of levels is 0.</summary>
    protected abstract IEnumerator<Wait> FilmPage();

    protected override IEnumerator<Wait> Play() => LevelCount == 0 ? FilmWithoutGuides() : base.Play();

    /// <summary>Leaves the current level, and opens another one. The guides have to be switched off before.</summary>
    protected IEnumerator<Wait> OpenLevelWithoutGuide(int level)
    {
        if (ActiveRun is { } run)
        {
            run.Leave();
            yield return Wait.Seconds(1);
        }
        TestLevel.Open($"{GameName}-{level}");
        yield return Wait.For(Expect("the level", () => ActiveRun?.Level == level));
        yield return Wait.Seconds(0.3f);
    }

    private IEnumerator<Wait> FilmWithoutGuides()
    {
        yield return Wait.For(Expect("the title", static () => AppSDK.IsInitialized && StaticUI.Instance.InitFinished));
        Hub.CanGuideRules = Hub.CanGuideProps = Hub.CanGuideFlipRules = Hub.CanGuideFlipProps = false;
        Hub.CanGuideMajiangRules = Hub.CanGuideMajiangProps = Hub.CanGuideMajiangFlashlightProp = false;
        foreach (var prop in TileProp.All) prop.Count = 2;
        yield return Wait.For(FilmPage());
    }

    internal override IEnumerator<Wait> PlayLevel(LevelRun run)
    {
        yield return Wait.For(TakeScreenshot($"level-{run.Level}"));
        yield return Wait.For(PlayBoard(run, Page.Rule.Board));
        if (!IsHelper) yield return Wait.For(Expect("the win", () => !run.IsPlaying));
    }

    protected IEnumerator<Wait> TapTile(Tile tile)
    {
        yield return Wait.For(Expect("a free hand", static () => ActiveRun is not null));
        yield return Wait.For(Tap(Page.Blocks[tile]));
    }
}
