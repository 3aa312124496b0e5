namespace Quillet.Game;

/// <summary>Teaches the specific hint: the player clicks its button and chooses a letter to reveal. The hint is free.</summary>
public sealed class GuideSpecificHint : NoviceGuide
{
    private readonly GuideHand hand = new();

    /// <summary>Shows the hint's button above the dark layer of the tutorial.</summary>
    private Node? highlight;

    /// <summary>Receives the click on the hint's button, because the dark layer of the tutorial blocks the real button.</summary>
    private readonly Button hintButtonCover = new() { Name = "GuideButton" };

    private static SpecificHint Hint => Game.Parts.Hints.specificHint;
    private static UserGuid Tutorials => LevelMaster.Instance.userGuide!;

    public override void StartGuid()
    {
        ShowHintBar(true);
        ReportDataManager.Hint2TeachChoose();
        highlight = Node.Add(HighlightCopy.Create(Hint.hintButton));
        Node.Add(hintButtonCover);
        Node.Add(hand);
        hintButtonCover.Size = Hint.hintButton.Size;
        hintButtonCover.Click = OnHintClick;
        OnUpdate();
        Board = new GuideBoard("The magnifying glass shows any letter that you choose. Try it, it's free!", hasButton: false);
        Board.PointAt(Hint.hintButton);
        hand.TapOn(Hint.hintButton);
    }

    /// <summary>Starts the hint. The hint closes this tutorial when the player has chosen a letter.</summary>
    private void OnHintClick()
    {
        ReportDataManager.Hint2_teach_use();
        highlight?.Destroy();
        hintButtonCover.Active = false;
        Tutorials.HideMask();
        base.CloseBaseBoard();
        Hint.freeTime = true;
        Hint.SpecificHintClick();
        if (!Hint.isActive)
        {
            Hint.freeTime = false;
            Tutorials.InitUserGuide(UserGuid.GuideType.None);
            return;
        }
        // The tutorial shows its own text instead of the hint's text.
        Hint._chooseALetter.Active = false;
        Board = new GuideBoard("Now tap a square to see its letter.", hasButton: false) { IgnoresPointer = true };
        Board.PointAt(Game.Node, below: true);
        hand.KillTweens();
        hand.TapOn(Game.GetUnShowedCells()[0].Node);
    }

    /// <summary>Counts the free hint of this tutorial for the statistics.</summary>
    private static void OnCellPicked() =>
        Data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.GuidUse, specificHints: 1);

    protected override void OnEnable() => EventDispatcher.AddEventListener(GlobalEvents.SelectACell, OnCellPicked);
    protected override void OnDisable() => EventDispatcher.RemoveEventListener(GlobalEvents.SelectACell, OnCellPicked);

    protected override void OnUpdate() => hintButtonCover.WorldPosition = Hint.hintButton.WorldPosition;
}
