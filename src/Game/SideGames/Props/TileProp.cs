namespace Quillet.Game.SideGames;

/// <summary>
/// Something that helps in a puzzle game and is used up by that. All look alike, a white sign on a round button, and all are
/// prizes: <c>Prize.Give(from, TileProp.Of(19002)!.Kind.Of(3))</c>.
/// </summary>
public sealed class TileProp
{
    private readonly string key;

    private TileProp(int id, string videoName, Tone tone, string key)
    {
        (Id, VideoName, this.key) = (id, videoName, key);
        Kind = new($"props/{id}", tone, count => Count += count);
    }

    public static IReadOnlyList<TileProp> All { get; } =
    [
        new(TileGamePropId.TILE_REVOCATION_ID, "Revocation", Theme.Blue, "tilerevocationpropcount"),
        new(TileGamePropId.TILE_MAGNETITE_ID, "Magnetite", Theme.Coral, "tilemagnetitepropcount"),
        new(TileGamePropId.TILE_SHUFFLE_ID, "Shuffle", Theme.Purple, "tileshufflepropcount"),
        new(TileGamePropId.TILE_FLIPHINT_ID, "FlipHint", Theme.Gold, "tilefliphintpropcount"),
        new(TileGamePropId.TILE_TIMEFREEZE_ID, "TimeFreeze", Theme.Blue, "tiletimefreezepropcount"),
        new(TileGamePropId.TILE_FLIPSHOWBLOCK_ID, "FlipShowBlock", Theme.Purple, "tileflipshowblockpropcount"),
        new(TileGamePropId.TILE_RESTORE_ID, "Restore", Theme.Gold, "tilerestorepropcount"),
        new(TileGamePropId.TILE_MAGNETNEW_ID, "MagnetNew", Theme.Coral, "tilemagnetnewpropcount"),
        new(TileGamePropId.TILE_HINTNEW_ID, "HintNew", Theme.Green, "tilehintnewpropcount"),
        new(TileGamePropId.TILE3D_MAGNET, "Magnet3D", Theme.Coral, "tile3dmagnetpropcount"),
        new(TileGamePropId.TILE3D_REVERT, "Revert3D", Theme.Blue, "tile3drevertpropcount"),
        new(TileGamePropId.TILE3D_SHUFFLE, "Shuffle3D", Theme.Purple, "tile3dshufflepropcount"),
        new(TileGamePropId.TILE3D_FROZEN, "Frozen3D", Theme.Blue, "tile3dfrozenpropcount"),
        new(TileGamePropId.BLOCK_SHUFFLE, "BlockShuffle", Theme.Purple, "blockshufflepropcount"),
        new(TileGamePropId.BLOCK_ROTATE, "BlockRotate", Theme.Green, "blockrotatepropcount"),
        new(TileGamePropId.BLOCK_BOMB, "BlockBomb", Theme.Coral, "blockbombpropcount"),
        new(TileGamePropId.JAM3D_SHUFFLE, "Jam3DShuffle", Theme.Purple, "jam3dshufflepropcount"),
        new(TileGamePropId.JAM3D_REPLACE, "Jam3DReplace", Theme.Green, "jam3dreplacepropcount"),
        new(TileGamePropId.JAM3D_REVERT, "Jam3DRevert", Theme.Blue, "jam3drevertpropcount"),
    ];

    public int Id { get; }
    /// <summary>What reports call the video that brings one.</summary>
    public string VideoName { get; }
    public PrizeKind Kind { get; }
    public Picture Icon => Kind.Icon;

    /// <summary>How many the player has.</summary>
    public int Count
    {
        get => UPlayerPrefs.GetInt(key);
        set => UPlayerPrefs.SetInt(key, value);
    }

    /// <summary>None for ids of hearts, coins and hints, and for those that stand for nothing.</summary>
    public static TileProp? Of(int id) => All.FirstOrDefault(prop => prop.Id == id);
}
