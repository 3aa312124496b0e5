/*
 * Each hit puts a temporary panel on the board, which waits for its turn, falls by three cells
 * while it turns and fades, and then destroys itself.
 */
namespace Quillet.Game.Blocks;

/// <summary>Animates the covers of cells that break and fall off the board.</summary>
internal sealed class BrokenCovers
{
    private const float FallDuration = 0.75f;

    private readonly Chessboard board;
    /// <summary>
    /// One emitter serves all covers and is moved before each burst. World space keeps splinters
    /// that are already flying from moving with it.
    /// </summary>
    private readonly Particles splinters = new("Splinters")
    {
        Size = (70, 30), Lifetime = (0.4f, 0.8f), Speed = (140, 520), Direction = (20, 160), Gravity = (0, -1500), StartRotation = (0, 180),
        Spin = (-500, 500), Tumble = (0.5f, 2), ParticleSize = (10, 22),
        Tints = ["#d9985a", "#c98245", "#8f5a30"], ColorsOverLifetime = [Color.White, Color.White, Color.Clear], UsesWorldSpace = true,
    };

    public BrokenCovers(Chessboard board)
    {
        this.board = board;
        board.Add(splinters);
    }

    public void Add(CellHit hit)
    {
        // Uses the delay of the disappearing cells, so covers break in step with their line:
        // column 5 of a row starts after 5 * 0.03 = 0.15 seconds.
        var delay = DisappearingCells.GetDelay(hit);
        var position = Chessboard.GetCellPosition(hit.CellIndex);
        var cover = board.Add(new Panel("Batten")
        {
            Picture = Cell.GetCoverSprite(hit.CoverHits), Size = (Chessboard.CellStep, Chessboard.CellStep), Position = position,
        });
        // The fade starts 0.45 seconds into the fall and lasts 0.3, so both end at 0.75, before
        // the panel is destroyed.
        new Sequence(cover)
            .Insert(delay, () => ShowSplinters(position))
            .Insert(delay, cover.MoveYTo(position.Y - 3 * Chessboard.CellStep, FallDuration).Ease(Ease.BackIn))
            .Insert(delay, cover.RotateTo(hit.CellIndex % 2 == 0 ? 100 : -100, FallDuration))
            .Insert(delay + FallDuration * 0.6f, cover.FadeTo(0, FallDuration * 0.4f))
            .Then(cover.Destroy);
    }

    private void ShowSplinters(Vec2 position)
    {
        splinters.Position = position;
        splinters.Burst(12);
    }
}
