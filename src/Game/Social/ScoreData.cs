using System.Globalization;

namespace Quillet.Game;

/// <summary>
/// Stores the player's points: those of the current level, separately for each mode, and the total score of all won levels. Playing an older level
/// again earns no points.
/// </summary>
public sealed partial class ScoreData : IData
{
    private const int MaxComboPoints = 6;
    private const int MinUserIdLength = 3;

    /// <summary>Longer bonus words earn no points.</summary>
    private const int MaxBonusWordLength = 7;

    private int totalScore = CPlayerPrefs.GetInt(PrefKeys.AllPlayerScore, CPlayerPrefs.GetInt(PrefKeys.PlayerLastAllScore));

    // Points of the current level
    public int Score { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerScore, field = value); } = CPlayerPrefs.GetInt(PrefKeys.PlayerScore);
    public int DailyScore { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerScoreDaily, field = value); } = CPlayerPrefs.GetInt(PrefKeys.PlayerScoreDaily);
    public int GoldPigScore { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerScoreGoldPig, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PlayerScoreGoldPig);

    /// <summary>The points in gardens. Not stored, so they are lost when the game is closed.</summary>
    public int ButterflyScore { get; set; }

    /// <summary>The total score before its last change.</summary>
    public int LastAllScore { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerLastAllScore, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PlayerLastAllScore, CPlayerPrefs.GetInt(PrefKeys.AllPlayerScore));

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

    /// <summary>The points of the current level in the current mode.</summary>
    public int PlayerScore
    {
        get => PlayMode.Current.Points;
        set => PlayMode.Current.Points = value;
    }

    public void Initilize() { }

    public void SetPlayerScore(int score) => Score = score;
    public void ClearScore() => PlayerScore = 0;
    public void AddWordPoint() => PlayerScore++;

    /// <summary>Adds points for several correct words in a row.</summary>
    public void AddComboPoints(int combo)
    {
        if (PlayMode.Current.HasComboPoints) PlayerScore += Math.Min(combo, MaxComboPoints);
    }

    /// <summary>Adds points for a bonus word. Longer words earn more.</summary>
    public void ExtraWord(string word)
    {
        if (word.Length <= MaxBonusWordLength) PlayerScore += Math.Max(word.Length - 2, 1);
    }

    /// <summary>Replaces the total score by that of a saved game. Points that haven't been uploaded to the ranking yet are uploaded afterwards.</summary>
    public void SyncScore(int score)
    {
        if (int.TryParse(Data.RankData.PreviousScore, CultureInfo.InvariantCulture, out var uploadedScore))
        {
            var pendingPoints = totalScore - uploadedScore;
            Data.RankData.PreviousScore = score > pendingPoints ? $"{score - pendingPoints}" : "0";
            // "Synchronised"
            Data.ProcessData.rankUploadInfo += $"同步{pendingPoints},";
        }
        else
        {
            Data.RankData.PreviousScore = $"{score}";
            Data.ProcessData.rankUploadInfo += "同步0,";
        }
        StoreTotal(score);
        Data.RankData.UpLoadInfos(forceUpload: false);
    }

    /// <summary>Uploads the total score, which friends can see.</summary>
    public void UploadTotal()
    {
        if (AppFacade.Instance.GetFaceBookManager.OrNull()?.IsFacebookLoggedIn() == true && Data.FireBaseData.FBUserID.Length >= MinUserIdLength)
            AppFacade.Instance.GetFireBaseManager.OrNull()?.UploadScore($"{totalScore}");
    }

    private void StoreTotal(int value)
    {
        totalScore = value;
        CPlayerPrefs.SetInt(PrefKeys.AllPlayerScore, value);
        UploadTotal();
    }
}
