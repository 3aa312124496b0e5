namespace Quillet.Game.Tiles;

/// <summary>Two equal tiles on which nothing lies are gone. It can't be lost, and no game of the week plays it yet.</summary>
public sealed class TileGameTwoCardRule(UITileGameMain2 page) : TileGameRuleBase(page)
{
    private const float ClearTime = 0.15f, Pause = 1;

    private TwoCardGame game = null!;
    private BaseBlock? selectedBlock;

    public override TileBoard Board => game;
    public override IReadOnlyList<TileGamePropItem> Props => [];

    public override void Deal(Heap heap, bool isNewLevel) => game = new(heap, (isNewLevel ? null : StoredPairs(heap)) ?? heap.Layout.Faces);

    public override bool Answers(Tile tile) => Run.IsPlaying && game.IsOpen(tile);

    public override void BlockTap(BaseBlock block)
    {
        if (!Answers(block.Tile)) return;
        var first = selectedBlock;
        first?.Highlighted = false;
        selectedBlock = first is null ? block : null;
        block.Highlighted = first is null;
        if (first is null || first == block || first.Tile.Card != block.Tile.Card) return;
        game.Pair(first.Tile, block.Tile);
        Page.After(ClearTime, () =>
        {
            Page.Clear(first);
            Page.Clear(block);
        });
        Page.SetBlockMask();
        Page.SaveArchive();
        if (game.IsWon) Run.Win(Celebrate());
    }

    private static IEnumerator<Wait> Celebrate()
    {
        yield return Wait.Seconds(Pause);
    }
}
