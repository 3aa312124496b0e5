namespace Quillet.Game;

/// <summary>The lives, and how long the next one takes. They come back only where this is shown, but then for all the time that has passed.</summary>
public sealed class LifeComponent : Component
{
    private const string MaxLabel = "Full";

    private readonly Label lifeCountText = new("Lives") { TextSize = 34, X = -30, Size = (50, 50) }, timeDisplay = new("Time") { TextSize = 28, X = 42, Size = (96, 50), BestFitFrom = 16 };
    private readonly Badge more = new() { Text = "+", Position = (-6, -10), Active = false };
    private int shown = -1;

    private static Lives Lives => Lives.Current;

    public static Node Make(Anchor anchor, Vec2 place)
    {
        var lives = new LifeComponent();
        var panel = new Button
        {
            Name = "LifePart", Picture = "ui/bar", Size = (200, 60), Anchor = anchor, Position = place, Click = OpenBuyLifeDialog,
            Children = [new Panel { Picture = "ui/icon-heart", Size = (56, 56), Anchor = Anchor.Left, X = 32 }, lives.lifeCountText, lives.timeDisplay, lives.more],
            Components = [lives],
        };
        return panel;
    }

    protected override void OnStep()
    {
        Lives.Recover();
        Show(Lives.Count);
    }

    private void Show(int lives)
    {
        if (lives != shown)
        {
            shown = lives;
            lifeCountText.Text = Lives.IsInfinite ? "∞" : $"{lives}";
            more.Active = lives < 1;
        }
        if (lives == Const.LifeMaxCount) timeDisplay.Text = MaxLabel;
        else
        {
            var left = Lives.Left;
            Span<char> text = stackalloc char[12];
            text.TryWrite($"{new CountDownTime((int)left.TotalSeconds)}", out var length);
            timeDisplay.SetText(text[..length]);
        }
    }

    private static void OpenBuyLifeDialog()
    {
        if (Lives.Count < 1) DialogController.instance?.ShowDialog(Lives.BuyDialog);
    }
}
