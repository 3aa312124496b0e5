using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The title.</summary>
public static class LoginScene
{
    public static Node Build()
    {
        var login = new LoginSceneController();
        var gear = Corner(TopLeft, "ui/gear", static () => StaticUI.Instance.ShowSetting(true, false));
        gear.Name = "Gear";
        login.syncBtn = Corner(TopLeft, "ui/cloud-up", login.DoSync);
        login.syncBtn.X += 104;
        var score = Corner(TopRight, "ui/trophy", login.ShowScoreDialog);
        score.Name = "Trophy";

        var play = new Button { Name = "Play", Picture = "ui/button-play", Size = (438, 178), Click = login.ClickPlayButton };
        play.Add(new Caption("Play", 74, Theme.Green) { Y = 4 });
        return new Canvas
        {
            Children = [
                LoginBgController.Create(),
                Wordmark.Create(),
                new Node("PlayPlace") { Anchor = At(0.5f, 0.4f), Y = -296, Children = [play], Components = [new TimeAnimation(Breathe)] },
                gear, login.syncBtn,
                score, new PushAdButton(Data.PushAppData.LoginIsDisplay(), "login") { Anchor = BottomLeft, Position = (96, 110) },
                new SceneOverlay(),
            ],
            Components = [login, new AdjustMapUI()],
        };
    }

    private static void Breathe(Node place, float time) => place.Scale = Vec2.One * (1 + 0.018f * MathF.Sin(time * 2.4f));

    private static Button Corner(Anchor anchor, Picture icon, Action click) => new()
    {
        Anchor = anchor, Position = (anchor == TopLeft ? 66 : -66, -66), Picture = Theme.Blue.Square, Icon = icon, Size = (92, 92), Click = click,
    };
}
