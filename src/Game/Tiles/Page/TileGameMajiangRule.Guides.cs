namespace Quillet.Game.Tiles;

// The tutorials of the game of pairs. The first level shows the player three pairs, and the next one explains the helpers, such as the hint.
public sealed partial class TileGameMajiangRule
{
    /// <summary>The positions of the three pairs that the tutorial shows: two indices for each pair.</summary>
    private static readonly int[] GuidePlaces = [0, 1, 10, 11, 5, 4];

    protected override void TryShowGuide()
    {
        if (Hub.CanGuideMajiangRules && LevelRun.Level == Hub.BeginLevelId) ShowRules();
        else if (Hub.CanGuideMajiangProps && LevelRun.Level > Hub.BeginLevelId) ShowProps();
        else if (Hub.CanGuideMajiangFlashlightProp && LevelRun.Level > Hub.BeginLevelId) ShowFlashlight();
    }

    private void ShowRules()
    {
        var places = GuidePlaces.Select(index => board.Layout.Places.ElementAtOrDefault(index)).OfType<Place>();
        var tiles = places.Select(board.FindTile).OfType<Tile>();
        var blocks = tiles.Select(tile => Page.Blocks[tile]).ToArray();
        if (blocks.Length < GuidePlaces.Length) return;
        Hub.CanGuideMajiangRules = false;
        int[] textIds =
        [
            TextId.TapFirstOfPair, TextId.TapMatchingTile,
            TextId.TapFreeTile, TextId.TapMatchingTile,
            TextId.TapTileThatFreesOthers, TextId.TapMatchingTile,
        ];
        TileGuides.StartTapGuide(Page, blocks.Zip(textIds.Select(LanguageManager.Get)), LanguageManager.Get(TextId.ClearEveryPair));
    }

    private void ShowProps()
    {
        Hub.CanGuideMajiangFlashlightProp = false;
        Hub.CanGuideMajiangProps = false;
        UITileGameGuide.GiveAndExplainProps(Page.Node, Props);
    }

    /// <summary>
    /// Explains only the flashlight. Shown if <see cref="ShowProps"/>, which is for beginners, is no longer due, but has never explained the
    /// flashlight to this player.
    /// </summary>
    private void ShowFlashlight()
    {
        Hub.CanGuideMajiangFlashlightProp = false;
        var guide = Page.Node.Add(new UITileGameGuide());
        guide.AddPropStep(FlashlightButton);
        guide.StartGuide();
    }
}
