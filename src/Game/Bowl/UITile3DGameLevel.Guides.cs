namespace Quillet.Game.Bowl;

// The tutorials (guides) of the bowl game: the first level explains the rules, the next one the helpers. While a tutorial is shown, the clock is
// stopped. The field "controller" contains the rules and all tiles.
public sealed partial class UITile3DGameLevel
{
    private const float TileSpotlightSize = 200, GoalSpotlightSize = 300;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    private void TryShowGuide()
    {
        if (controller.Level == Tile3dConst.TutorialLayoutId && Hub.CanGuideTile3DRules) ShowRules();
        else if (controller.Level > Tile3dConst.TutorialLayoutId && Hub.CanGuideTile3DProps) ShowProps();
    }

    private void ShowProps()
    {
        Hub.CanGuideTile3DProps = false;
        UITileGameGuide.GiveAndExplainProps(Node, propButtons, TextId.HereArePropsOfBowlGame);
    }

    /// <summary>Lets the player take three equal tiles, and then explains the tray and the goals.</summary>
    private void ShowRules()
    {
        Hub.CanGuideTile3DRules = false;
        var guide = Node.Add(new UITileGameGuide());
        var tilesInBowl = controller.ChessboradItems;
        var equalTiles = tilesInBowl.Where(tile => tile.Id == tilesInBowl[0].Id);
        int[] textIds = [TextId.TapFirstOfThree, TextId.TapSecondOfThree, TextId.TapThirdOfThree];
        foreach (var (tile, textId) in equalTiles.Zip(textIds))
            guide.AddCircleGuideStep(LanguageManager.Get(textId), CreateMarker(tile), TileSpotlightSize, () => TakeTile(tile));
        guide.AddGuideStep(new(LanguageManager.Get(TextId.TrayIsSmall))
        {
            Target = scene.Tray, MaskShape = "ui/box-28", IsNeedBackgroundAction = true,
        });
        var lastGoal = goalRow.Children[^1];
        guide.AddCircleGuideStep(LanguageManager.Get(TextId.CollectGoals), lastGoal, GoalSpotlightSize, isNeedBackgroundAction: true);
        guide.StartGuide();
    }

    private void TakeTile(TileEntity tile)
    {
        Sound.Instance?.Play(Sound.Tile.Tile_Brick_Click, 1);
        controller.MoveToEliminate(tile);
    }

    /// <summary>Creates a node that follows a tile of the 3D world, so that the tutorial can point at it.</summary>
    private Node CreateMarker(TileEntity tile)
    {
        var marker = scene.Add(new Node("Mark") { Size = (TileSpotlightSize, TileSpotlightSize) });
        marker.AddComponent(new LateUpdateCallback(FollowTile));
        FollowTile();
        return marker;

        void FollowTile() => marker.WorldPosition = Stage.UiCamera.FromScreen(board.GetScreenPosition(tile));
    }
}
