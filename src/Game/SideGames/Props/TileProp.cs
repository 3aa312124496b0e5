namespace Quillet.Game.SideGames;

/// <summary>
/// Something that helps in a puzzle game and is used up by that. All look alike, a white sign on a round button, and all are
/// prizes: <c>Prize.Give(from, new Prize(TileProp.Of(19002)!.Kind, 3))</c>.
/// </summary>
public sealed class TileProp
{
    private readonly string key, about;

    private TileProp(int id, int worth, string videoName, Tone tone, string key, string about = "")
    {
        (Id, CoinValue, VideoReportName, this.key, this.about) = (id, worth, videoName, key, about);
        Kind = new($"props/{id}", tone, count => Count += count);
    }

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
    /// <summary>In coins. Rewards, gifts, packs and prices follow from it.</summary>
    public int CoinValue { get; }
    /// <summary>What reports call the video that brings one.</summary>
    public string VideoReportName { get; }
    /// <summary>What it does, as its lesson and its offer say it. Stars stand around what matters.</summary>
    public string Description => LanguageManager.Get(about);
    public PrizeKind Kind { get; }
    public Picture Icon => Kind.Icon;

    /// <summary>How many the player has.</summary>
    public int Count
    {
        get => UPlayerPrefs.GetInt(key);
        set => UPlayerPrefs.SetInt(key, value);
    }

    /// <summary>None for ids of hearts, coins and hints, and for those that stand for nothing.</summary>
    public static TileProp? Find(int id) => All.FirstOrDefault(prop => prop.Id == id);

    /// <summary>What one of anything in a reward text is worth in coins.</summary>
    public static int GetCoinValue(int id) => id switch
    {
        TileGamePropId.Quillet_Coin => 1,
        TileGamePropId.TILE_HEART_ID => HeartManager.Price,
        _ => Find(id)?.CoinValue ?? 0,
    };
}
