namespace Quillet.Game.Tiles;

/// <summary>
/// Plays one of the games with such tiles on their page: it asks the rules what a tap does, and lets the tiles show it.
/// </summary>
public abstract class TileGameRuleBase(UITileGameMain2 page)
{
    protected UITileGameMain2 Page => page;
    protected LevelRun Run => page.LevelRun;
    protected static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    public abstract TileBoard Board { get; }

    /// <summary>How far neighbours lie apart, and how far each floor stands up and aside.</summary>
    public virtual Vec2 BlockSize => (140, 148);
    public virtual float FloorOffset => 0;
    public virtual bool HasTray => false;
    /// <summary>How large tiles become where there are few.</summary>
    public virtual float MaxScale => 1.5f;
    /// <summary>Whether they lie on a <see cref="Quilt"/>.</summary>
    public virtual bool HasQuilt => false;
    /// <summary>What it shows between header and board.</summary>
    public virtual float TopBarHeight => 0;
    public virtual Node? TopBar => null;

    /// <summary>The buttons below the board.</summary>
    public abstract IReadOnlyList<TileGamePropItem> Props { get; }

    /// <summary>Whether a prop is at work that nothing may disturb.</summary>
    public virtual bool IsUsingProp => false;

    /// <summary>Whether the player has lit this level, which lasts until its end.</summary>
    protected static bool IsFlashlightInUse
    {
        get => UPlayerPrefs.GetBool(PrefKeys.TileGameFlashlightInUse, false);
        set => UPlayerPrefs.SetBool(PrefKeys.TileGameFlashlightInUse, value);
    }

    /// <summary>What is left on a lost board.</summary>
    protected static LossSummary CreateLossSummary(IEnumerable<Tile> tiles) =>
        new([.. tiles.Select(static tile => BaseBlock.GetFacePicture(tile.Card))], "tile left", "tiles left");

    /// <summary>Makes the board: a new one, or the stored one of a page that comes back.</summary>
    public abstract void CreateBoard(BoardLayout heap, bool isNewLevel);

    /// <summary>All tiles lie on the page.</summary>
    /// <param name="isNewLevel">False when the page comes back.</param>
    public virtual void Init(bool isNewLevel) { }

    public virtual void Update() { }

    /// <summary>Explains the first levels.</summary>
    protected virtual void TryShowGuide() { }

    /// <summary>How dark a tile lies.</summary>
    public virtual float GetShade(Tile tile) => Board.IsOpen(tile) ? 0 : BaseBlock.MASK_A;

    /// <summary>Whether a tap on it does anything now.</summary>
    public abstract bool CanTap(Tile tile);

    /// <summary>Whatever can be tapped asks here.</summary>
    public abstract void BlockTap(BaseBlock block);

    public virtual void SaveArchive() => TileGameArchive.SetCreateBlockData(Board.Tiles.Select(static tile => CacheBlockData.From(tile)));

    /// <summary>The stored faces, place by place; none when there are none or they don't fit the board.</summary>
    protected static int[]? ReadStoredCards(BoardLayout heap)
    {
        if (TileGameArchive.GetCreateBlockData() is not { } stored) return null;
        var cards = new int[heap.Places.Count];
        Array.Fill(cards, -1);
        foreach (var tile in stored)
        {
            if (tile is null || heap.Places.ElementAtOrDefault(tile.index) is not { } place || place.PosId != tile.posId
                || place.Floor != tile.floor || cards[place.Index] >= 0 || tile.card < 0) return null;
            cards[place.Index] = tile.card;
        }
        return cards;
    }

    /// <summary>The same where each tile needs a partner.</summary>
    protected static int[]? ReadStoredPairs(BoardLayout heap) =>
        ReadStoredCards(heap) is { } cards
            && cards.Where(static card => card >= 0).CountBy(static card => card).All(static face => face.Value % 2 == 0)
                ? cards
                : null;
}
