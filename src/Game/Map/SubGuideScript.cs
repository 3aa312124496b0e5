namespace Quillet.Game;

/// <summary>
/// Points at the first level of the second sub-world. A click on the level starts it; any other click only ends the tutorial. New players see the
/// tutorial once.
/// </summary>
public sealed class SubGuideScript : Component
{
    private const float LevelSize = 128;

    private readonly Func<Vec2> getLevelPosition;
    private readonly GuideHand hand = new();
    private readonly GuideBoard board = new("A new place!\nIts first level is waiting.", hasButton: false) { IgnoresPointer = true };

    /// <summary>Receives the clicks on the level, because the dimmed layer blocks the level's own button.</summary>
    private readonly Button target;

    private SubGuideScript(Func<Vec2> getLevelPosition)
    {
        this.getLevelPosition = getLevelPosition;
        target = new Button { Name = "Level", Size = (LevelSize, LevelSize), Click = Play };
        target.AddComponent(new LateUpdateCallback(FollowLevel));
    }

    /// <summary>Creates the tutorial.</summary>
    /// <param name="getLevelPosition">Returns the level's position on the screen, which changes when the map scrolls.</param>
    public static Node Create(Func<Vec2> getLevelPosition)
    {
        var guide = new SubGuideScript(getLevelPosition);
        var dimmer = new Mask
        {
            IsHole = true, Target = guide.target, Picture = "ui/dot", Margin = 10, Anchor = Anchor.Fill,
            Children = [new Panel { Anchor = Anchor.Fill, Color = Theme.Dimmer }],
        };
        return new Button
        {
            Name = "SubGuide", Anchor = Anchor.Fill, Click = guide.End,
            Children = [dimmer, guide.target, guide.board, guide.hand],
            Components = [guide],
        };
    }

    protected override void OnCreate()
    {
        Data.GuideData.NewSubWorld.Value = true;
        // While these values are set, other tutorials and popups wait.
        StaticUI.Instance.isUserGuideShowing = true;
        ArrivalPopups.MustWait = true;
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.High, OnBack);
    }

    protected override void OnStart()
    {
        FollowLevel();
        board.PointAt(target, 24);
        board.Get<Animator>()!.Play("show");
        hand.TapOn(target);
    }

    protected override void OnDestroy()
    {
        ArrivalPopups.MustWait = false;
        StaticUI.Instance.OrNull()?.isUserGuideShowing = false;
        AppFacade.Instance.GetKeyEventManager.OrNull()?.RemoveBackPressListener(KeyEventManager.Priority.High, OnBack);
    }

    private void FollowLevel() => target.WorldPosition = Stage.UiCamera.FromScreen(getLevelPosition());

    private bool OnBack()
    {
        End();
        return true;
    }

    private void Play()
    {
        CUtils.OpenLevel(world: 0, subWorld: 1, level: 0);
        // The first level of the second sub-world is the 13th level of the whole map.
        ReportDataManager.Load_level13();
        End();
    }

    private void End() => Node.Destroy();
}
