namespace Quillet.Game;

// This part contains values for reports: what has been reported already, and what is reported about this player.
public sealed partial class PlayerData
{
    private const string NeedReportKey = "user_need_report";
    private const int Undecided = -1;

    /// <summary>The probability that detailed reports are sent is compared with a random number from 1 to this number.</summary>
    private const int ProbabilityScale = 10000;

    /// <summary>The value of <see cref="NeedReport"/>. Null until it is first needed.</summary>
    private bool? needReport;

    /// <summary>The names of one-time events that have been reported already, each followed by a comma.</summary>
    public string PlayerPreserve { get; set => CPlayerPrefs.SetString(PrefKeys.PlayerPreserve, field = value); } = ReadText(PrefKeys.PlayerPreserve);

    public string AdUserGroup { get; set => UPlayerPrefs.SetString(PrefKeys.AdUserGroup, field = value); } =
        UPlayerPrefs.GetString(PrefKeys.AdUserGroup);

    public bool ReportedBaseData { get; set => UPlayerPrefs.SetBool(PrefKeys.BQReportedBaseData, field = value); } =
        UPlayerPrefs.GetBool(PrefKeys.BQReportedBaseData, false);

    public bool ReportedInitialValue { get; set => UPlayerPrefs.SetBool(PrefKeys.BQReportedInitialValue, field = value); } =
        UPlayerPrefs.GetBool(PrefKeys.BQReportedInitialValue, false);

    public bool ReportedTagChangeValue { get; set => UPlayerPrefs.SetBool(PrefKeys.BQReportedTagChangeValue, field = value); } =
        UPlayerPrefs.GetBool(PrefKeys.BQReportedTagChangeValue, false);

    public string FaqReportFbbaseDataFBId { get; set => UPlayerPrefs.SetString(PrefKeys.BQFBBaseDataFbId, field = value); } =
        UPlayerPrefs.GetString(PrefKeys.BQFBBaseDataFbId);

    /// <summary>Whether detailed reports about this player are sent. For new players, chance decides this once. For all others, it is false.</summary>
    public bool NeedReport => needReport ??= ReadNeedReport() ?? DecideNeedReport();

    /// <summary>Whether the player's first rewarded video is reported. Only true for new players, who were in the first level when this was decided.</summary>
    public bool NeedReportFirstVideoShow
    {
        get
        {
            const string key = "user_need_report_rewardvideo_first";
            if (UPlayerPrefs.GetInt(key, Undecided) < 0) UPlayerPrefs.SetBool(key, DataHepler.IsNewPlayer());
            return UPlayerPrefs.GetBool(key, false);
        }
    }

    /// <summary>The prices and rewards for the player's test group, as JSON from the server. Empty until the server has sent them.</summary>
    public string EconomicConfigData
    {
        get
        {
            if (field == "" && Data.BusinessData.EconomicIsAready) EconomicConfigData = EconomicServerEntities.CreateJson();
            return field;
        }
        set => UPlayerPrefs.SetString(PrefKeys.EconomicConfigData, field = value);
    } = UPlayerPrefs.GetString(PrefKeys.EconomicConfigData);

    /// <summary>Returns the stored value of <see cref="NeedReport"/>; null if nothing is stored yet.</summary>
    private static bool? ReadNeedReport()
    {
        var stored = UPlayerPrefs.GetInt(NeedReportKey, Undecided);
        // "Stored decision about the reports"
        KeelLog.Log.Info("缓存上报状态 report=" + stored);
        return stored is 0 or 1 ? stored == 1 : null;
    }

    private bool DecideNeedReport()
    {
        var isChosen = false;
        if (LoginDays < 1 && Data.SourceData is { } server) isChosen = DrawNeedReport(server.ReportProbability);
        // "No reports for old players"
        else KeelLog.Log.Info("老用户不上报");
        UPlayerPrefs.SetBool(NeedReportKey, isChosen);
        return isChosen;
    }

    private static bool DrawNeedReport(float probability)
    {
        var randomNumber = Stage.Random.Between(1, ProbabilityScale);
        var isChosen = probability * ProbabilityScale >= randomNumber;
        // "Decided whether to report"
        KeelLog.Log.Info($"分配是否上报 report={(isChosen ? 1 : 0)}----{randomNumber}/{ProbabilityScale} by {probability}");
        return isChosen;
    }
}
