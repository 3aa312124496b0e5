/*
 * Builds an inbox card with one column, which holds OwnFace for a signed-in player and
 * FBLoginPanel otherwise. OnCreate fills the column once and then has ShowWho rebuild it whenever
 * FaceBookUserInfoLoaded fires. That rebuild is how a sign-in replaces the login panel.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Where presents wait. Above them stands who the player is to friends, or how to become somebody.</summary>
public sealed class InboxPanel() : CardPanel("Inbox", Theme.Purple)
{
    /// <summary>
    /// Stays in the card while its children are replaced, so ShowWho needn't touch Card.Rows.
    /// </summary>
    private readonly Column who = new() { Name = "Who", FitWidth = true, FitHeight = true };

    public static Node Make() => new InboxPanel().Show();

    protected override void OnCreate()
    {
        Card.Rows.Add(who);
        ShowWho();
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookUserInfoLoaded, ShowWho);
    }

    private void ShowWho()
    {
        // ShowWho runs repeatedly, and without this each run would add another view to the column.
        who.DestroyChildrenNow();
        who.Add<Node>(AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn() ? new OwnFace() : new FBLoginPanel());
    }

    /// <summary>The player's face, which leads to the friends.</summary>
    private sealed class OwnFace : Button
    {
        public OwnFace()
        {
            (Name, Picture, Size, Click) = ("OwnFace", "ui/panel-blue", (TallCard.Inside, 112), static () => DialogController.instance?.ShowDialog(DialogType.Friends));
            // Read once, so a changed count shows only when ShowWho creates a new OwnFace.
            var friends = Data.FireBaseData.Friends.Count;
            Add(new Photo(76) { url = Data.FireBaseData.FaceBookImageUrl, Anchor = Left, X = 62 });
            Add(new Label { Text = Data.FireBaseData.FBUsername, TextSize = Theme.Body, Color = Theme.Ink, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (118, 16) });
            Add(new Label
            {
                Text = friends switch { 0 => "Invite friends", 1 => "1 friend", _ => $"{friends} friends" }, TextSize = Theme.Small, Color = Theme.SoftInk,
                Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (118, -20),
            });
            Add(new Panel { Picture = "ui/forward", Color = Theme.SoftInk, Size = (36, 36), Anchor = Right, X = -46 });
        }
    }
}
