using Quillet.Game.Bowl;

namespace Quillet.Tools.Puzzles.Bowl;

/// <summary>
/// Plays a heap as a careful person would: sees only what lies open, overlooks some of it at each look, needs a moment for
/// each thing, and finishes a three where that can be done.
/// </summary>
internal sealed class CarefulPlayer(Random chance, double overlooks = 0.3)
{
    private const float OpenShare = 0.35f;

    private readonly Sight sight = new();

    /// <summary>Plays until the level is won or lost. With more time than anybody needs, the time used is what the level takes.</summary>
    public (bool Won, float Seconds) Play(Tile3dController game, Tile3dLevelData map, int level, float seconds)
    {
        game.Init(level, map, seconds);
        Wait(game, 2);
        for (var looks = 0; game.gameState == GameState.Ongoing; looks++)
        {
            Wait(game, 1 + chance.NextSingle());
            if (game.gameState == GameState.Ongoing && Choose(game, looks) is { } tile && game.Take(tile)) looks = 0;
            if (looks > 300) break;
        }
        return (game.gameState == GameState.Success, seconds - game.RemainTime);
    }

    private static void Wait(Tile3dController game, float seconds)
    {
        for (var left = seconds; left > 0; left -= 1 / 60f) game.Step(1 / 60f);
    }

    private TileEntity? Choose(Tile3dController game, int looks)
    {
        var open = sight.Look(game.ChessboradItems).Where(seen => seen.Share > OpenShare && chance.NextDouble() >= overlooks).ToLookup(static seen => seen.Tile.Id, static seen => seen.Tile);
        var tray = game.eliminateAreaItems.CountBy(static tile => tile.Id).ToDictionary();
        var best = default(IGrouping<string, TileEntity>);
        var most = double.MinValue;
        foreach (var kind in open)
        {
            var has = tray.GetValueOrDefault(kind.Key);
            var lacks = 3 - has;
            if (lacks > game.RemainSpace) continue;
            // A three that can be finished now comes first, then what is asked for, then what has begun.
            var worth = (kind.Count() >= lacks ? 10 : 0) + (game.GoalCards.GetValueOrDefault(kind.Key) > 0 ? 4 : 0) + has * 3 + chance.NextDouble();
            // Nothing new is begun without seeing its end, unless nothing else turned up for a while.
            if (kind.Count() < lacks && has == 0 && looks < 4) continue;
            if (kind.Count() < lacks && game.RemainSpace - 1 < lacks - 1 + (has == 0 ? 2 : 0) && looks < 12) continue;
            if (worth > most) (best, most) = (kind, worth);
        }
        return best?.First();
    }
}
