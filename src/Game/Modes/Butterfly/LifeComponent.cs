namespace Quillet.Game;

/// <summary>
/// The lives, and how long the next one takes, as a door to more.
/// They come back only where this is shown, but then for all the time that has passed.
/// </summary>
public sealed class LifeComponent : Component
{
    private readonly SideButton door = new("ui/icon-heart", "") { Name = "LifePart", Anchor = Anchor.TopLeft, Position = (83, -194), Click = OpenBuyLifeDialog };
    private readonly Caption lifeCountText = new("", 34, Theme.Coral) { Name = "Lives", Y = 10 };
    private int shown = -1, left = -1;

    private static Lives Lives => Lives.Current;

    /// <summary>Stands below the way home.</summary>
    public static Node Create()
    {
        var lives = new LifeComponent();
        lives.door.Add(lives.lifeCountText);
        lives.door.AddComponent(lives);
        return lives.door;
    }

    protected override void OnUpdate()
    {
        Lives.Recover();
        var isFull = Lives is { Count: >= Const.LifeMaxCount, IsInfinite: false };
        var (lives, wait) = (Lives.Count, isFull ? 0 : (int)Lives.TimeToNextLife.TotalSeconds);
        if (lives == shown && wait == left) return;
        (shown, left) = (lives, wait);
        lifeCountText.Text = Lives.IsInfinite ? "∞" : $"{lives}";
        door.Caption = isFull ? "Full" : $"{new CountDownTime(wait)}";
        door.BadgeText = lives < 1 ? "+" : "";
    }

    private static void OpenBuyLifeDialog()
    {
        if (Lives.Count < 1) DialogController.instance?.ShowDialog(Lives.BuyDialog);
    }
}
