namespace Quillet.Game;

/// <summary>The board of the newest classic level while a tournament is running. Every word that the player finds earns a star, also bonus words.</summary>
public sealed class WeekRankGame : ClassicGame
{
    public WeekRankStarComp starComp { get; } = WeekRankStarComp.Create();

    /// <summary>The player's stars and rank in the tournament before the level was won.</summary>
    public (int Stars, int Rank) StandingBeforeWin { get; private set; }

    private static WeekendRankManager Tournament => AppFacade.Instance.GetWeekendRankManager;
    private static IntPrefData Stars => Data.LevelData.LevelProgressStar;

    public override void Restart()
    {
        // If the words that the player has found were saved, the stars for them are kept. Otherwise the level begins again without stars.
        if (SavedProgress.Length == 0) Stars.Value = 0;
        starComp.WonStars = 0;
        base.Restart();
        starComp.UpdateContent();
    }

    protected override void OnWordsFound(int count)
    {
        if (!_isLastLevel || count == 0 || !AddStars(count)) return;
        // "Answers"
        Tournament.logInfo($"答案{count}");
        starComp.AddStar(newFindWordList[^1].cellList[^1].Node, count);
    }

    /// <summary>
    /// Adds the level's stars to the player's total in the tournament. This happens at once, because the tournament may end before the win dialog opens. If the
    /// upload fails, the next one includes these stars.
    /// </summary>
    public override void GameComplete()
    {
        base.GameComplete();
        var totalStars = Data.WeekendRankData.Star;
        StandingBeforeWin = (totalStars.Value, Tournament.GetLocalRankIndex());
        if (!Data.WeekendRankData.IsDuringRank.Value) return;
        starComp.WonStars = Stars.Value;
        totalStars.Value += Stars.Value;
        Stars.Value = 0;
        Tournament.UploadRecord();
    }

    protected override void OnNewBonusWord(string word)
    {
        base.OnNewBonusWord(word);
        if (!AddStars(1)) return;
        // "Bonus word"
        Tournament.logInfo($"额外词{word}");
        starComp.UpdateContent();
    }

    protected override void OnCreate() => EventDispatcher.AddEventListener(GlobalEvents.WeekendRankStateChanged, starComp.UpdateContent);

    /// <summary>Adds stars to those of the current level. Returns false if the tournament has ended, which can happen during a level.</summary>
    private static bool AddStars(int stars)
    {
        if (!Data.WeekendRankData.IsDuringRank.Value) return false;
        Stars.Value += stars;
        return true;
    }
}
