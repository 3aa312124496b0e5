using System.Globalization;
using static Quillet.Engine.Anchor;

namespace Quillet.Game.Blocks;

/// <summary>Above the board: the way out, the level and its targets, or the score of the endless game.</summary>
public sealed class UITopRoot : Node
{
    /// <summary>A move's own points count up first; what its lines bring follows after a moment.</summary>
    private const float CountTime = 0.2f, BonusPause = 0.8f, BonusTime = 0.3f;

    private readonly Node content = new("Content") { Anchor = Fill };
    private Label score = null!, best = null!;
    private GameManager game = null!;
    private ITargetView? target;
    private UIStreakColumn? effectColumn;
    private int shown, aim, mBestScore;
    private Tween? counting;

    public UITopRoot()
    {
        (Name, Anchor, Pivot, Size) = ("TopRoot", TopRow, (0.5f, 1), (0, 360));
        Add(content);
    }

    public void Show(GamePage page, GameManager newGame, LevelRun run)
    {
        game = newGame;
        content.DestroyChildrenNow();
        if (run.LevelConfig is null) ShowEndless(page);
        else
        {
            target = TargetView.Create(game.CurrentGameMode);
            var back = new Button
            {
                Name = "Back", Picture = Theme.Blue.Square, Size = (92, 92), Click = page.ClickClose,
                Children = [new Panel { Picture = "ui/pause", Size = (44, 44), Y = 4 }],
            };
            content.Add(new ScaledWidgets(back) { Anchor = TopLeft, Position = (99, -99) });
            content.Add(new ScaledWidgets(new Caption($"Level {run.Level}", 44, Theme.Blue)) { Anchor = Top, Y = -99 });
            content.Add(new ScaledWidgets(CoinBalance.CreateShopButton()) { Anchor = TopRight, Position = (-177, -99) });
            content.Add(new ScaledWidgets((Node)target) { Anchor = Top, Y = -250 });
            content.Add(new ScaledWidgets(Round("Restart", "ui/refresh", page.AskToRestart)) { Anchor = TopRight, Position = (-99, -250) });
        }
        if (!PlatformUtil.GetAppIsRelease(true)) ShowEnds();
        Refresh();
    }

    /// <summary>With the move, not one late. Gems that are still flying count when they land.</summary>
    public void Refresh()
    {
        target?.Refresh();
        if (target is not null || game.CurrentScore == aim) return;
        var (score, bonus) = (game.CurrentScore, game.BaseData.AddScoreWhenErase + game.BaseData.AddScoreWhenEraseAll);
        var without = Math.Max(score - bonus, shown);
        aim = score;
        counting?.Kill();
        var steps = new Sequence(this).Append(this.TweenValue(shown, without, CountTime, Count).Ease(Ease.Linear));
        if (bonus > 0) steps.AppendInterval(BonusPause).Append(this.TweenValue(without, score, BonusTime, Count).Ease(Ease.Linear));
        counting = steps;
        effectColumn!.Show(game.StreakTimes, flares: bonus > 0);
    }

    /// <summary>A round without a line has ended the streak.</summary>
    public void OnStartNewRound() => effectColumn?.Show(game.StreakTimes);

    /// <summary>Whether gems are still on their way to their counters.</summary>
    public bool IsCollecting => target is UICollectProp { IsCollecting: true };

    /// <summary>What a lesson points at.</summary>
    public Node Target => (Node)target!;

    /// <summary>What the level asks for has flown up to here, or is reached.</summary>
    public void ShowTarget()
    {
        Target.PunchScale((0.16f, 0.16f), 0.5f, 2);
        (target as UICollectProp)?.Shine();
    }

    /// <summary>Where a gem flies that was collected just now; none if it isn't asked for.</summary>
    public UICollectItem? ExpectGem(CellAnnexe gem) => (target as UICollectProp)?.ExpectGem(gem);

