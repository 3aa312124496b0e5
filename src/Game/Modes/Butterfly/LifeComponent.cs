namespace Quillet.Game;

/// <summary>The lives, and how long the next one takes. They come back only where this is shown, but then for all the time that has passed.</summary>
public sealed class LifeComponent : Component
{
    private const string MaxLabel = "MAX";

    private static readonly TimeSpan addLifeSpan = TimeSpan.FromMinutes(30);

    private readonly Label lifeCountText = new("Lives") { TextSize = 34, X = -30, Size = (50, 50) }, timeDisplay = new("Time") { TextSize = 28, X = 42, Size = (96, 50), BestFitFrom = 16 };
    private readonly Badge more = new() { Text = "+", Position = (-6, -10), Active = false };
    private int shown = -1;

    private static PlayerData Player => Data.PlayerData;
    private static bool IsLifeContInfinity => Player.LifeCount == Const.LifeCountInfinity;

    /// <summary>How long until the next life, also for the dialog that sells some.</summary>
    public static TimeSpan Left => Max(addLifeSpan - XUtils.Since(Player.RecoveryLifeStartTime));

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

    /// <summary>Whole half hours that have passed each brought a life; the rest counts towards the next.</summary>
    public static void Recover()
    {
        if (IsLifeContInfinity)
        {
            if (XUtils.Since(Player.InfinityLifeStartTime) > addLifeSpan) Player.LifeCount = Const.LifeMaxCount;
            return;
        }
        var elapsed = XUtils.Since(Player.RecoveryLifeStartTime);
        // The clock was set back: the wait begins anew.
        if (elapsed < TimeSpan.Zero) Player.ReduceRecoveryLifeTime((int)Math.Ceiling(-elapsed.TotalMinutes));
        var periods = (int)Math.Max(elapsed / addLifeSpan, 0);
        if (periods == 0) return;
        var before = Player.LifeCount;
        // First, since those who hear of new lives look at it.
        Player.RecoveryLifeStartTime = XUtils.Ago(elapsed - periods * addLifeSpan);
        Player.LifeCount = before + Math.Min(periods, Const.LifeMaxCount);
        if (before < Const.LifeMaxCount) BQAnalyReport.Output(periods, 0, 0, 0, 0, 0, "natureRecovery", "", "", "", 0);
    }

    protected override void OnStep()
    {
        Recover();
        Show(Player.LifeCount);
    }

    private void Show(int lives)
    {
        if (lives != shown)
        {
            shown = lives;
            lifeCountText.Text = IsLifeContInfinity ? "∞" : $"{lives}";
            more.Active = lives < 1;
        }
        if (lives == Const.LifeMaxCount) timeDisplay.Text = MaxLabel;
        else
        {
            var left = IsLifeContInfinity ? Max(addLifeSpan - XUtils.Since(Player.InfinityLifeStartTime)) : Left;
            Span<char> text = stackalloc char[12];
            text.TryWrite($"{new CountDownTime((int)left.TotalSeconds)}", out var length);
            timeDisplay.SetText(text[..length]);
        }
    }

    private static void OpenBuyLifeDialog()
    {
        if (Player.LifeCount < 1) DialogController.instance?.ShowDialog(DialogType.BuyLifeDialog);
    }

    private static TimeSpan Max(TimeSpan time) => time > TimeSpan.Zero ? time : TimeSpan.Zero;
}
