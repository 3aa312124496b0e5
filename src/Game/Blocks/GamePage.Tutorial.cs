namespace Quillet.Game.Blocks;

// Shows the target at the start of a level, and the tutorial in the first levels.
public sealed partial class GamePage
{
    /// <summary>A position outside the board. The tutorial allows a piece only at this position if the player shouldn't place it yet.</summary>
    private static readonly (int X, int Y) OutsideBoard = (10, 10);

    /// <summary>The id of the first of three texts that explain a level with a score as the target, or with gems.</summary>
    private const int ScoreTextId = 95108, GemTextId = 95111;

    /// <summary>The tutorial that is being shown, or null.</summary>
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
        StartTutorialOfLevel();
    }

    /// <summary>Starts the tutorial for this level, if there is one that the player hasn't seen yet.</summary>
    private void StartTutorialOfLevel()
    {
        if (Hub.CanGuideBlockRulesAchieveScore && LevelRun is { Level: 1, IsReplay: false })
        {
            Hub.CanGuideBlockRulesAchieveScore = false;
            StartTutorial(position: (2, 2), ScoreTextId, textY: -190);
        }
        else if (Hub.CanGuideBlockRulesGem && LevelRun is { Level: 2, IsReplay: false })
        {
            Hub.CanGuideBlockRulesGem = false;
            StartTutorial(position: (0, 3), GemTextId, textY: 330);
        }
        else if (Hub.CanGuideBlockProps && LevelRun.Level > 2 && !game.CurrentGameMode.HasFixedPieces)
        {
            // Levels with fixed pieces are skipped, because one of the helpers replaces the pieces and can't be used there.
            Hub.CanGuideBlockProps = false;
            UITileGameGuide.GiveAndExplainProps(Node, props.Buttons);
        }
    }

    /// <summary>Starts the tutorial. It explains the target, lets the player place a piece, and explains the result.</summary>
    /// <param name="position">The only position where the player can place the first piece.</param>
    /// <param name="firstTextId">The id of the first of three texts.</param>
    /// <param name="textY">The height of the second text. The text must hide neither that position nor the line that the piece completes.</param>
    private void StartTutorial((int X, int Y) position, int firstTextId, float textY)
    {
        var slot = game.PuzzlesRootData.PuzzleItemsData[0];
        // If the service has changed the board or the shapes, the piece may not fit.
        var doesPieceFit = game.ChessboardData.GetCanPlaceCells(position.X, position.Y, slot.PuzzleData!) is not null;
        if (!doesPieceFit) return;
        tutorial = Node.Add(new BlockGameGuide());
        tutorial.AddGuideTopStep(LanguageManager.Get(firstTextId), topRoot.Target, () => AskToPlacePiece(slot, position));
        tutorial.AddDragGuideStep(LanguageManager.Get(firstTextId + 1), yOffset: textY);
        tutorial.AddFullScreenGuideStep(LanguageManager.Get(firstTextId + 2));
        tutorial.StartGuide();
    }

    /// <summary>Lets the player place only one piece at one position. An animated hand shows how to drag the piece there.</summary>
    private void AskToPlacePiece(PuzzleItemData slot, (int X, int Y) position)
    {
        foreach (var other in game.PuzzlesRootData.PuzzleItemsData) other.LimitPosition = other == slot ? position : OutsideBoard;
        game.ChessboardData.ShowTutorialPlace(slot, position);
        var handTarget = Chessboard.GetCellPosition(position.X + 1 + (position.Y + 1) * ChessboardData.CHESSBOARD_SIZE);
        tutorial!.ShowDraggingHand(PuzzlesRoot.Items[0], chessboard, handTarget, () => PuzzlesRoot.IsDragging);
    }

    /// <summary>Called when the player has placed the piece of the tutorial. Shows the last text, and allows all positions again.</summary>
    private void EndTutorial()
    {
        if (tutorial is null) return;
        foreach (var slot in game.PuzzlesRootData.PuzzleItemsData) slot.LimitPosition = PuzzleItemData.UnlimitPosition;
        tutorial.OrNull()?.MoveToNext();
        tutorial = null;
    }
}
