using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Desktop.Robots;

/// <summary>Base class of the robots that play with tiles on a board: the tiles, pairs and memory games.</summary>
internal abstract class BoardRobot(string game, int levelCount) : PuzzleRobot(game, levelCount)
{
    protected static UITileGameMain2 Page => (UITileGameMain2)Pages!.GetCurrentFullPage()!;

    /// <summary>Plays until the level is won or lost, or until a page or tutorial covers the board.</summary>
    protected abstract IEnumerator<Wait> PlayBoard(LevelRun run, TileBoard board);

    /// <summary>Takes screenshots of the page's animations. Called instead of playing if the robot is started with 0 levels.</summary>
    protected abstract IEnumerator<Wait> FilmPage();

    protected override IEnumerator<Wait> Play() => LevelCount == 0 ? FilmWithoutTutorials() : base.Play();

    /// <summary>Leaves the current level and opens another one. The caller must have switched off the tutorials before.</summary>
    protected IEnumerator<Wait> OpenLevelWithoutTutorials(int level)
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

    private IEnumerator<Wait> FilmWithoutTutorials()
    {
        yield return Wait.For(Expect("the title", static () => AppSDK.IsInitialized && StaticUI.Instance.InitFinished));
        PuzzleGames.CanGuideRules = PuzzleGames.CanGuideProps = PuzzleGames.CanGuideFlipRules = PuzzleGames.CanGuideFlipProps = false;
        PuzzleGames.CanGuideMajiangRules = PuzzleGames.CanGuideMajiangProps = PuzzleGames.CanGuideMajiangFlashlightProp = false;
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
        yield return Wait.For(Expect("a level that accepts taps", static () => ActiveRun is not null));
        yield return Wait.For(Tap(Page.Blocks[tile]));
    }
}
