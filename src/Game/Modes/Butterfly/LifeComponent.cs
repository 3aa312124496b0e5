namespace Quillet.Game;

/// <summary>
/// A button that shows the player's lives and the time until the next one. A click opens the dialog that sells lives. Lives don't recover in the background.
/// While the button is shown, it adds the lives that have recovered since it last did so.
/// </summary>
public sealed class LifeComponent : Component
{
    private readonly SideButton button = new("ui/icon-heart", "")
    {
        Name = "LifePart", Anchor = Anchor.TopLeft, Position = (83, -194), Click = OpenBuyLifeDialog,
    };
    private readonly Caption lifeCountText = new("", 34, Theme.Coral) { Name = "Lives", Y = 10 };
    private int shownLives = -1, shownSeconds = -1;

    private static Lives Lives => Lives.Current;

    /// <summary>Creates the button, which is placed below the map's back button.</summary>
    public static Node Create()
    {
        var component = new LifeComponent();
        component.button.Add(component.lifeCountText);
        component.button.AddComponent(component);
        return component.button;
    }

    protected override void OnUpdate()
    {
        Lives.Recover();
        var isFull = Lives is { Count: >= Const.LifeMaxCount, IsInfinite: false };
        var lives = Lives.Count;
        var secondsLeft = isFull ? 0 : (int)Lives.TimeToNextLife.TotalSeconds;
        if (lives == shownLives && secondsLeft == shownSeconds) return;
        shownLives = lives;
        shownSeconds = secondsLeft;
        lifeCountText.Text = Lives.IsInfinite ? "∞" : $"{lives}";
        button.Caption = isFull ? "Full" : $"{new CountDownTime(secondsLeft)}";
        button.BadgeText = lives < 1 ? "+" : "";
    }

    private static void OpenBuyLifeDialog()
    {
        if (Lives.Count < 1) DialogController.Instance?.ShowDialog(Lives.BuyDialog);
    }
}
