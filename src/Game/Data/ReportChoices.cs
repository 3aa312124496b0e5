namespace Quillet.Game;

/// <summary>Decides once for each player which reports are sent, and stores the decisions.</summary>
public static class ReportChoices
{
    private const string DetailsKey = "user_need_report";
    private const string FirstVideoKey = "user_need_report_rewardvideo_first";
    private const int Undecided = -1;

    /// <summary>The probability that detailed reports are sent is compared with a random number from 1 to this number.</summary>
    private const int ProbabilityScale = 10000;

    /// <summary>Returns whether detailed reports about the player are sent. For new players, chance decides this. For all others, it is false.</summary>
    public static bool ShouldSendDetails(int loginDays)
    {
        var stored = UPlayerPrefs.GetInt(DetailsKey, Undecided);
        // "Stored decision about the reports"
        KeelLog.Log.Info("缓存上报状态 report=" + stored);
        if (stored is 0 or 1) return stored == 1;

        var isChosen = false;
        if (loginDays < 1 && Data.SourceData is { } server) isChosen = IsDrawn(server.ReportProbability);
        // "No reports for old players"
        else KeelLog.Log.Info("老用户不上报");
        UPlayerPrefs.SetBool(DetailsKey, isChosen);
        return isChosen;
    }

    /// <summary>Returns whether the player's first rewarded video is reported. This is the case if the player is new when this is decided.</summary>
    public static bool ShouldSendFirstVideo()
    {
        if (UPlayerPrefs.GetInt(FirstVideoKey, Undecided) < 0) UPlayerPrefs.SetBool(FirstVideoKey, DataHepler.IsNewPlayer());
        return UPlayerPrefs.GetBool(FirstVideoKey, false);
    }

    private static bool IsDrawn(float probability)
    {
        var randomNumber = Stage.Random.Between(1, ProbabilityScale);
        var isChosen = probability * ProbabilityScale >= randomNumber;
        // "Decided whether to report"
        KeelLog.Log.Info($"分配是否上报 report={(isChosen ? 1 : 0)}----{randomNumber}/{ProbabilityScale} by {probability}");
        return isChosen;
    }
}
