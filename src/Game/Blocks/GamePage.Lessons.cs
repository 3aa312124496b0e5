namespace Quillet.Game.Blocks;

// What a level begins with: its target, and in the first ones a lesson.
public sealed partial class GamePage
{
    private static readonly (int X, int Y) nowhere = (10, 10);

    private BlockGameGuide? lesson;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    private IEnumerator<Wait> Greet()
    {
        using (Stage.Input.LockPointer("a level of the blocks says what it asks for"))
            yield return Wait.For(effects.Add(new ScaledWidgets(new UITaskSign(game.CurrentGameMode))).FindDeep<UITaskSign>()!.Play((0, 480)));
        topRoot.ShowTarget();
        var slot = game.PuzzlesRootData.PuzzleItemsData[0];
        if (Hub.CanGuideBlockRulesAchieveScore && LevelRun is { Level: 1, IsReplay: false })
        {
            Hub.CanGuideBlockRulesAchieveScore = false;
            Teach(slot, (2, 2), 95108, textAt: -190);
        }
        else if (Hub.CanGuideBlockRulesGem && LevelRun is { Level: 2, IsReplay: false })
        {
            Hub.CanGuideBlockRulesGem = false;
            Teach(slot, (0, 3), 95111, textAt: 330);
        }
        // Where pieces are fixed, one of them can't be used.
        else if (Hub.CanGuideBlockProps && LevelRun.Level > 2 && !game.CurrentGameMode.HasFixedPieces)
        {
            Hub.CanGuideBlockProps = false;
            UITileGameGuide.GiveAndExplainProps(Node, [.. props.Children.Select(static house => house.FindDeep<TileGamePropItem>()!)]);
        }
    }

    /// <summary>What is to be reached, a piece that fits in one place, and what comes of it.</summary>
    /// <param name="textAt">Where it hides neither the piece's place nor its line.</param>
    private void Teach(PuzzleItemData slot, (int X, int Y) place, int firstText, float textAt)
    {
        // The service may have another board, or other shapes.
        if (game.ChessboardData.GetCanPlaceCells(place.X, place.Y, slot.PuzzleData!) is null) return;
        lesson = Node.Add(new BlockGameGuide());
        lesson.AddGuideTopStep(LanguageManager.Get(firstText), topRoot.Target, () =>
        {
            foreach (var item in game.PuzzlesRootData.PuzzleItemsData) item.LimitPosition = item == slot ? place : nowhere;
            game.ChessboardData.ShowLesson(slot, place);
            lesson!.ShowHand(puzzlesRoot.Items[0], chessboard,
                Chessboard.GetCellPosition(place.X + 1 + (place.Y + 1) * ChessboardData.CHESSBOARD_SIZE), () => puzzlesRoot.IsHeld);
        });
        lesson.AddDragGuideStep(LanguageManager.Get(firstText + 1), yOffset: textAt);
        lesson.AddFullScreenGuideStep(LanguageManager.Get(firstText + 2));
        lesson.StartGuide();
    }

    private void EndLesson()
    {
        if (lesson is null) return;
        foreach (var item in game.PuzzlesRootData.PuzzleItemsData) item.LimitPosition = PuzzleItemData.UnlimitPosition;
        lesson.OrNull()?.MoveToNext();
        lesson = null;
    }
}
