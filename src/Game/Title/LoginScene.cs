/*
 * Builds the node tree of the title screen and connects the play, upload and score buttons to one
 * LoginSceneController, which is also a component of the canvas.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Builds the title screen.</summary>
public static class LoginScene
{
    public static Node Build()
    {
        // Created before the buttons, because their click handlers are its methods. The canvas
        // must get this same instance, since it shows and hides the button stored in syncBtn.
        var controller = new LoginSceneController();
        var settingsButton = CreateCornerButton(TopLeft, "ui/gear", static () => StaticUI.Instance.ShowSetting(show: true, immediate: false));
        settingsButton.Name = "Gear";
        controller.syncBtn = CreateCornerButton(TopLeft, "ui/cloud-up", controller.DoSync);
        controller.syncBtn.X += 104;
        var scoreButton = CreateCornerButton(TopRight, "ui/trophy", controller.ShowScoreDialog);
        scoreButton.Name = "Trophy";

        var playButton = new Button { Name = "Play", Picture = "ui/button-play", Size = (438, 178), Click = controller.ClickPlayButton };
        playButton.Add(new Caption("Play", 74, Theme.Green) { Y = 4 });
        return new Canvas
        {
            Children = [
                LoginBgController.Create(),
                Wordmark.Create(),
                new Node("PlayPlace") { Anchor = At(0.5f, 0.4f), Y = -296, Children = [playButton], Components = [new TimeAnimation(Pulse)] },
                settingsButton, controller.syncBtn, scoreButton,
                new PushAdButton(Data.PushAppData.LoginIsDisplay(), "login") { Anchor = BottomLeft, Position = (96, 110) },
                new SceneOverlay(),
            ],
            Components = [controller, new AdjustMapUI()],
        };
    }

    /// <summary>
    /// Scales between 0.982 and 1.018. This overwrites the node's scale, so it runs on the play
    /// button's parent and leaves the button's own scale alone.
    /// </summary>
    private static void Pulse(Node node, float time) => node.Scale = Vec2.One * (1 + 0.018f * MathF.Sin(time * 2.4f));

    /// <summary>
    /// Suits only the top corners: Y is always -66, and X is 66 for TopLeft, otherwise -66.
    /// </summary>
    private static Button CreateCornerButton(Anchor corner, Picture icon, Action click) => new()
    {
        Anchor = corner, Position = (corner == TopLeft ? 66 : -66, -66), Picture = Theme.Blue.Square, Icon = icon, Size = (92, 92), Click = click,
    };
}
