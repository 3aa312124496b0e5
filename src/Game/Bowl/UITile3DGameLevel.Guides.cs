namespace Quillet.Game.Bowl;

// The tutorials of the bowl game. The first level explains the rules, and the next one explains the helpers, such as the magnet.
public sealed partial class UITile3DGameLevel
{
    private const float TileSpotlightSize = 200, GoalSpotlightSize = 300;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    private void TryShowGuide()
    {
        if (Controller.Level == Tile3dConst.TutorialLayoutId && Hub.CanGuideTile3DRules) ShowRules();
        else if (Controller.Level > Tile3dConst.TutorialLayoutId && Hub.CanGuideTile3DProps) ShowProps();
    }

    private void ShowProps()
    {
        Hub.CanGuideTile3DProps = false;
        UITileGameGuide.GiveAndExplainProps(Node, propButtons, TextId.HereArePropsOfBowlGame);
    }

    /// <summary>Starts the tutorial about the rules. The player takes three equal tiles, and then learns about the tray and the goals.</summary>
    private void ShowRules()
    {
        Hub.CanGuideTile3DRules = false;
        var guide = Node.Add(new UITileGameGuide());
        var tilesInBowl = Controller.ChessboradItems;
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
        Controller.MoveToEliminate(tile);
    }

    /// <summary>Creates an invisible node at the position of a tile, so that a tutorial can point to the tile.</summary>
    private Node CreateMarker(TileEntity tile)
    {
        var marker = scene.Add(new Node("Mark") { Size = (TileSpotlightSize, TileSpotlightSize) });
        marker.AddComponent(new LateUpdateCallback(FollowTile));
        FollowTile();
        return marker;

        void FollowTile() => marker.WorldPosition = Stage.UiCamera.FromScreen(Board.GetScreenPosition(tile));
    }
}
