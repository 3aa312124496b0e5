using Quillet.Game.Blocks;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>Plays blocks by real drags: levels of the journey, or rounds of the endless game.</summary>
internal class BlocksRobot(string levels) : PuzzleRobot("blocks", levels)
{
    /// <summary>It lays pieces where they complete lines, or else lie snugly.</summary>
    private static readonly WeightParam snug = new(-3, -4, -2, -2, 40);

    protected static GamePage Page => (GamePage)Pages!.GetCurrentFullPage()!;

    internal override IEnumerator<Wait> PlayLevel(LevelRun run)
    {
        // A lost level goes on with one.
        if (!Helps && TilePropManager.Instance.GetPropCount(TileGamePropId.BLOCK_BOMB) == 0) TilePropManager.Instance.AddProp(TileGamePropId.BLOCK_BOMB, 1);
        yield return Wait.For(Shoot($"blocks-{run.Level}"));
        for (var moves = 0; run.IsPlaying && Playing == run && Page.Rules.GameStart; moves++)
        {
            if (moves == 4) yield return Wait.For(Shoot("moves"));
            yield return Wait.For(Move());
        }
        yield return Wait.Seconds(0.3f);
    }

    /// <summary>Drags the best piece to its place, and checks that it lies where its ghost lay.</summary>
    protected IEnumerator<Wait> Move()
    {
        if (Best(Page.Rules) is not { } best)
        {
            yield return Wait.Seconds(0.1f);
            yield break;
        }
        var (item, place) = best;
        var (page, cells) = (Page, Page.Rules.ChessboardData.Cells);
        yield return Wait.For(Swipe([Place(page.Row.Items[item.PuzzleItemNumber]), page.PointerFor(place)], framesBetween: 5));
        if (item.PuzzleData == place.Puzzle && cells == page.Rules.ChessboardData.Cells && page.Rules.GameStart) Fail($"shape {place.Puzzle.ID} didn't fall at {place.PosX}, {place.PosY}");
        yield return Wait.Seconds(0.25f);
    }

    private static (PuzzleItemData Item, PosBlock Place)? Best(GameManager game)
    {
        (PuzzleItemData, PosBlock)? best = null;
        var most = int.MinValue;
        foreach (var item in game.GetCurrentPuzzles())
            foreach (var place in item.PuzzleData!.Places)
            {
                if ((place.Cells & game.ChessboardData.Cells) != 0 || !item.MayLieAt(place.PosX, place.PosY)) continue;
                var worth = snug.Of(game.ChessboardData.Cells | place.Cells);
                if (worth > most) (best, most) = ((item, place), worth);
            }
        return best;
    }
}

/// <summary>Plays so many rounds of the endless game, from a new one on where it is lost.</summary>
internal sealed class EndlessRobot(string rounds) : BlocksRobot("0")
{
    protected override bool Hurries => true;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(base.Play());
        yield return Wait.For(Expect("a page", static () => Pages?.Current is { isOpened: true }));
        Hub.Playing?.Leave();
        var (left, games) = (int.TryParse(rounds, out var number) ? number : 20, 0);
        while (left > 0)
        {
            yield return Wait.For(Expect("the start page", static () => Pages?.Current is UITileGameStart { isOpened: true }));
            Hub.Play(SideGame.Current!, new LevelRun(null));
            yield return Wait.For(Expect("the endless game", static () => Playing is { Row: null }));
            var game = Page.Rules;
            for (var round = game.BaseData.Round; left > 0 && game.GameStart;)
            {
                yield return Wait.For(Move());
                if (game.BaseData.Round == round) continue;
                round = game.BaseData.Round;
                if (left-- % 20 == 1) yield return Wait.For(Shoot($"round-{round}"));
            }
            Say($"game {++games}: round {game.BaseData.Round}, score {game.CurrentScore}, longest streak {game.BaseData.StreakMaxTimes}");
            if (game.GameStart) continue;
            yield return Wait.For(Expect("the question", static () => Pages?.GetCurrentUIName() == "UITileSlotFull"));
            yield return Wait.For(Shoot("lost"));
            Hub.Playing!.Leave();
            yield return Wait.For(Expect("the page of the loss", static () => Pages?.Current is UITileGameFail { isOpened: true }));
            Pages!.Current!.CloseButton();
        }
    }
}
