namespace Quillet.Game.Blocks;

// The start of a level: the display of its target, and the tutorial in the first levels. "game" contains the rules and the state of the level;
// topRoot, chessboard, puzzlesRoot and props are the parts of the page from top to bottom.
public sealed partial class GamePage
{
    /// <summary>A position outside the board, for pieces that can't be placed during the tutorial.</summary>
    private static readonly (int X, int Y) OutsideBoard = (10, 10);

    /// <summary>The running tutorial.</summary>
    private BlockGameGuide? tutorial;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    private IEnumerator<Wait> ShowTargetAndTutorial()
    {
        using (Stage.Input.LockPointer("a level of the blocks shows its target"))
        {
            var sign = new UITaskSign(game.CurrentGameMode);
            effects.Add(new ScaledWidgets(sign));
            yield return Wait.For(sign.Play(targetPosition: (0, 480)));
        }
        topRoot.HighlightTarget();
        var slot = game.PuzzlesRootData.PuzzleItemsData[0];
        if (Hub.CanGuideBlockRulesAchieveScore && LevelRun is { Level: 1, IsReplay: false })
        {
            Hub.CanGuideBlockRulesAchieveScore = false;
            StartTutorial(slot, (2, 2), firstTextId: 95108, textY: -190);
        }
        else if (Hub.CanGuideBlockRulesGem && LevelRun is { Level: 2, IsReplay: false })
        {
            Hub.CanGuideBlockRulesGem = false;
            StartTutorial(slot, (0, 3), firstTextId: 95111, textY: 330);
        }
        // If the pieces are fixed, the prop that replaces them can't be used, so the props are explained in a later level.
        else if (Hub.CanGuideBlockProps && LevelRun.Level > 2 && !game.CurrentGameMode.HasFixedPieces)
        {
            Hub.CanGuideBlockProps = false;
            UITileGameGuide.GiveAndExplainProps(Node, [.. props.Children.Select(static container => container.FindDeep<TileGamePropItem>()!)]);
        }
    }

    /// <summary>Starts the tutorial, which explains the target, lets the player place a piece, and explains the result.</summary>
    /// <param name="position">The only position where the player can place the piece.</param>
    /// <param name="firstTextId">The id of the first of three texts.</param>
    /// <param name="textY">The height of the second text, which must hide neither that position nor the line that the piece completes.</param>
    private void StartTutorial(PuzzleItemData slot, (int X, int Y) position, int firstTextId, float textY)
    {
        // The piece may not fit if the service has changed the board or the shapes.
        if (game.ChessboardData.GetCanPlaceCells(position.X, position.Y, slot.PuzzleData!) is null) return;
        tutorial = Node.Add(new BlockGameGuide());
        tutorial.AddGuideTopStep(LanguageManager.Get(firstTextId), topRoot.Target, () => AskToPlacePiece(slot, position));
        tutorial.AddDragGuideStep(LanguageManager.Get(firstTextId + 1), yOffset: textY);
        tutorial.AddFullScreenGuideStep(LanguageManager.Get(firstTextId + 2));
        tutorial.StartGuide();
    }

    /// <summary>Allows only one piece at one position, and shows a hand that drags the piece there.</summary>
    private void AskToPlacePiece(PuzzleItemData slot, (int X, int Y) position)
    {
        foreach (var item in game.PuzzlesRootData.PuzzleItemsData) item.LimitPosition = item == slot ? position : OutsideBoard;
        game.ChessboardData.ShowTutorialPlace(slot, position);
        var handTarget = Chessboard.GetCellPosition(position.X + 1 + (position.Y + 1) * ChessboardData.CHESSBOARD_SIZE);
        tutorial!.ShowDraggingHand(puzzlesRoot.Items[0], chessboard, handTarget, () => puzzlesRoot.IsDragging);
    }

    /// <summary>Called when a piece was placed. Continues with the last text of the tutorial, and allows all positions again.</summary>
    private void EndTutorial()
    {
        if (tutorial is null) return;
        foreach (var item in game.PuzzlesRootData.PuzzleItemsData) item.LimitPosition = PuzzleItemData.UnlimitPosition;
        tutorial.OrNull()?.MoveToNext();
        tutorial = null;
    }
}
