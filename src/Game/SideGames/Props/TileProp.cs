namespace Quillet.Game.SideGames;

/// <summary>
/// A helper in a puzzle game, such as undo or shuffle. The player can own several of each. Helpers can also be prizes:
/// <c>Prize.Give(location, new Prize(TileProp.Find(19002)!.Kind, 3))</c>.
/// </summary>
public sealed class TileProp
{
    private readonly string countKey, descriptionTextId;

    /// <param name="tone">The colour of the helper when it is shown as a prize.</param>
    /// <param name="countKey">The key under which the player's number of these helpers is saved.</param>
    private TileProp(int id, int coinValue, string videoReportName, Tone tone, string countKey, string descriptionTextId = "")
    {
        Id = id;
        CoinValue = coinValue;
        VideoReportName = videoReportName;
        this.countKey = countKey;
        this.descriptionTextId = descriptionTextId;
        Kind = new($"props/{id}", tone, count => Count += count);
    }

    /// <summary>
    /// All helpers. Each row contains the id, the value in coins, the name for reports, the colour, the key of the saved number, and the id of the text that
    /// explains the helper.
    /// </summary>
    public static IReadOnlyList<TileProp> All { get; } =
    [
        new(TileGamePropId.TILE_REVOCATION_ID, 40, "Revocation", Theme.Blue, "tilerevocationpropcount", "95037"),
        new(TileGamePropId.TILE_MAGNETITE_ID, 100, "Magnetite", Theme.Coral, "tilemagnetitepropcount", "95040"),
        new(TileGamePropId.TILE_SHUFFLE_ID, 60, "Shuffle", Theme.Purple, "tileshufflepropcount", "95035"),
        new(TileGamePropId.TILE_FLIPHINT_ID, 50, "FlipHint", Theme.Gold, "tilefliphintpropcount", "95057"),
        new(TileGamePropId.TILE_TIMEFREEZE_ID, 70, "TimeFreeze", Theme.Blue, "tiletimefreezepropcount", "95058"),
        new(TileGamePropId.TILE_FLIPSHOWBLOCK_ID, 100, "FlipShowBlock", Theme.Purple, "tileflipshowblockpropcount", "95059"),
        new(TileGamePropId.TILE_RESTORE_ID, 60, "Restore", Theme.Gold, "tilerestorepropcount", "95073"),
        new(TileGamePropId.TILE_MAGNETNEW_ID, 100, "MagnetNew", Theme.Coral, "tilemagnetnewpropcount", "95074"),
        new(TileGamePropId.TILE_HINTNEW_ID, 40, "HintNew", Theme.Green, "tilehintnewpropcount", "95075"),
        new(TileGamePropId.TILE3D_MAGNET, 100, "Magnet3D", Theme.Coral, "tile3dmagnetpropcount", "95034"),
        new(TileGamePropId.TILE3D_REVERT, 40, "Revert3D", Theme.Blue, "tile3drevertpropcount", "95033"),
        new(TileGamePropId.TILE3D_SHUFFLE, 60, "Shuffle3D", Theme.Purple, "tile3dshufflepropcount", "95035"),
        new(TileGamePropId.TILE3D_FROZEN, 70, "Frozen3D", Theme.Blue, "tile3dfrozenpropcount", "95058"),
        new(TileGamePropId.BLOCK_SHUFFLE, 60, "BlockShuffle", Theme.Purple, "blockshufflepropcount", "95114"),
        new(TileGamePropId.BLOCK_ROTATE, 50, "BlockRotate", Theme.Green, "blockrotatepropcount", "95115"),
        new(TileGamePropId.BLOCK_BOMB, 120, "BlockBomb", Theme.Coral, "blockbombpropcount", "95116"),
        new(TileGamePropId.JAM3D_SHUFFLE, 60, "Jam3DShuffle", Theme.Purple, "jam3dshufflepropcount"),
        new(TileGamePropId.JAM3D_REPLACE, 80, "Jam3DReplace", Theme.Green, "jam3dreplacepropcount"),
        new(TileGamePropId.JAM3D_REVERT, 40, "Jam3DRevert", Theme.Blue, "jam3drevertpropcount"),
    ];

    public int Id { get; }

    /// <summary>How many coins the helper is worth. The contents of rewards and gifts, and the prices of packs, are based on this.</summary>
    public int CoinValue { get; }

    /// <summary>The name that reports use for a video which the player watches to get this helper.</summary>
    public string VideoReportName { get; }

    /// <summary>A text that explains the helper to the player. Tutorials highlight the words between asterisks.</summary>
    public string Description => LanguageManager.Get(descriptionTextId);

    /// <summary>How the helper is shown and given as a prize.</summary>
    public PrizeKind Kind { get; }

    public Picture Icon => Kind.Icon;

    /// <summary>How many of these helpers the player has.</summary>
    public int Count
    {
        get => UPlayerPrefs.GetInt(countKey);
        set => UPlayerPrefs.SetInt(countKey, value);
    }

    /// <summary>Returns the helper with this id. Returns null if the id is unknown, or belongs to something else, such as coins.</summary>
    public static TileProp? Find(int id) => All.FirstOrDefault(prop => prop.Id == id);

    /// <summary>Returns how many coins a helper, a heart or another item is worth. Returns 0 for hints and unknown ids.</summary>
    public static int GetCoinValue(int id) => id switch
    {
        TileGamePropId.Quillet_Coin => 1,
        TileGamePropId.TILE_HEART_ID => HeartManager.Price,
        _ => Find(id)?.CoinValue ?? 0,
    };
}
