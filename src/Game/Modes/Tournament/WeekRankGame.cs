namespace Quillet.Game;

/// <summary>The board of the newest level while a tournament runs. Each word that is found there brings a star.</summary>
public sealed class WeekRankGame : ClassicGame
{
    public WeekRankStarComp starComp { get; } = WeekRankStarComp.Create();

    /// <summary>With how many stars, and at which place, the player stood when the level was won.</summary>
    public (int Stars, int Place) StandingBeforeWin { get; private set; }

    private static WeekendRankManager Tournament => AppFacade.Instance.GetWeekendRankManager;
    private static IntPrefData Stars => Data.LevelData.LevelProgressStar;

    public override void Restart()
    {
        // Stars belong to words that were found, and are kept and lost with them.
        if (SavedProgress.Length == 0) Stars.Value = 0;
        starComp.WonStars = 0;
        base.Restart();
        starComp.UpdateContent();
    }

    protected override void OnWordsFound(int count)
    {
        if (!_isLastLevel || count == 0 || !Earn(count)) return;
        Tournament.logInfo($"答案{count}");
        starComp.AddStar(newFindWordList[^1].cellList[^1].Node, count);
    }

    /// <summary>
    /// The level's stars count from its last word on: when its card comes, the tournament can be over. Those that the service doesn't hear
    /// of now go with the next.
    /// </summary>
    public override void GameComplete()
    {
        base.GameComplete();
        var total = Data.WeekendRankData.Star;
        StandingBeforeWin = (total.Value, Tournament.GetLocalRankIndex());
        if (!Data.WeekendRankData.IsDuringRank.Value) return;
        total.Value += starComp.WonStars = Stars.Value;
        Stars.Value = 0;
        Tournament.UploadRecord();
    }

    protected override void OnNewBonusWord(string word)
    {
        base.OnNewBonusWord(word);
        if (!Earn(1)) return;
        Tournament.logInfo($"额外词{word}");
        starComp.UpdateContent();
    }

    protected override void OnCreate() => EventDispatcher.AddEventListener(GlobalEvents.WeekendRankStateChanged, starComp.UpdateContent);

    /// <summary>They are the player's at once, and seen to fly later. A tournament can end in the middle of a level.</summary>
    private static bool Earn(int stars)
    {
        if (!Data.WeekendRankData.IsDuringRank.Value) return false;
        Stars.Value += stars;
        return true;
    }
}
