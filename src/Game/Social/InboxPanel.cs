using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Where presents wait. The player's face leads to the friends.</summary>
public sealed class InboxPanel() : CardPanel("Inbox", Theme.Purple)
{
    public static Node Make() => new InboxPanel().Show();

    protected override void OnCreate()
    {
        Card.Rows.Add(new FBLoginPanel());
        Card.Rows.Add(new OwnFace());
    }

    /// <summary>Who the player is to friends; there when they have signed in.</summary>
    private sealed class OwnFace : Button
    {
        public OwnFace()
        {
            (Name, Picture, Size, Click) = ("Friends", "ui/panel-blue", (TallCard.Inside, 112), static () => DialogController.instance?.ShowDialog(DialogType.Friends));
            Show();
            AddComponent(new Listener(this));
        }

        private void Show()
        {
            Active = AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn();
            DestroyChildrenNow();
            var friends = Data.FireBaseData.Friends.Count;
            Add(new Photo(76) { url = Data.FireBaseData.FaceBookImageUrl, Anchor = Left, X = 62 });
            Add(new Label { Text = Data.FireBaseData.FBUsername, TextSize = Theme.Body, Color = Theme.Ink, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (118, 16) });
            Add(new Label { Text = friends switch { 0 => "Invite friends", 1 => "1 friend", _ => $"{friends} friends" }, TextSize = Theme.Small, Color = Theme.SoftInk, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (118, -20) });
            Add(new Panel { Picture = "ui/forward", Color = Theme.SoftInk, Size = (36, 36), Anchor = Right, X = -46 });
        }

        private sealed class Listener(OwnFace face) : Component
        {
            protected override void OnCreate() => EventDispatcher.AddEventListener(GlobalEvents.FaceBookUserInfoLoaded, face.Show);
        }
    }
}
