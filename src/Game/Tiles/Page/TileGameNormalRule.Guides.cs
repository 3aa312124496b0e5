namespace Quillet.Game.Tiles;

// The first level shows how it is played, the next one what helps.
public sealed partial class TileGameNormalRule
{
    protected override void TryShowGuide()
    {
        if (Hub.CanGuideRules && Run.Level == Hub.BeginLevelId) ShowRules();
        else if (Hub.CanGuideProps && Run.Level > Hub.BeginLevelId) ShowProps();
    }

    private void ShowRules()
    {
        var free = game.Tiles.Where(game.IsOpen).ToList();
        var equals = free.Where(tile => tile.Card == free[0].Card).Take(NormalGame.MatchSize).Select(tile => Page.Blocks[tile]).ToArray();
        if (equals.Length < NormalGame.MatchSize) return;
        Hub.CanGuideRules = false;
        TileGuides.StartTapGuide(Page, equals.Zip([
            "*Three tiles of a kind* clear each other.\nTap the first one!",
            "Well done! Now the second one.",
            "And the third!",
        ]), "*Three of a kind* are gone!\nNow clear all the others.");
    }

    private void ShowProps()
    {
        Hub.CanGuideProps = false;
        UITileGameGuide.GiveAndExplainProps(Page.Node, Props);
    }
}
