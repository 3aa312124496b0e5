namespace Quillet.Game.Tiles;

/// <summary>
/// The base class of the controllers of all games with tiles. A controller handles taps on tiles and buttons, and animates the results. It also says how
/// the page looks.
/// </summary>
public abstract class TileGameRuleBase(UITileGameMain2 page)
{
    protected UITileGameMain2 Page => page;
    protected LevelRun LevelRun => page.LevelRun;
    protected static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    // ---- the board ----

    public abstract TileBoard Board { get; }

    /// <summary>Creates a new board, or restores the saved one.</summary>
    /// <param name="isNewLevel">False to restore the saved board, because the player returns to an unfinished level.</param>
    public abstract void CreateBoard(BoardLayout layout, bool isNewLevel);

    /// <summary>Called when the tiles have been added to the page.</summary>
    /// <param name="isNewLevel">False if the player returns to an unfinished level.</param>
    public virtual void Init(bool isNewLevel) { }

    /// <summary>Called every frame.</summary>
    public virtual void Update() { }

    public virtual void SaveArchive() =>
        TileGameArchive.SetCreateBlockData(Board.Tiles.Select(static tile => CacheBlockData.From(tile)));

    /// <summary>Starts the tutorial of this level, if it has one.</summary>
    protected virtual void TryShowGuide() { }

    // ---- tiles ----

    /// <summary>Returns how dark a tile is, from 0 to 1. Tiles that the player can't take are darker.</summary>
    public virtual float GetShade(Tile tile) => Board.IsOpen(tile) ? 0 : BaseBlock.MASK_A;

    /// <summary>Returns whether the player can tap this tile now.</summary>
    public abstract bool CanTap(Tile tile);

    /// <summary>Called when the player taps a tile.</summary>
    public abstract void BlockTap(BaseBlock block);

    // ---- helpers such as undo ----

    /// <summary>The buttons for helpers such as undo or shuffle. They are below the board.</summary>
    public abstract IReadOnlyList<TileGamePropItem> Props { get; }

    /// <summary>Whether a helper such as the magnet is in use. The player can't leave the level or open the shop until it has ended.</summary>
    public virtual bool IsUsingProp => false;

    /// <summary>Whether the player has used a flashlight in this level. It works until the end of the level.</summary>
    protected static bool IsFlashlightInUse
    {
        get => UPlayerPrefs.GetBool(PrefKeys.TileGameFlashlightInUse, false);
        set => UPlayerPrefs.SetBool(PrefKeys.TileGameFlashlightInUse, value);
    }

    // ---- the look of the page ----

    /// <summary>The distance between neighbouring tiles.</summary>
    public virtual Vec2 BlockSize => (140, 148);

    /// <summary>How far each layer of tiles is shifted to the upper left, compared with the layer below.</summary>
    public virtual float FloorOffset => 0;

    /// <summary>The maximum scale of the tiles. It limits their size on small boards.</summary>
    public virtual float MaxScale => 1.5f;

    public virtual bool HasTray => false;

    /// <summary>Whether the background of the board is a quilt.</summary>
    public virtual bool HasQuilt => false;

    /// <summary>An additional display above the board, such as a clock.</summary>
    public virtual Node? TopBar => null;

    public virtual float TopBarHeight => 0;

    // ---- shared by several games ----

    /// <summary>Returns whether the tiles of a level get random pictures, instead of those in the board's file.</summary>
    protected bool HasRandomFaces(TileLevelConfig_Data row) => ((TileSideGame)LevelRun.Game!).HasRandomFaces(row);

    protected static int GetRandomIndex(int limit) => UITileGameMain2.GetRandomIndex(limit);

    protected static IDisposable LockPointer() => UITileGameMain2.LockPointer();

    /// <summary>Lists the tiles that were left when the player lost the level.</summary>
    protected static LossSummary CreateLossSummary(IEnumerable<Tile> tiles) =>
        new([.. tiles.Select(static tile => BaseBlock.GetFacePicture(tile.Face))], "tile left", "tiles left");
}
