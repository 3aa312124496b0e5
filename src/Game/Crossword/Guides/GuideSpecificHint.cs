namespace Quillet.Game;

/// <summary>Lets the player try the specific hint for free: first they click the hint's button, then they pick the cell to reveal.</summary>
public sealed class GuideSpecificHint : NoviceGuide
{
    private readonly GuideHand hand = new();

    /// <summary>Lies over the hint's own button, which the lesson's dark layer blocks.</summary>
    private readonly Button GuideButton = new() { Name = "GuideButton" };

    private static SpecificHint Hint => Game._skillManager.specificHint;

    public override void StartGuid()
    {
        ShowHintBar(true);
        ReportDataManager.Hint2TeachChoose();
        Node.Add(HighlightCopy.Create(Hint.hintButton));
        Node.Add(GuideButton);
        Node.Add(hand);
        GuideButton.Size = Hint.hintButton.Size;
        GuideButton.Click = OnHintClick;
        OnUpdate();
        Board = new GuideBoard("The magnifying glass shows any letter that you choose. Try it, it's free!", hasButton: false);
        Board.PointAt(Hint.hintButton);
        hand.TapOn(Hint.hintButton);
    }

    /// <summary>Starts the hint. The hint closes this lesson when the player has picked a cell.</summary>
    public void OnHintClick()
    {
        ReportDataManager.Hint2_teach_use();
        Node.Find("Twin")!.Destroy();
        GuideButton.Active = false;
        LevelMaster.instance.userGuide!.HideMask();
        base.CloseBaseBoard();
        Hint.freeTime = true;
        Hint.SpecificHintClick();
        if (!Hint.isActive)
        {
            Hint.freeTime = false;
            LevelMaster.instance.userGuide!.InitUserGuide(UserGuid.GuideType.None);
            return;
        }
        Hint._chooseALetter.Active = false;
        Board = new GuideBoard("Now tap a square to see its letter.", hasButton: false) { IgnoresPointer = true };
        Board.PointAt(Game.Node, below: true);
        hand.KillTweens();
        hand.TapOn(Game.GetUnShowedCells()[0].Node);
    }

    /// <summary>Counts the free hint for the statistics.</summary>
    public void OnCellPicked() => Data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.GuidUse, 0, 1, 0, 0);

    protected override void OnEnable() => EventDispatcher.AddEventListener(GlobalEvents.SelectACell, OnCellPicked);
    protected override void OnDisable() => EventDispatcher.RemoveEventListener(GlobalEvents.SelectACell, OnCellPicked);

    protected override void OnUpdate() => GuideButton.WorldPosition = Hint.hintButton.WorldPosition;
}