    /// <summary>Whoever works on the game wins or loses with a press. What has no end can't be won.</summary>
    private void ShowEnds()
    {
        var ends = new Row { FitWidth = true, FitHeight = true, Spacing = 6, Children = [End("Lose", "ui/close", false)] };
        if (target is not null) ends.Add(End("Win", "ui/check", true));
        content.Add(new ScaledWidgets(ends) { Anchor = TopLeft, Position = (99, -250) });

        Button End(string name, Picture sign, bool success) => new()
        {
            Name = name, Picture = Theme.Grey.Square, Icon = sign, IconSize = 26, Size = (56, 56), Click = () => game.FinishGame(success),
        };
    }

    private void ShowEndless(GamePage page)
    {
        target = null;
        effectColumn = new();
        // What stood here before went with the last game.
        score = new("Score") { TextSize = 76, Color = Color.White, Size = (380, 90), MinTextSize = 40, Y = -2 };
        best = new("Best") { TextSize = 38, Color = Color.White, Size = (0, 50) };
        counting?.Kill();
        shown = aim = game.CurrentScore;
        mBestScore = UPlayerPrefs.GetInt(PrefKeys.BlockBestScore);
        content.Add(new ScaledWidgets(effectColumn) { Anchor = Top, Y = -240 });
        content.Add(new ScaledWidgets(Round("Settings", "ui/gear", page.ClickClose)) { Anchor = TopLeft, Position = (99, -99) });
        content.Add(new ScaledWidgets(Round("Restart", "ui/refresh", page.AskToRestart)) { Anchor = TopRight, Position = (-99, -99) });
        var record = new Row
        {
            Spacing = 10, FitWidth = true, FitHeight = true,
            Children = [new Panel { Picture = "ui/icon-crown", Size = (48, 48) }, best],
        };
        content.Add(new ScaledWidgets(record) { Anchor = Top, Y = -99 });
        content.Add(new ScaledWidgets(new Panel("Plate") { Picture = "ui/bar", Size = (400, 104), Children = [score] }) { Anchor = Top, Y = -240 });
        Count(shown);
        effectColumn.Show(game.StreakTimes);
    }

    private void Count(float value)
    {
        shown = (int)MathF.Round(value);
        score.SetNumber(shown, "N0");
        best.SetNumber(Math.Max(mBestScore, shown), "N0");
    }

    private static Button Round(string name, Picture sign, Action click) =>
        new() { Name = name, Picture = Theme.Blue.Square, Size = (92, 92), Click = click, Children = [new Panel { Picture = sign, Size = (48, 48), Y = 4 }] };
}

/// <summary>What a level asks for, and how much of it is done.</summary>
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

/// <summary>A bar that fills up to the score.</summary>
public sealed class UIAchieveScore : Panel, ITargetView
{
    private readonly GameMode_Journey_AchieveScore mode;
    private readonly Meter currSlider = new() { Size = (330, 34), Y = -16 };
    private readonly Label text = new("Text") { TextSize = 32, Color = Color.White, Y = 20 };
    private int mCurrentScore;
    private Tween? counting;

    public UIAchieveScore(GameMode_Journey_AchieveScore mode)
    {
        (this.mode, Name, Picture, Size) = (mode, "AchieveScore", "ui/bar", (400, 96));
        Add(currSlider);
        Add(text);
        Show(0);
    }

    public void Refresh()
    {
        counting?.Kill();
        counting = this.TweenValue(mCurrentScore, (int)Math.Round(Math.Min(mode.Progress, 1) * mode.Target), 0.2f, Show);
    }

    private void Show(float score)
    {
        mCurrentScore = (int)score;
        currSlider.Value = score / mode.Target;
        text.Text = string.Create(CultureInfo.InvariantCulture, $"{mCurrentScore:N0} / {mode.Target:N0}");
    }
}

/// <summary>A counter for each kind of gem.</summary>
public sealed class UICollectProp : Panel, ITargetView
{
    private readonly List<UICollectItem> CollectItems = [];

    public UICollectProp(GameMode_Journey_CollectProp mode)
    {
        (Name, Picture) = ("CollectProp", "ui/bar");
        var row = Add(new Row { Anchor = Engine.Anchor.Fill, Spacing = 14 });
        foreach (var (kind, count) in mode.Target.Index())
            if (count > 0) CollectItems.Add(row.Add(new UICollectItem(mode, kind)));
        Size = (60 + 132 * CollectItems.Count, 78);
    }

