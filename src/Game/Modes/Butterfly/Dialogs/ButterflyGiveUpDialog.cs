namespace Quillet.Game;

/// <summary>Whoever leaves a level loses the life that it took.</summary>
public sealed class ButterflyGiveUpDialog(ButterFlyGame game) : Dialog
{
    private bool leaves;

    protected override Node View() => new Card("Give up?", Theme.Coral)
    {
        Children = [
            .. ButterflyMode.Now.ShowsPlayer ? [new Photo(110) { url = Data.FireBaseData.FaceBookImageUrl }] : Array.Empty<Node>(),
            new ButterFlyFailDialog.Count(game.catchedCount, game.target),
            new Paragraph(ButterflyMode.Now.LeaveText),
            new Answers(new Button(Theme.Blue, "Give up") { Name = "Yes", Click = YesButtonClick },
                new Button(Theme.Green, "Stay") { Name = "No", Click = ClickClose }),
        ],
    };

    public void YesButtonClick()
    {
        if (!isShowing) return;
        leaves = true;
        PlayButton();
        Close();
    }

    protected override void OnClosed()
    {
        if (!game.Exists()) return;
        if (leaves) game.GiveUp();
        else if (game.IsGameFinish()) game.AskForMoves();
        else game.TakeBack();
    }
}
