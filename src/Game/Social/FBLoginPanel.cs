/*
 * Builds a panel with a text, a sign-in button and a reward badge. The constructor decides once
 * whether the panel is visible, and the attached Listener hides it when a sign-in succeeds.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Asks the player to sign in. Shown at the top of panels on the map while the player isn't signed in.</summary>
public sealed class FBLoginPanel : Panel
{
    public FBLoginPanel()
    {
        Name = "FBLoginPanel";
        Picture = "ui/panel-blue";
        Size = (TallCard.InnerWidth, 150);
        Add(new Panel { Picture = "ui/icon-wave", Size = (84, 84), Anchor = Left, X = 66 });
        Add(new Label
        {
            Text = "Sign in to meet friends and get their gifts.", TextSize = Theme.Small, Color = Theme.Ink, Align = Align.Left, Wrap = true,
            Anchor = Left, Pivot = (0, 0.5f), X = 122, Size = (220, 110),
        });
        Add(new Button
        {
            Name = "SignIn", Picture = Theme.Green.Small, Size = (196, 76), Anchor = Right, X = -114, Click = OpenSignInDialog,
            Children = [new Caption("Sign in", Theme.Small + 4, Theme.Green) { Y = 2 }],
        });
        // Added in any case, because the badge makes itself transparent when there is no reward to
        // get.
        Add(new LoginRewardBadge { Anchor = Right, Position = (-70, 44) });
        // A player who was already signed in at the start may never cause the event below, so the
        // current state is checked here.
        Active = !AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn();
        AddComponent(new Listener(this));
    }

    private static void OpenSignInDialog() => DialogController.Instance?.ShowDialog(DialogType.FBSignIn);

    private sealed class Listener(Node panel) : Component
    {
        /// <summary>
        /// FaceBookManager triggers this event only after a successful sign-in, so the panel stays
        /// after a failed one.
        /// </summary>
        protected override void OnCreate() => EventDispatcher.AddEventListener(GlobalEvents.FaceBookLoginedSuccessful, Hide);

        private void Hide() => panel.Active = false;
    }
}