    public bool IsCollecting => CollectItems.Exists(static item => item.IsCollecting);

    public UICollectItem? ExpectGem(CellAnnexe gem)
    {
        var item = CollectItems.Find(item => item.Kind == (int)gem - 1);
        item?.ExpectGem();
        return item;
    }

    public void Shine() => CollectItems.ForEach(static item => item.Shine());
    public void Refresh() => CollectItems.ForEach(static item => item.Refresh());
}

/// <summary>Counts the gems of a kind when the last one that flies has landed.</summary>
public sealed class UICollectItem : Node
{
    private readonly GameMode_Journey_CollectProp mode;
    private readonly Panel IconImage = new("Icon") { Size = (58, 58), X = -28 };
    private readonly Label CountText = new("Count") { TextSize = 38, Color = Color.White, Size = (60, 50), MinTextSize = 20, X = 30 };
    private readonly Panel Complete = new("Complete")
    {
        Picture = "ui/badge-green", Size = (46, 44), X = 30, Active = false,
        Children = [new Panel { Picture = "ui/check", Size = (26, 26), Y = 1 }],
    };
    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Lifetime = (0.3f, 0.6f), Speed = (80, 260), Drag = 2, Spin = (-200, 200), PieceSize = (16, 40),
        Tints = ["#ffffff", "#fff0a8", "#ffd4ec"], SizesOverLifetime = [0.4f, 1, 0], X = -28,
    };

    public UICollectItem(GameMode_Journey_CollectProp mode, int kind)
    {
        (this.mode, Name, Size, Kind) = (mode, $"Gem{kind + 1}", (118, 70), kind);
        IconImage.Picture = Cell.GetGemSprite((CellAnnexe)(kind + 1));
        foreach (var part in new Node[] { IconImage, CountText, Complete, sparks }) Add(part);
        Refresh();
    }

    public int Kind { get; }
    /// <summary>How many are on their way.</summary>
    public int FlyingCount { get; private set; }
    public bool IsCollecting => FlyingCount > 0;

    public void ExpectGem() => FlyingCount++;

    public void OnGemLanded()
    {
        if (--FlyingCount > 0) return;
        Sound.instance?.Play(Sound.Block.GemCollect, 1);
        Shine();
        Refresh();
    }

    public void Shine()
    {
        sparks.Burst(12);
        IconImage.PunchScale((0.35f, 0.35f), 0.4f, 2);
    }

    public void Refresh()
    {
        if (!IsCollecting) SetCount(mode.Target[Kind] - mode.Current[Kind]);
    }

    private void SetCount(int count)
    {
        IconImage.Alpha = count > 0 ? 1 : 0.5f;
        (CountText.Active, Complete.Active) = (count > 0, count <= 0);
        CountText.SetNumber(Math.Max(count, 0));
    }
}

/// <summary>How many squares went, of how many, and the pieces that are left for it.</summary>
public sealed class UIEraseCells : Panel, ITargetView
{
    private readonly GameMode_Journey_EraseCellsCount mode;
    private readonly Label count = new("Count") { TextSize = 36, Color = Color.White, Size = (130, 50), MinTextSize = 20 },
        residue = new("Residue") { TextSize = 36, Color = Color.White, Size = (60, 50) };

    public UIEraseCells(GameMode_Journey_EraseCellsCount mode)
    {
        (this.mode, Name, Picture, Size) = (mode, "EraseCells", "ui/bar", (430, 78));
        Add(new Row
        {
            Anchor = Engine.Anchor.Fill, Spacing = 12,
            Children = [
                new Panel { Picture = Cell.GetCellSprite(mode.PieceColor!.Value), Size = (54, 54) }, count,
                new Panel { Size = (3, 44), Color = Color.White.Fade(0.3f) }, new Panel { Picture = "ui/icon-puzzle", Size = (50, 50) }, residue,
            ],
        });
    }

    public void Refresh()
    {
        count.Text = $"{Math.Min(mode.Current, mode.Target)}/{mode.Target}";
        residue.SetNumber(mode.ResiduePuzzles);
    }
}
