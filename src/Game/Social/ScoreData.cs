using System.Globalization;

namespace Quillet.Game;

/// <summary>
/// The player's points: those of the level in play, apart for each mode, and the sum of all levels that were won. An older
/// level that is played again earns none.
/// </summary>
public sealed class ScoreData : IData
{
    private const int MostForACombo = 6;
    private const int ForAStar = 3;
    private const int ShortestUserId = 3;
    private const int LongestWord = 7;

    private int m_All_PlayerScore = CPlayerPrefs.GetInt(PrefKeys.AllPlayerScore, CPlayerPrefs.GetInt(PrefKeys.PlayerLastAllScore));

    // Of the level in play
    public int Score { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerScore, field = value); } = CPlayerPrefs.GetInt(PrefKeys.PlayerScore);
    public int DailyScore { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerScoreDaily, field = value); } = CPlayerPrefs.GetInt(PrefKeys.PlayerScoreDaily);
    public int GoldPigScore { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerScoreGoldPig, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PlayerScoreGoldPig);
    /// <summary>Lost when the game ends.</summary>
    public int ButterflyScore { get; set; }

    /// <summary>The sum before its latest change.</summary>
    public int LastAllScore { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerLastAllScore, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PlayerLastAllScore, CPlayerPrefs.GetInt(PrefKeys.AllPlayerScore));

    /// <summary>The sum. Quests and the ranking hear of each change.</summary>
    public int All_PlayerScore
    {
        get => m_All_PlayerScore;
        set
        {
            LastAllScore = m_All_PlayerScore;
            StoreTotal(value);
            AppFacade.Instance.GetEventQuestManager.OrNull()?.AddItemNum(Const.EventQuestType.SCORE, value - LastAllScore);
            Data.RankData.UpLoadInfos(false);
        }
    }

    /// <summary>The points of the level in play, whatever its mode.</summary>
    public int PlayerScore
    {
        get => PlayMode.Current.Points;
        set => PlayMode.Current.Points = value;
    }

    public void Initilize() { }

    public void SetPlayerScore(int score) => Score = score;
    public void ClearScore() => PlayerScore = 0;
    public void GetOneWord() => PlayerScore++;
    public void GetExtraScores(int score) => PlayerScore += score;
    public void DailyGetAStar() => PlayerScore += ForAStar;
    public void DailyAddStarScore() => PlayerScore += ForAStar;

    /// <summary>For a row of words without a wrong one between them.</summary>
    public void comboword(int combo)
    {
        if (PlayMode.Current.HasComboPoints) PlayerScore += Math.Min(combo, MostForACombo);
    }

    /// <summary>For a bonus word: the longer, the more.</summary>
    public void ExtraWord(string word)
    {
        if (word.Length <= LongestWord) PlayerScore += Math.Max(word.Length - 2, 1);
    }

    /// <summary>Takes on the sum that the cloud knows. What the ranking wasn't told yet stays to be told.</summary>
    public void SyncScore(int score)
    {
        if (int.TryParse(Data.RankData.PreviousScore, CultureInfo.InvariantCulture, out var told))
        {
            var untold = m_All_PlayerScore - told;
            Data.RankData.PreviousScore = score > untold ? $"{score - untold}" : "0";
            Data.ProcessData.rankUploadInfo += $"同步{untold},";
        }
        else
        {
            Data.RankData.PreviousScore = $"{score}";
            Data.ProcessData.rankUploadInfo += "同步0,";
        }
        StoreTotal(score);
        Data.RankData.UpLoadInfos(false);
    }

    /// <summary>Tells friends of the sum.</summary>
    public void UploadTotal()
    {
        if (AppFacade.Instance.GetFaceBookManager.OrNull()?.IsFacebookLoggedIn() == true && Data.FireBaseData.FBUserID.Length >= ShortestUserId)
            AppFacade.Instance.GetFireBaseManager.OrNull()?.UploadScore($"{m_All_PlayerScore}");
    }

    private void StoreTotal(int value)
    {
        m_All_PlayerScore = value;
        CPlayerPrefs.SetInt(PrefKeys.AllPlayerScore, value);
        UploadTotal();
    }
}
