namespace Quillet.Game.Bowl;

// What the first levels teach. While a guide points at something, the clock stands.
public sealed partial class UITile3DGameLevel
{
    private const float Light = 200, CardLight = 300;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    private void TryShowGuide()
    {
        if (controller.Level == Tile3dConst.TutorialLayoutId && Hub.CanGuideTile3DRules) TryShowRulesGuide();
        else if (controller.Level > Tile3dConst.TutorialLayoutId && Hub.CanGuideTile3DProps)
        {
            Hub.CanGuideTile3DProps = false;
            UITileGameGuide.GiveAndExplainProps(Node, items, 95091);
        }
    }

    /// <summary>The player fishes out the first three, then hears what it is for.</summary>
    private void TryShowRulesGuide()
    {
        Hub.CanGuideTile3DRules = false;
        var guide = Node.Add(new UITileGameGuide());
        var kind = controller.ChessboradItems[0].Id;
        var texts = new[] { 95089, 95029, 95030 };
        foreach (var (step, tile) in controller.ChessboradItems.Where(tile => tile.Id == kind).Take(texts.Length).Index())
            guide.AddCircleGuideStep(LanguageManager.Get(texts[step]), Mark(tile), Light, () => Fish(tile));
        guide.AddGuideStep(new(LanguageManager.Get(95090)) { Target = scene.Tray, MaskShape = "ui/box-28", IsNeedBackgroundAction = true });
        guide.AddCircleGuideStep(LanguageManager.Get(95084), goalContentRoot.Children[^1], CardLight, isNeedBackgroundAction: true);
        guide.StartGuide();
    }

    private void Fish(TileEntity tile)
    {
        Sound.instance?.Play(Sound.Tile.Tile_Brick_Click, 1);
        controller.MoveToEliminate(tile);
    }

    /// <summary>A node where the tile is seen, to point at.</summary>
    private Node Mark(TileEntity tile)
    {
        var mark = scene.Add(new Node("Mark") { Size = (Light, Light) });
        mark.AddComponent(new LateUpdateCallback(Place));
        Place();
        return mark;

        void Place() => mark.WorldPosition = Stage.UiCamera.FromScreen(board.GetScreenPosition(tile));
    }
}
