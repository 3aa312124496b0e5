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
        var equals = free.Where(tile => tile.Card == free[0].Card).Take(NormalGame.Set).Select(tile => Page.Blocks[tile]).ToArray();
        if (equals.Length < NormalGame.Set) return;
        Hub.CanGuideRules = false;
        TileGuides.Tap(Page, equals.Zip([
            "Match <color=#dd30f7>3 Tiles</color> with the <color=#dd30f7>same pattern</color>.\nNow tap the 1st one!",
            "Well done! Tap another one!",
            "This time, the <color=#dd30f7>3rd</color> one!",
        ]), "Awesome! 3 tiles are cleared!\nNow try to <color=#dd30f7>clear the rest</color>. :-)");
    }

    private void ShowProps()
    {
        Hub.CanGuideProps = false;
        TileGuides.Give(Page, "Hooray!\nYou get <color=#dd30f7>3 free hints</color>!", "That's it!\nRemember to <color=#dd30f7>use these items</color> when you get stuck.",
            "This is <color=#dd30f7>Recall</color>.\nIt recalls your latest steps.", "This is <color=#dd30f7>Magnet</color>.\nIt clears a set of tiles.", "This is <color=#dd30f7>Shuffle</color>.\nIt rearranges the board.");
    }
}
