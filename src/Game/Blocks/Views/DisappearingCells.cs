namespace Quillet.Game.Blocks;

/// <summary>Draws the cells that a piece or a bomb has cleared. They grow and fade out, one after the other along their line.</summary>
public sealed class DisappearingCells
{
    private const int BoardSize = ChessboardData.CHESSBOARD_SIZE;

    /// <summary>The seconds between the starts of two neighbouring cells.</summary>
    private const float Interval = 0.03f;

    /// <summary>How long each cell takes to disappear, in seconds.</summary>
    private const float Duration = 0.26f;

    /// <summary>How much a cell grows while it disappears: 0.25 means by a quarter.</summary>
    private const float Growth = 0.25f, StrongGrowth = 0.9f;

    /// <summary>The opacity of the glow around a cell at the start of the animation.</summary>
    private const float Glow = 0.5f, StrongGlow = 0.9f;

    /// <summary>The cells that are still visible. Each begins to disappear at its start time.</summary>
    private readonly List<(CellHit Hit, double StartTime, bool IsStrong)> cells = [];

    /// <summary>Returns the seconds after which the animation of a cell begins.</summary>
    public static float GetDelay(CellHit hit) => Interval * (hit.IsHorizontal ? hit.CellIndex % BoardSize : hit.CellIndex / BoardSize);

    public void Add(EraseInfo erased)
    {
        var isStrong = erased.HasStrongEffects || erased.eraseAllCount > 0;
        foreach (var hit in erased.Hits)
            if (!hit.IsCoverOnly) cells.Add((hit, Stage.Clock.Time + GetDelay(hit), isStrong));
    }

    public void Clear() => cells.Clear();

    /// <summary>Draws the cells, and removes those that have disappeared.</summary>
    public void Draw(Painter painter)
    {
        var now = Stage.Clock.Time;
        for (var i = cells.Count - 1; i >= 0; i--)
        {
            var (hit, startTime, isStrong) = cells[i];
            var progress = (float)((now - startTime) / Duration);
            if (progress < 1) Draw(painter, hit, progress, isStrong);
            else cells.RemoveAt(i);
        }
    }

    /// <param name="progress">How much of the animation is over, from 0 to 1. Negative before it begins.</param>
    private static void Draw(Painter painter, CellHit hit, float progress, bool isStrong)
    {
        var center = Chessboard.GetCellPosition(hit.CellIndex);
        var picture = hit.Gem == CellAnnexe.Empty ? Cell.GetCellSprite(hit.ColorId) : Cell.GetGemSprite(hit.Gem);
        var growth = Math.Max(progress, 0) * (isStrong ? StrongGrowth : Growth);
        Cell.Put(painter, picture, center, Chessboard.CellStep * (1 + growth), Math.Min(1, 1 - progress));
        if (progress <= 0) return;
        var glow = (1 - progress) * (isStrong ? StrongGlow : Glow);
        Chessboard.DrawGlow(painter, center, CellData.GetCellColor(hit.ColorId).Fade(glow));
    }
}
