namespace Quillet.Game.Blocks;

/// <summary>
/// Displays the score of the endless game. After each piece, the score first counts up by the points for the piece, and after a pause by the points for
/// cleared lines.
/// </summary>
public sealed class EndlessScore : Panel
{
    private const float CountDuration = 0.2f, BonusDelay = 0.8f, BonusCountDuration = 0.3f;

    private readonly GameManager game;
    private readonly int earlierBestScore = EndlessGameStore.BestScore;
    private readonly Label scoreLabel = new("Score") { TextSize = 76, Color = Color.White, Size = (380, 90), MinTextSize = 40, Y = -2 };
    private readonly Label bestScoreLabel = new("Best") { TextSize = 38, Color = Color.White, Size = (0, 50) };

    private int shownScore;

    /// <summary>The player's actual score. The displayed score counts up until it reaches this value.</summary>
    private int targetScore;

    private Tween? countTween;

    public EndlessScore(GameManager game) : base("Plate")
    {
        this.game = game;
        Picture = "ui/bar";
        Size = (400, 104);
        Add(scoreLabel);
        BestScoreRow = new()
        {
            Spacing = 10, FitWidth = true, FitHeight = true,
            Children = [new Panel { Picture = "ui/icon-crown", Size = (48, 48) }, bestScoreLabel],
        };
        targetScore = game.CurrentScore;
        ShowScore(targetScore);
    }

    /// <summary>Displays the best score, including the current game. The caller adds it to the page.</summary>
    public Row BestScoreRow { get; }

    /// <summary>A glow that appears during a streak. The caller adds it to the page, behind the score.</summary>
    public StreakGlow Glow { get; } = new();

    /// <summary>Updates the glow at the start of a round. It disappears if no line was cleared in the last round.</summary>
    public void UpdateGlow() => Glow.Show(game.StreakTimes);

    /// <summary>Updates the score after the player has placed a piece.</summary>
    public void Refresh()
    {
        if (game.CurrentScore == targetScore) return;
        targetScore = game.CurrentScore;
        var bonus = game.BaseData.AddScoreWhenErase + game.BaseData.AddScoreWhenEraseAll;
        var scoreBeforeBonus = Math.Max(targetScore - bonus, shownScore);
        countTween?.Kill();
        var sequence = new Sequence(this).Append(this.TweenValue(shownScore, scoreBeforeBonus, CountDuration, ShowScore).Ease(Ease.Linear));
        if (bonus > 0)
        {
            var bonusTween = this.TweenValue(scoreBeforeBonus, targetScore, BonusCountDuration, ShowScore).Ease(Ease.Linear);
            sequence.AppendInterval(BonusDelay).Append(bonusTween);
        }
        countTween = sequence;
        Glow.Show(game.StreakTimes, shouldFlare: bonus > 0);
    }

    private void ShowScore(float value)
    {
        shownScore = (int)MathF.Round(value);
        scoreLabel.SetNumber(shownScore, "N0");
        bestScoreLabel.SetNumber(Math.Max(earlierBestScore, shownScore), "N0");
    }
}
