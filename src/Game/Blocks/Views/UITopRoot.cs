using static Quillet.Engine.Anchor;

namespace Quillet.Game.Blocks;

/// <summary>The top of the page. Contains buttons, and the target of the level or the score of the endless game.</summary>
public sealed class UITopRoot : Node
{
    // Times in seconds. The displayed score first counts up by the points for the piece, and after a pause by the points for cleared lines.
    private const float CountDuration = 0.2f, BonusDelay = 0.8f, BonusCountDuration = 0.3f;

    private readonly Node content = new("Content") { Anchor = Fill };
    private Label scoreLabel = null!, bestScoreLabel = null!;
    private GameManager game = null!;

    /// <summary>Displays the target of the level. Null in the endless game.</summary>
    private ITargetView? target;

    private StreakGlow? streakGlow;
    private int shownScore;

    /// <summary>The player's actual score. The displayed score counts up until it reaches this value.</summary>
    private int targetScore;

    /// <summary>The player's best score in earlier games.</summary>
    private int bestScore;

    private Tween? countTween;

    public UITopRoot()
    {
        Name = "TopRoot";
        Anchor = TopRow;
        Pivot = (0.5f, 1);
        Size = (0, 360);
        Add(content);
    }

    /// <summary>Whether collected gems are still flying to their counters.</summary>
    public bool IsCollecting => target is UICollectProp { IsCollecting: true };

    /// <summary>The node that displays the level's target. The tutorial points at it.</summary>
    public Node Target => (Node)target!;

    /// <summary>Updates the top of the page for a new game.</summary>
    public void Show(GamePage page, GameManager newGame, LevelRun run)
    {
        game = newGame;
        content.DestroyChildrenNow();
        if (run.LevelConfig is null) ShowEndless(page);
        else ShowLevel(page, run.Level);
        if (!PlatformUtil.GetAppIsRelease(true)) AddTestButtons();
        Refresh();
    }

    /// <summary>Updates the target or the score after the player has placed a piece. Gems are only counted when they arrive at their counter.</summary>
    public void Refresh()
    {
        target?.Refresh();
        if (target is null && game.CurrentScore != targetScore) CountUpTo(game.CurrentScore);
    }

    /// <summary>Updates the glow behind the score at the start of a round. It disappears if no line was cleared in the last round.</summary>
    public void OnStartNewRound() => streakGlow?.Show(game.StreakTimes);

    /// <summary>Animates the display of the level's target, to draw the player's attention to it.</summary>
    public void HighlightTarget()
    {
        Target.PunchScale((0.16f, 0.16f), 0.5f, 2);
        (target as UICollectProp)?.Highlight();
    }

    /// <summary>Returns the counter to which a collected gem should fly, or null if the player doesn't have to collect this kind of gem.</summary>
    public UICollectItem? ExpectGem(CellAnnexe gem) => (target as UICollectProp)?.ExpectGem(gem);

    /// <summary>For test builds: adds buttons to win or lose immediately. The endless game can't be won, so it only has one button.</summary>
    private void AddTestButtons()
    {
        var buttons = new Row { FitWidth = true, FitHeight = true, Spacing = 6, Children = [CreateEndButton("Lose", "ui/close", success: false)] };
        if (target is not null) buttons.Add(CreateEndButton("Win", "ui/check", success: true));
        AddWidget(buttons, TopLeft, (99, -250));

        Button CreateEndButton(string name, Picture icon, bool success) => new()
        {
            Name = name, Picture = Theme.Grey.Square, Icon = icon, IconSize = 26, Size = (56, 56), Click = () => game.FinishGame(success),
        };
    }

    private void ShowLevel(GamePage page, int level)
    {
        target = TargetView.Create(game.CurrentGameMode);
        var back = new Button
        {
            Name = "Back", Picture = Theme.Blue.Square, Size = (92, 92), Click = page.ClickClose,
            Children = [new Panel { Picture = "ui/pause", Size = (44, 44), Y = 4 }],
        };
        AddWidget(back, TopLeft, (99, -99));
        AddWidget(new Caption($"Level {level}", 44, Theme.Blue), Top, (0, -99));
        AddWidget(CoinBalance.CreateShopButton(), TopRight, (-177, -99));
        AddWidget((Node)target, Top, (0, -250));
        AddWidget(CreateButton("Restart", "ui/refresh", page.AskToRestart), TopRight, (-99, -250));
    }

    private void ShowEndless(GamePage page)
    {
        target = null;
        streakGlow = new();
        // Creates new labels, because the previous ones were destroyed with the rest of the content.
        scoreLabel = new("Score") { TextSize = 76, Color = Color.White, Size = (380, 90), MinTextSize = 40, Y = -2 };
        bestScoreLabel = new("Best") { TextSize = 38, Color = Color.White, Size = (0, 50) };
        countTween?.Kill();
        targetScore = game.CurrentScore;
        bestScore = UPlayerPrefs.GetInt(PrefKeys.BlockBestScore);
        AddWidget(streakGlow, Top, (0, -240));
        AddWidget(CreateButton("Settings", "ui/gear", page.ClickClose), TopLeft, (99, -99));
        AddWidget(CreateButton("Restart", "ui/refresh", page.AskToRestart), TopRight, (-99, -99));
        var bestScoreRow = new Row
        {
            Spacing = 10, FitWidth = true, FitHeight = true,
            Children = [new Panel { Picture = "ui/icon-crown", Size = (48, 48) }, bestScoreLabel],
        };
        AddWidget(bestScoreRow, Top, (0, -99));
        AddWidget(new Panel("Plate") { Picture = "ui/bar", Size = (400, 104), Children = [scoreLabel] }, Top, (0, -240));
        ShowScore(game.CurrentScore);
        streakGlow.Show(game.StreakTimes);
    }

    private void AddWidget(Node widget, Anchor anchor, Vec2 position) =>
        content.Add(new ScaledWidgets(widget) { Anchor = anchor, Position = position });

    private void CountUpTo(int score)
    {
        targetScore = score;
        var bonus = game.BaseData.AddScoreWhenErase + game.BaseData.AddScoreWhenEraseAll;
        var scoreBeforeBonus = Math.Max(score - bonus, shownScore);
        countTween?.Kill();
        var sequence = new Sequence(this).Append(this.TweenValue(shownScore, scoreBeforeBonus, CountDuration, ShowScore).Ease(Ease.Linear));
        if (bonus > 0)
        {
            var bonusTween = this.TweenValue(scoreBeforeBonus, score, BonusCountDuration, ShowScore).Ease(Ease.Linear);
            sequence.AppendInterval(BonusDelay).Append(bonusTween);
        }
        countTween = sequence;
        streakGlow!.Show(game.StreakTimes, shouldFlare: bonus > 0);
    }

    private void ShowScore(float value)
    {
        shownScore = (int)MathF.Round(value);
        scoreLabel.SetNumber(shownScore, "N0");
        bestScoreLabel.SetNumber(Math.Max(bestScore, shownScore), "N0");
    }

    private static Button CreateButton(string name, Picture icon, Action click) =>
        new() { Name = name, Picture = Theme.Blue.Square, Size = (92, 92), Click = click, Children = [new Panel { Picture = icon, Size = (48, 48), Y = 4 }] };
}
