namespace Quillet.Game;

/// <summary>The board of the newest classic level while a tournament runs. Every word that is found, on the board or as a bonus word, earns a star.</summary>
public sealed class WeekRankGame : ClassicGame
{
    public WeekRankStarComp starComp { get; } = WeekRankStarComp.Create();

    /// <summary>The player's stars and rank in the tournament before the level was won.</summary>
    public (int Stars, int Rank) StandingBeforeWin { get; private set; }

    private static WeekendRankManager Tournament => AppFacade.Instance.GetWeekendRankManager;
    private static IntPrefData Stars => Data.LevelData.LevelProgressStar;

    public override void Restart()
    {
        // The level's stars are kept as long as the words that earned them. Without saved words, the level starts anew.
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
    /// Adds the level's stars to the tournament's total. This happens at once, since the tournament may be over when the win dialog opens. If the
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

    /// <summary>Adds stars to those of the level. Returns false if no tournament runs, since it can end in the middle of a level.</summary>
    private static bool AddStars(int stars)
    {
        if (!Data.WeekendRankData.IsDuringRank.Value) return false;
        Stars.Value += stars;
        return true;
    }
}
