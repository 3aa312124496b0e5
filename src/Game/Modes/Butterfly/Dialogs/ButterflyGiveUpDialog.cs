/*
 * Only records the player's answer while it is open, and acts on it in OnClosed. Closing without a
 * confirmation counts as staying.
 */
namespace Quillet.Game;

/// <summary>Asks whether the player wants to give up a level. Giving up costs a life.</summary>
public sealed class ButterflyGiveUpDialog(ButterFlyGame game) : Dialog
{
    private bool isConfirmed;

    protected override Node CreateView() => new Card("Give up?", Theme.Coral)
    {
        Children = [
            .. ButterflyMode.CurrentOrDefault.ShowsPlayerPhoto ? [new Photo(110) { PictureName = Data.FireBaseData.FaceBookImageUrl }] : Array.Empty<Node>(),
            new CaughtCount(game.catchedCount, game.Target),
            new Paragraph(ButterflyMode.CurrentOrDefault.LeaveText),
            new ButtonRow(new Button(Theme.Blue, "Give up") { Name = "Yes", Click = ConfirmGiveUp },
                new Button(Theme.Green, "Stay") { Name = "No", Click = ClickClose }),
        ],
    };

    public void ConfirmGiveUp()
    {
        if (!isShowing) return;
        // Must be set before Close, because OnClosed reads it to tell giving up from staying.
        isConfirmed = true;
        PlayButton();
        Close();
    }

    protected override void OnClosed()
    {
        // The game can be gone by the time the dialog closes. A player who stays without moves
        // gets the offer of more moves again; otherwise the level simply goes on.
        if (!game.Exists()) return;
        if (isConfirmed) game.GiveUp();
        else if (game.IsGameFinish()) game.OfferMoreMoves();
        else game.CancelGiveUp();
    }
}
