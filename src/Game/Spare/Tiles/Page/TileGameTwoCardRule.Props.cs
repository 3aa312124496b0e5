namespace Quillet.Game.Tiles;

// The helpers that the player can use (props): a flashlight that lights up covered tiles, a magnet that removes a pair, and a shuffle. Also the tutorials
// of the first levels. The other part contains the game and the taps on tiles.
public sealed partial class TileGameTwoCardRule
{
    private readonly Magnet magnet = new(page);

    public override bool IsUsingProp => magnet.IsInUse;

    public override IReadOnlyList<TileGamePropItem> Props => field ??=
    [
        new(TileGamePropId.TILE_RESTORE_ID) { CanUse = () => IsIdle, HasEffect = static () => !IsFlashlightInUse, Use = UseFlashlight },
        MagnetButton,
        new(TileGamePropId.TILE_SHUFFLE_ID) { CanUse = () => IsIdle, Use = Shuffle },
    ];

    private TileGamePropItem MagnetButton => field ??= new(TileGamePropId.TILE_MAGNETITE_ID)
    {
        CanUse = () => LevelRun.IsPlaying && !magnet.IsPulling, Aim = () => SetMagnetMode(!magnet.IsAiming),
    };

    private bool IsIdle => LevelRun.IsPlaying && !IsUsingProp;

    /// <summary>Returns how dark a tile is. Covered tiles are a little darker, and much darker while the flashlight is used.</summary>
    public override float GetShade(Tile tile)
    {
        if (board.IsOpen(tile)) return 0;
        return IsFlashlightInUse ? BaseBlock.MASK_A : BaseBlock.SlightShade;
    }

    protected override void TryShowGuide()
    {
        if (Hub is { CanGuideFlipRules: true, CanGuideFlipProps: true }) ShowRules();
        else if (!Hub.CanGuideFlipRules && Hub.CanGuideFlipProps && LevelRun.Level > Hub.BeginLevelId) ShowProps();
    }

    /// <summary>Lets the player tap a pair.</summary>
    private void ShowRules()
    {
        var pair = board.Tiles.Where(board.IsOpen).GroupBy(static tile => tile.Face).FirstOrDefault(static face => face.Count() > 1);
        if (pair is null) return;
        Hub.CanGuideFlipRules = false;
        string[] instructions = [LanguageManager.Get("95071"), LanguageManager.Get("95054")];
        var steps = pair.Select(tile => Page.Blocks[tile]).Zip(instructions);
        TileGuides.StartTapGuide(Page, steps, LanguageManager.Get("95055"));
    }

    private void ShowProps()
    {
        Hub.CanGuideFlipProps = false;
        UITileGameGuide.GiveAndExplainProps(Page.Node, Props);
    }

    private void UseFlashlight()
    {
        IsFlashlightInUse = true;
        Page.SetBlockMask();
    }

    /// <summary>Starts or ends the mode in which the player chooses a tile for the magnet.</summary>
    private void SetMagnetMode(bool isActive)
    {
        Select(null);
        magnet.SetAiming(isActive);
    }

    private void UseMagnet(BaseBlock block)
    {
        SetMagnetMode(false);
        var isPaid = MagnetButton.TrySpend();
        if (!isPaid) return;
        Sound.Instance?.Play(Sound.Tile.Tile_Prop_Magnet, 1);
        var removedTiles = board.RemoveWithMagnet(block.Tile, GetRandomIndex);
        magnet.Pull([.. removedTiles.Select(tile => Page.Blocks[tile])]);
        OnBoardChanged();
    }

    private void Shuffle()
    {
        Select(null);
        Sound.Instance?.Play(Sound.Tile.Tile_Prop_Shuffle, 1);
        board.ShuffleFaces(GetRandomIndex);
        Page.StartCoroutine(Page.GatherAndReturn());
        OnBoardChanged();
    }
}
