using System.Globalization;
using static Quillet.Engine.Anchor;

namespace Quillet.Game.Blocks;

/// <summary>The top of the page, with buttons, the level and its target, or the score of the endless game.</summary>
public sealed class UITopRoot : Node
{
    // The score first counts up by the points for the piece, and after a pause by the bonus for its lines. In seconds.
    private const float CountDuration = 0.2f, BonusDelay = 0.8f, BonusCountDuration = 0.3f;

    private readonly Node content = new("Content") { Anchor = Fill };
    private Label scoreLabel = null!, bestScoreLabel = null!;
    private GameManager game = null!;

    /// <summary>The display of the level's target. Null in the endless game.</summary>
    private ITargetView? target;

    private StreakGlow? streakGlow;
    private int shownScore;

    /// <summary>The score to which <see cref="shownScore"/> counts up.</summary>
    private int targetScore;

    /// <summary>The best score of earlier games.</summary>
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

    /// <summary>Displays another game.</summary>
    public void Show(GamePage page, GameManager newGame, LevelRun run)
    {
        game = newGame;
        content.DestroyChildrenNow();
        if (run.LevelConfig is null) ShowEndless(page);
        else ShowLevel(page, run.Level);
        if (!PlatformUtil.GetAppIsRelease(true)) AddTestButtons();
        Refresh();
    }

    /// <summary>Updates the target or the score after a piece was placed. Gems only count when they have reached their counter.</summary>
    public void Refresh()
    {
        target?.Refresh();
        if (target is null && game.CurrentScore != targetScore) CountUpTo(game.CurrentScore);
    }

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

    /// <summary>Updates the streak, which ends after a round without a cleared line.</summary>
    public void OnStartNewRound() => streakGlow?.Show(game.StreakTimes);

    /// <summary>Whether gems are still flying to their counters.</summary>
    public bool IsCollecting => target is UICollectProp { IsCollecting: true };

    /// <summary>The display of the level's target. The tutorial points at it.</summary>
    public Node Target => (Node)target!;

    /// <summary>Highlights the target at the start of a level and after a win.</summary>
    public void HighlightTarget()
    {
        Target.PunchScale((0.16f, 0.16f), 0.5f, 2);
        (target as UICollectProp)?.Highlight();
    }

    /// <summary>Returns the counter to which a collected gem should fly, or null if the level doesn't ask for this kind of gem.</summary>
    public UICollectItem? ExpectGem(CellAnnexe gem) => (target as UICollectProp)?.ExpectGem(gem);

    /// <summary>Adds buttons that end the game at once, for test builds. The endless game can't be won, so it only gets one of them.</summary>
    private void AddTestButtons()
    {
        var buttons = new Row { FitWidth = true, FitHeight = true, Spacing = 6, Children = [CreateEndButton("Lose", "ui/close", success: false)] };
        if (target is not null) buttons.Add(CreateEndButton("Win", "ui/check", success: true));
        content.Add(new ScaledWidgets(buttons) { Anchor = TopLeft, Position = (99, -250) });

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
        content.Add(new ScaledWidgets(back) { Anchor = TopLeft, Position = (99, -99) });
        content.Add(new ScaledWidgets(new Caption($"Level {level}", 44, Theme.Blue)) { Anchor = Top, Y = -99 });
        content.Add(new ScaledWidgets(CoinBalance.CreateShopButton()) { Anchor = TopRight, Position = (-177, -99) });
        content.Add(new ScaledWidgets((Node)target) { Anchor = Top, Y = -250 });
        content.Add(new ScaledWidgets(CreateButton("Restart", "ui/refresh", page.AskToRestart)) { Anchor = TopRight, Position = (-99, -250) });
    }

