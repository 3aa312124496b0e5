namespace Quillet.Game.Tiles;

/// <summary>
/// Connects the page <see cref="UITileGameMain2"/> with the rules of one of its games. It handles taps on tiles and buttons, applies them to the
/// <see cref="TileBoard"/>, and animates the result.
/// </summary>
public abstract class TileGameRuleBase(UITileGameMain2 page)
{
    protected UITileGameMain2 Page => page;
    protected LevelRun LevelRun => page.LevelRun;
    protected static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    public abstract TileBoard Board { get; }

    /// <summary>The distance between neighbouring tiles.</summary>
    public virtual Vec2 BlockSize => (140, 148);

    /// <summary>How far each floor is shifted to the upper left, compared with the floor below.</summary>
    public virtual float FloorOffset => 0;

    public virtual bool HasTray => false;

    /// <summary>The largest scale of the tiles, for boards with few of them.</summary>
    public virtual float MaxScale => 1.5f;

    /// <summary>Whether the board has a <see cref="Quilt"/> as its background.</summary>
    public virtual bool HasQuilt => false;

    public virtual float TopBarHeight => 0;

    /// <summary>An additional display between the page's header and the board.</summary>
    public virtual Node? TopBar => null;

    /// <summary>The buttons below the board, with which the player uses helpers (props) such as undo or shuffle.</summary>
    public abstract IReadOnlyList<TileGamePropItem> Props { get; }

    /// <summary>Whether a helper such as the magnet is taking effect. Until it has ended, the player can't leave the level or open the shop.</summary>
    public virtual bool IsUsingProp => false;

    /// <summary>Whether the player has used the flashlight in this level. Its effect lasts until the end of the level.</summary>
    protected static bool IsFlashlightInUse
    {
        get => UPlayerPrefs.GetBool(PrefKeys.TileGameFlashlightInUse, false);
        set => UPlayerPrefs.SetBool(PrefKeys.TileGameFlashlightInUse, value);
    }

    protected static int GetRandomIndex(int limit) => UITileGameMain2.GetRandomIndex(limit);
    protected static IDisposable LockPointer() => UITileGameMain2.LockPointer();

    /// <summary>Lists the remaining tiles for the page after a lost level.</summary>
    protected static LossSummary CreateLossSummary(IEnumerable<Tile> tiles) =>
        new([.. tiles.Select(static tile => BaseBlock.GetFacePicture(tile.Face))], "tile left", "tiles left");

    /// <summary>Creates a new board, or restores the stored one.</summary>
    /// <param name="isNewLevel">False if the player returns to the level from another page, so that the stored board has to be restored.</param>
    public abstract void CreateBoard(BoardLayout layout, bool isNewLevel);

    /// <summary>Called when the tiles of the board have been added to the page.</summary>
    /// <param name="isNewLevel">See <see cref="CreateBoard"/>.</param>
    public virtual void Init(bool isNewLevel) { }

    public virtual void Update() { }

    /// <summary>Starts a tutorial if the player should see one in this level.</summary>
    protected virtual void TryShowGuide() { }

    /// <summary>Returns the opacity of the shade over a tile.</summary>
    public virtual float GetShade(Tile tile) => Board.IsOpen(tile) ? 0 : BaseBlock.MASK_A;

    /// <summary>Returns whether a tap on the tile does anything now.</summary>
    public abstract bool CanTap(Tile tile);

    /// <summary>Handles a tap on a tile.</summary>
    public abstract void BlockTap(BaseBlock block);

    public virtual void SaveArchive() => TileGameArchive.SetCreateBlockData(Board.Tiles.Select(static tile => CacheBlockData.From(tile)));

    /// <summary>
    /// Returns the stored face for each place, or <see cref="TileBoard.NoTile"/>. Returns null if nothing is stored, or if it doesn't match the board.
    /// </summary>
    protected static int[]? ReadStoredFaces(BoardLayout layout)
    {
        if (TileGameArchive.GetCreateBlockData() is not { } storedTiles) return null;
        var faces = new int[layout.Places.Count];
        Array.Fill(faces, TileBoard.NoTile);
        foreach (var tile in storedTiles)
        {
            if (tile is null || tile.card < 0) return null;
            var place = layout.Places.ElementAtOrDefault(tile.index);
            if (place is null || place.PositionId != tile.posId || place.Floor != tile.floor) return null;
            var isTaken = faces[place.Index] != TileBoard.NoTile;
            if (isTaken) return null;
            faces[place.Index] = tile.card;
        }
        return faces;
    }

    /// <summary>Like <see cref="ReadStoredFaces"/>, but also returns null if a tile has no partner with the same face.</summary>
    protected static int[]? ReadStoredPairs(BoardLayout layout)
    {
        if (ReadStoredFaces(layout) is not { } faces) return null;
        var faceCounts = faces.Where(static face => face != TileBoard.NoTile).CountBy(static face => face);
        return faceCounts.All(static face => face.Value % 2 == 0) ? faces : null;
    }
}
