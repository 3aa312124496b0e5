using System.Globalization;

namespace Quillet.Game;

/// <summary>
/// Stores the player's points in the current level, separately for each play mode, and the total score. Repeating a level earns no points.
/// </summary>
public sealed partial class ScoreData : IData
{
    private const int MaxComboPoints = 6;
    private const int MinUserIdLength = 3;

    /// <summary>Bonus words with more letters than this earn no points.</summary>
    private const int MaxBonusWordLength = 7;

    private int totalScore = CPlayerPrefs.GetInt(PrefKeys.AllPlayerScore, CPlayerPrefs.GetInt(PrefKeys.PlayerLastAllScore));

    /// <summary>The points in the current level of the word game.</summary>
    public int Score { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerScore, field = value); } = CPlayerPrefs.GetInt(PrefKeys.PlayerScore);

    /// <summary>The points in the current daily puzzle.</summary>
    public int DailyScore { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerScoreDaily, field = value); } = CPlayerPrefs.GetInt(PrefKeys.PlayerScoreDaily);

    /// <summary>The points in the current postcard level.</summary>
    public int GoldPigScore { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerScoreGoldPig, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PlayerScoreGoldPig);

    /// <summary>The points in the current garden level. Not stored, so they are lost when the game is closed.</summary>
    public int ButterflyScore { get; set; }

    /// <summary>The points in the current level of the play mode that is open now. Most modes use one of the properties above.</summary>
    public int PlayerScore
    {
        get => PlayMode.Current.Points;
        set => PlayMode.Current.Points = value;
    }

    /// <summary>The total score. Setting it also updates quests and the ranking.</summary>
    public int All_PlayerScore
    {
        get => totalScore;
        set
        {
            LastAllScore = totalScore;
            StoreTotal(value);
            AppFacade.Instance.GetEventQuestManager.OrNull()?.AddItemNum(Const.EventQuestType.SCORE, value - LastAllScore);
            Data.RankData.UpLoadInfos(forceUpload: false);
        }
    }

    /// <summary>The total score before its last change.</summary>
    public int LastAllScore { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerLastAllScore, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PlayerLastAllScore, CPlayerPrefs.GetInt(PrefKeys.AllPlayerScore));

    public void Initilize() { }

    /// <summary>Sets the points in the current level of the word game.</summary>
    public void SetPlayerScore(int score) => Score = score;

    public void ClearScore() => PlayerScore = 0;
    public void AddWordPoint() => PlayerScore++;

    /// <summary>Adds points when the player has found several words in a row without a mistake.</summary>
    public void AddComboPoints(int combo)
    {
        if (PlayMode.Current.HasComboPoints) PlayerScore += Math.Min(combo, MaxComboPoints);
    }

    /// <summary>Adds points for a bonus word. The longer the word, the more points.</summary>
    public void ExtraWord(string word)
    {
        if (word.Length <= MaxBonusWordLength) PlayerScore += Math.Max(word.Length - 2, 1);
    }

    /// <summary>Replaces the total score by the one from a saved game. Points that the ranking hasn't received yet are still uploaded.</summary>
    public void SyncScore(int score)
    {
        var ranking = Data.RankData;
        var hasUploadedScore = int.TryParse(ranking.PreviousScore, CultureInfo.InvariantCulture, out var uploadedScore);
        var pendingPoints = hasUploadedScore ? totalScore - uploadedScore : 0;
        ranking.PreviousScore = $"{Math.Max(score - pendingPoints, 0)}";
        // The Chinese word means "synchronised".
        Data.ProcessData.rankUploadInfo += $"同步{pendingPoints},";
        StoreTotal(score);
        ranking.UpLoadInfos(forceUpload: false);
    }

    /// <summary>Uploads the player's total score, so that friends can see it.</summary>
    public void UploadTotal()
    {
        var isSignedIn = AppFacade.Instance.GetFaceBookManager.OrNull()?.IsFacebookLoggedIn() == true;
        if (!isSignedIn || Data.FireBaseData.FBUserID.Length < MinUserIdLength) return;
        AppFacade.Instance.GetFireBaseManager.OrNull()?.UploadScore($"{totalScore}");
    }

    private void StoreTotal(int value)
    {
        totalScore = value;
        CPlayerPrefs.SetInt(PrefKeys.AllPlayerScore, value);
        UploadTotal();
    }
}
