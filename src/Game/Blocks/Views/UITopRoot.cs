using static Quillet.Engine.Anchor;

namespace Quillet.Game.Blocks;

/// <summary>The top of the page. Contains buttons, and the target of the level or the score of the endless game.</summary>
public sealed class UITopRoot : Node
{
    /// <summary>The distance between the middle of a button and the left or right edge of the page.</summary>
    private const float Margin = 99;

    // The heights of the two rows, measured from the upper edge of the page
    private const float FirstRow = -99, SecondRow = -250;

    private readonly Node content = new("Content") { Anchor = Fill };

    /// <summary>Displays the target of the level. Null in the endless game.</summary>
    private TargetView? target;

    /// <summary>Displays the score of the endless game. Null in levels.</summary>
    private EndlessScore? score;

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

    /// <summary>The node that displays the level's target. The tutorial points at it. Not available in the endless game.</summary>
    public Node Target => target!;

    /// <summary>Updates the top of the page for a new game.</summary>
    public void Show(GamePage page, GameManager game, LevelRun run)
    {
        content.DestroyChildrenNow();
        target = null;
        score = null;
        if (run.LevelConfig is null) ShowEndless(page, game);
        else ShowLevel(page, game, run.Level);
        if (!PlatformUtil.GetAppIsRelease(true)) AddTestButtons(game);
        Refresh();
    }

    /// <summary>Updates the target or the score after the player has placed a piece. Gems are only counted when they arrive at their counter.</summary>
    public void Refresh()
    {
        target?.Refresh();
        score?.Refresh();
    }

    public void OnStartNewRound() => score?.UpdateGlow();

    /// <summary>Animates the display of the level's target, to draw the player's attention to it.</summary>
    public void HighlightTarget()
    {
        Target.PunchScale((0.16f, 0.16f), 0.5f, 2);
        (target as UICollectProp)?.Highlight();
    }

    /// <summary>Returns the counter to which a collected gem should fly, or null if the player doesn't have to collect this kind of gem.</summary>
    public UICollectItem? ExpectGem(CellAnnexe gem) => (target as UICollectProp)?.ExpectGem(gem);

    private void ShowLevel(GamePage page, GameManager game, int level)
    {
        target = TargetView.Create(game.CurrentGameMode);
        var back = new Button
        {
            Name = "Back", Picture = Theme.Blue.Square, Size = (92, 92), Click = page.ClickClose,
            Children = [new Panel { Picture = "ui/pause", Size = (44, 44), Y = 4 }],
        };
        AddWidget(back, TopLeft, (Margin, FirstRow));
        AddWidget(new Caption($"Level {level}", 44, Theme.Blue), Top, (0, FirstRow));
        AddWidget(CoinBalance.CreateShopButton(), TopRight, (-177, FirstRow));
        AddWidget(target, Top, (0, SecondRow));
        AddWidget(CreateButton("Restart", "ui/refresh", page.AskToRestart), TopRight, (-Margin, SecondRow));
    }

    private void ShowEndless(GamePage page, GameManager game)
    {
        score = new(game);
        AddWidget(score.Glow, Top, (0, -240));
        AddWidget(CreateButton("Settings", "ui/gear", page.ClickClose), TopLeft, (Margin, FirstRow));
        AddWidget(CreateButton("Restart", "ui/refresh", page.AskToRestart), TopRight, (-Margin, FirstRow));
        AddWidget(score.BestScoreRow, Top, (0, FirstRow));
        AddWidget(score, Top, (0, -240));
        score.UpdateGlow();
    }

    /// <summary>For test builds: adds buttons to win or lose immediately. The endless game can't be won, so it only has one button.</summary>
    private void AddTestButtons(GameManager game)
    {
        var buttons = new Row { FitWidth = true, FitHeight = true, Spacing = 6, Children = [CreateEndButton("Lose", "ui/close", hasWon: false)] };
        if (target is not null) buttons.Add(CreateEndButton("Win", "ui/check", hasWon: true));
        AddWidget(buttons, TopLeft, (Margin, SecondRow));

        Button CreateEndButton(string name, Picture icon, bool hasWon) => new()
        {
            Name = name, Picture = Theme.Grey.Square, Icon = icon, IconSize = 26, Size = (56, 56), Click = () => game.FinishGame(hasWon),
        };
    }

    private void AddWidget(Node widget, Anchor anchor, Vec2 position) =>
        content.Add(new ScaledWidgets(widget) { Anchor = anchor, Position = position });

    private static Button CreateButton(string name, Picture icon, Action click) => new()
    {
        Name = name, Picture = Theme.Blue.Square, Size = (92, 92), Click = click, Children = [new Panel { Picture = icon, Size = (48, 48), Y = 4 }],
    };
}