    private void ShowEndless(GamePage page)
    {
        target = null;
        streakGlow = new();
        // The labels of the previous game were destroyed with the other content.
        scoreLabel = new("Score") { TextSize = 76, Color = Color.White, Size = (380, 90), MinTextSize = 40, Y = -2 };
        bestScoreLabel = new("Best") { TextSize = 38, Color = Color.White, Size = (0, 50) };
        countTween?.Kill();
        targetScore = game.CurrentScore;
        bestScore = UPlayerPrefs.GetInt(PrefKeys.BlockBestScore);
        content.Add(new ScaledWidgets(streakGlow) { Anchor = Top, Y = -240 });
        content.Add(new ScaledWidgets(CreateButton("Settings", "ui/gear", page.ClickClose)) { Anchor = TopLeft, Position = (99, -99) });
        content.Add(new ScaledWidgets(CreateButton("Restart", "ui/refresh", page.AskToRestart)) { Anchor = TopRight, Position = (-99, -99) });
        var bestScoreRow = new Row
        {
            Spacing = 10, FitWidth = true, FitHeight = true,
            Children = [new Panel { Picture = "ui/icon-crown", Size = (48, 48) }, bestScoreLabel],
        };
        content.Add(new ScaledWidgets(bestScoreRow) { Anchor = Top, Y = -99 });
        content.Add(new ScaledWidgets(new Panel("Plate") { Picture = "ui/bar", Size = (400, 104), Children = [scoreLabel] }) { Anchor = Top, Y = -240 });
        ShowScore(game.CurrentScore);
        streakGlow.Show(game.StreakTimes);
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

/// <summary>Displays the target of a level, and how much of it is reached.</summary>
public interface ITargetView
{
    void Refresh();
}

public static class TargetView
{
    public static ITargetView Create(GameMode mode) => mode switch
    {
        GameMode_Journey_AchieveScore score => new UIAchieveScore(score),
        GameMode_Journey_CollectProp gems => new UICollectProp(gems),
        GameMode_Journey_EraseCellsCount cells => new UIEraseCells(cells),
        _ => throw new ArgumentException($"{mode.ModeType} has no target"),
    };
}

/// <summary>A bar that shows the progress towards a score.</summary>
public sealed class UIAchieveScore : Panel, ITargetView
{
    private readonly GameMode_Journey_AchieveScore mode;
    private readonly Meter progressBar = new() { Size = (330, 34), Y = -16 };
    private readonly Label text = new("Text") { TextSize = 32, Color = Color.White, Y = 20 };
    private int shownScore;
    private Tween? countTween;

    public UIAchieveScore(GameMode_Journey_AchieveScore mode)
    {
        this.mode = mode;
        Name = "AchieveScore";
        Picture = "ui/bar";
        Size = (400, 96);
        Add(progressBar);
        Add(text);
        Show(0);
    }

    public void Refresh()
    {
        countTween?.Kill();
        countTween = this.TweenValue(shownScore, (int)Math.Round(Math.Min(mode.Progress, 1) * mode.Target), 0.2f, Show);
    }

    private void Show(float score)
    {
        shownScore = (int)score;
        progressBar.Value = score / mode.Target;
        text.Text = string.Create(CultureInfo.InvariantCulture, $"{shownScore:N0} / {mode.Target:N0}");
    }
}

/// <summary>Shows a counter for each kind of gem that the level asks for.</summary>
public sealed class UICollectProp : Panel, ITargetView
{
    private readonly List<UICollectItem> counters = [];

    public UICollectProp(GameMode_Journey_CollectProp mode)
    {
        Name = "CollectProp";
        Picture = "ui/bar";
        var row = Add(new Row { Anchor = Engine.Anchor.Fill, Spacing = 14 });
        foreach (var (kind, count) in mode.Target.Index())
            if (count > 0) counters.Add(row.Add(new UICollectItem(mode, kind)));
        Size = (60 + 132 * counters.Count, 78);
    }

    public bool IsCollecting => counters.Exists(static item => item.IsCollecting);

    public UICollectItem? ExpectGem(CellAnnexe gem)
    {
        var item = counters.Find(item => item.Kind == (int)gem - 1);
        item?.ExpectGem();
        return item;
    }

    public void Highlight() => counters.ForEach(static item => item.Highlight());
    public void Refresh() => counters.ForEach(static item => item.Refresh());
}

/// <summary>The counter for a kind of gem. It is updated when all flying gems have arrived.</summary>
public sealed class UICollectItem : Node
{
    private readonly GameMode_Journey_CollectProp mode;
    private readonly Panel icon = new("Icon") { Size = (58, 58), X = -28 };
    private readonly Label countLabel = new("Count") { TextSize = 38, Color = Color.White, Size = (60, 50), MinTextSize = 20, X = 30 };
    private readonly Panel completeBadge = new("Complete")
    {
        Picture = "ui/badge-green", Size = (46, 44), X = 30, Active = false,
        Children = [new Panel { Picture = "ui/check", Size = (26, 26), Y = 1 }],
    };
    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Lifetime = (0.3f, 0.6f), Speed = (80, 260), Drag = 2, Spin = (-200, 200), ParticleSize = (16, 40),
        Tints = ["#ffffff", "#fff0a8", "#ffd4ec"], SizesOverLifetime = [0.4f, 1, 0], X = -28,
    };

    public UICollectItem(GameMode_Journey_CollectProp mode, int kind)
    {
        this.mode = mode;
        Name = $"Gem{kind + 1}";
        Size = (118, 70);
        Kind = kind;
        icon.Picture = Cell.GetGemSprite((CellAnnexe)(kind + 1));
        foreach (var part in new Node[] { icon, countLabel, completeBadge, sparks }) Add(part);
        Refresh();
    }

    /// <summary>The index in <see cref="GameMode_Journey_CollectProp.Target"/>.</summary>
    public int Kind { get; }

    /// <summary>The number of gems that are flying to this counter.</summary>
    public int FlyingCount { get; private set; }

    public bool IsCollecting => FlyingCount > 0;

    public void ExpectGem() => FlyingCount++;

    public void OnGemLanded()
    {
        FlyingCount--;
        if (FlyingCount > 0) return;
        Sound.Instance?.Play(Sound.Block.GemCollect, 1);
        Highlight();
        Refresh();
    }

    public void Highlight()
    {
        sparks.Burst(12);
        icon.PunchScale((0.35f, 0.35f), 0.4f, 2);
    }

    public void Refresh()
    {
        if (!IsCollecting) SetCount(mode.Target[Kind] - mode.Current[Kind]);
    }

    private void SetCount(int count)
    {
        icon.Alpha = count > 0 ? 1 : 0.5f;
        countLabel.Active = count > 0;
        completeBadge.Active = count <= 0;
        countLabel.SetNumber(Math.Max(count, 0));
    }
}

/// <summary>Shows the number of cleared cells, the target, and the number of remaining pieces.</summary>
public sealed class UIEraseCells : Panel, ITargetView
{
    private readonly GameMode_Journey_EraseCellsCount mode;
    private readonly Label countLabel = new("Count") { TextSize = 36, Color = Color.White, Size = (130, 50), MinTextSize = 20 },
        piecesLeftLabel = new("Residue") { TextSize = 36, Color = Color.White, Size = (60, 50) };

    public UIEraseCells(GameMode_Journey_EraseCellsCount mode)
    {
        this.mode = mode;
        Name = "EraseCells";
        Picture = "ui/bar";
        Size = (430, 78);
        Add(new Row
        {
            Anchor = Engine.Anchor.Fill, Spacing = 12,
            Children = [
                new Panel { Picture = Cell.GetCellSprite(mode.PieceColor!.Value), Size = (54, 54) }, countLabel,
                new Panel { Size = (3, 44), Color = Color.White.Fade(0.3f) }, new Panel { Picture = "ui/icon-puzzle", Size = (50, 50) }, piecesLeftLabel,
            ],
        });
    }

    public void Refresh()
    {
        countLabel.Text = $"{Math.Min(mode.Current, mode.Target)}/{mode.Target}";
        piecesLeftLabel.SetNumber(mode.ResiduePuzzles);
    }
}
