namespace Quillet.Game.Tiles;

// The props: flashlight, magnet and shuffle. Also the tutorials of the first levels.
public sealed partial class TileGameTwoCardRule
{
    private const float MagnetDelay = 0.65f;

    private bool isUsingMagnetProp, isMagnetEliminating;

    public override bool IsUsingProp => isUsingMagnetProp || isMagnetEliminating;

    public override IReadOnlyList<TileGamePropItem> Props => field ??=
    [
        new(TileGamePropId.TILE_RESTORE_ID) { CanUse = () => IsIdle, HasEffect = static () => !IsFlashlightInUse, Use = UseFlashlight },
        new(TileGamePropId.TILE_MAGNETITE_ID) { CanUse = () => LevelRun.IsPlaying && !isMagnetEliminating, Aim = () => SetProp3UseState(!isUsingMagnetProp) },
        new(TileGamePropId.TILE_SHUFFLE_ID) { CanUse = () => IsIdle, Use = Shuffle },
    ];

    private bool IsIdle => LevelRun.IsPlaying && !IsUsingProp;

    /// <summary>Returns how dark a tile is. Covered tiles are a little darker, and much darker while the flashlight is used.</summary>
    public override float GetShade(Tile tile)
    {
        if (game.IsOpen(tile)) return 0;
        return IsFlashlightInUse ? BaseBlock.MASK_A : BaseBlock.SlightShade;
    }

    protected override void TryShowGuide()
    {
        if (Hub is { CanGuideFlipRules: true, CanGuideFlipProps: true }) ShowRules();
        else if (!Hub.CanGuideFlipRules && Hub.CanGuideFlipProps && LevelRun.Level > Hub.BeginLevelId) ShowProps();
    }

    private void ShowRules()
    {
        if (game.Tiles.Where(game.IsOpen).GroupBy(static tile => tile.Face).FirstOrDefault(static face => face.Count() > 1) is not { } pair) return;
        Hub.CanGuideFlipRules = false;
        TileGuides.StartTapGuide(Page, pair.Select(tile => Page.Blocks[tile]).Zip([LanguageManager.Get("95071"), LanguageManager.Get("95054")]),
            LanguageManager.Get("95055"));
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
    private void SetProp3UseState(bool isActive)
    {
        Select(null);
        isUsingMagnetProp = isActive;
        Page.SetAimMode(isActive);
    }

    private void UseMagnet(BaseBlock block)
    {
        SetProp3UseState(false);
        if (!Props[1].TrySpend()) return;
        Sound.Instance?.Play(Sound.Tile.Tile_Prop_Magnet, 1);
        isMagnetEliminating = true;
        var removedTiles = game.Magnet(block.Tile, UITileGameMain2.GetRandomIndex);
        Page.PullTogether([.. removedTiles.Select(tile => Page.Blocks[tile])], MagnetDelay, () => isMagnetEliminating = false);
        Finish();
    }

    private void Shuffle()
    {
        Select(null);
        Sound.Instance?.Play(Sound.Tile.Tile_Prop_Shuffle, 1);
        game.ShuffleFaces(UITileGameMain2.GetRandomIndex);
        Page.StartCoroutine(Page.GatherAndReturn());
        Finish();
    }
}
