using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>Displays the target of a level, and how much of it the player has reached.</summary>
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

/// <summary>A progress bar for levels in which the player must reach a score.</summary>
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

/// <summary>Shows a counter for each kind of gem that the player must collect.</summary>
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

/// <summary>The counter for one kind of gem. Its number changes when all gems that fly to it have arrived.</summary>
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

    /// <summary>The kind of gem, as an index in <see cref="GameMode_Journey_CollectProp.Target"/>.</summary>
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

/// <summary>Shows how many cells the player has cleared, how many are needed, and how many pieces are left.</summary>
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
