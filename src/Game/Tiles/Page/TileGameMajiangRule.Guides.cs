namespace Quillet.Game.Tiles;

// The first level takes three pairs with the player, the next one shows what helps.
public sealed partial class TileGameMajiangRule
{
    /// <summary>Where the pairs of the guide lie, in its order.</summary>
    private static readonly int[] guided = [0, 1, 10, 11, 5, 4];

    protected override void TryShowGuide()
    {
        if (Hub.CanGuideMajiangRules && Run.Level == Hub.BeginLevelId) ShowRules();
        else if (Hub.CanGuideMajiangProps && Run.Level > Hub.BeginLevelId) ShowProps();
        else if (Hub.CanGuideMajiangFlashlightProp && Run.Level > Hub.BeginLevelId) ShowFlashlight();
    }

    private void ShowRules()
    {
        var tiles = guided.Select(index => game.Layout.Places.ElementAtOrDefault(index) is { } place ? game.FindTile(place) : null).OfType<Tile>().ToArray();
        if (tiles.Length < guided.Length) return;
        Hub.CanGuideMajiangRules = false;
        string[] texts = ["95071", "95054", "95077", "95054", "95078", "95054"];
        TileGuides.StartTapGuide(Page, tiles.Select(tile => Page.Blocks[tile]).Zip(texts.Select(LanguageManager.Get)), LanguageManager.Get("95079"));
    }

    private void ShowProps()
    {
        Hub.CanGuideMajiangProps = Hub.CanGuideMajiangFlashlightProp = false;
        UITileGameGuide.GiveAndExplainProps(Page.Node, Props);
    }

    private void ShowFlashlight()
    {
        Hub.CanGuideMajiangFlashlightProp = false;
        var guide = Page.Node.Add(new UITileGameGuide());
        guide.AddCircleGuideStep(TileProp.Find(Props[0].propIndex)!.Description, Props[0], TileGuides.SpotlightSize, isNeedBackgroundAction: true);
        guide.StartGuide();
    }
}
