/*
 * Starts a blocks game from the game's own tables, puts its first piece into the holder and shows
 * the board with the pieces below.
 */
using Newtonsoft.Json.Linq;
using Quillet.Game.Blocks;

namespace Quillet.Desktop;

/// <summary>Shows the blocks game with an unlocked holder, where the player can put a piece aside for later.</summary>
internal static class HolderExample
{
    public static Node Create()
    {
        var pool = LoadRows<BlockPool_Data>("BlockPool_Sheet1");
        var logic = LoadRows<BlockGenerateLogic_Data>("BlockGenerateLogic_Sheet1");
        // The fixed seed makes the random draws repeat from run to run.
        var game = new GameManager(new(pool, logic, [], static _ => ""), new Random(3)) { PuzzleHolderData = { Locked = false } };
        game.StartNewGame();
        // Needs StartNewGame first, which provides the pieces.
        game.TryHold(game.PuzzlesRootData.PuzzleItemsData[0]);
        var board = new Chessboard { Data = game.ChessboardData, Y = 250 };
        return new Node { Scale = (0.62f, 0.62f), Children = [board, new PuzzlesRoot(game, board) { Y = -440 }] };
    }

    /// <summary>
    /// The sheet's name serves both as the end of the bundle's path and as the name of the text
    /// inside. A missing sheet or "dataList" ends in an exception.
    /// </summary>
    private static List<T> LoadRows<T>(string sheet) =>
        JObject.Parse(Stage.Bundles.Load($"config/tile/{sheet}")!.ReadText(sheet)!)["dataList"]!.ToObject<List<T>>()!;
}
