using Newtonsoft.Json;

namespace Quillet.Game;

// This part contains values for reports. What is reported about a player is decided once.
public sealed partial class PlayerData
{
    private const int ProbabilityScale = 10000;
    private const string NeedReportKey = "user_need_report";

    /// <summary>The cached value of <see cref="NeedReport"/>. Null until the stored decision has been read.</summary>
    private bool? needReport;

    /// <summary>The names of one-time events that have been reported already, each followed by a comma.</summary>
    public string PlayerPreserve { get; set => CPlayerPrefs.SetString(PrefKeys.PlayerPreserve, field = value); } = ReadText(PrefKeys.PlayerPreserve);

    public string AdUserGroup { get; set => UPlayerPrefs.SetString(PrefKeys.AdUserGroup, field = value); } =
        UPlayerPrefs.GetString(PrefKeys.AdUserGroup);
    public bool ReportedBaseData { get; set => UPlayerPrefs.SetBool(PrefKeys.BQReportedBaseData, field = value); } =
        UPlayerPrefs.GetBool(PrefKeys.BQReportedBaseData, false);
    public bool ReportedInitialValue { get; set => UPlayerPrefs.SetBool(PrefKeys.BQReportedInitialValue, field = value); } =
        UPlayerPrefs.GetBool(PrefKeys.BQReportedInitialValue, false);
    public bool ReportedTagChangeValue
    {
        get => UPlayerPrefs.GetBool(PrefKeys.BQReportedTagChangeValue, false);
        set => UPlayerPrefs.SetBool(PrefKeys.BQReportedTagChangeValue, value);
    }
    public string FaqReportFbbaseDataFBId { get; set => UPlayerPrefs.SetString(PrefKeys.BQFBBaseDataFbId, field = value); } =
        UPlayerPrefs.GetString(PrefKeys.BQFBBaseDataFbId);

    /// <summary>Whether detailed reports about this player are sent. For new players, chance decides this once. For all others, it is false.</summary>
    public bool NeedReport
    {
        get
        {
            needReport ??= ReadNeedReport() ?? DecideNeedReport();
            return needReport.Value;
        }
    }

    /// <summary>Whether the player's first rewarded video is reported. Only true for new players, who were in the first level when this was decided.</summary>
    public bool NeedReportFirstVideoShow
    {
        get
        {
            const string key = "user_need_report_rewardvideo_first";
            var isUndecided = UPlayerPrefs.GetInt(key, -1) < 0;
            if (isUndecided) UPlayerPrefs.SetBool(key, DataHepler.IsNewPlayer());
            return UPlayerPrefs.GetBool(key, false);
        }
    }

    /// <summary>The prices and rewards for the player's test group, as JSON from the server. Empty until the server has sent them.</summary>
    public string EconomicConfigData
    {
        get
        {
            if (field == "" && Data.BusinessData.EconomicIsAready) EconomicConfigData = DescribeEconomy();
            return field;
        }
        set => UPlayerPrefs.SetString(PrefKeys.EconomicConfigData, field = value);
    } = UPlayerPrefs.GetString(PrefKeys.EconomicConfigData);

    /// <summary>Returns the stored value of <see cref="NeedReport"/>; null if nothing is stored yet.</summary>
    private static bool? ReadNeedReport()
    {
        var stored = UPlayerPrefs.GetInt(NeedReportKey, -1);
        // "Stored decision about the reports"
        KeelLog.Log.Info("缓存上报状态 report=" + stored);
        return stored is 0 or 1 ? stored == 1 : null;
    }

    private bool DecideNeedReport()
    {
        var isChosen = DrawNeedReport();
        UPlayerPrefs.SetBool(NeedReportKey, isChosen);
        return isChosen;
    }

    private bool DrawNeedReport()
    {
        if (LoginDays >= 1 || Data.SourceData is not { } server)
        {
            // "No reports for old players"
            KeelLog.Log.Info("老用户不上报");
            return false;
        }
        var randomNumber = Stage.Random.Between(1, ProbabilityScale);
        var isChosen = server.ReportProbability * ProbabilityScale >= randomNumber;
        // "Decided whether to report"
        KeelLog.Log.Info($"分配是否上报 report={(isChosen ? 1 : 0)}----{randomNumber}/{ProbabilityScale} by {server.ReportProbability}");
        return isChosen;
    }

    private string DescribeEconomy()
    {
        var game = Data;
        var economy = new EconomicData
        {
            NormalHint = game.SkillData.EcnomicNormlHint,
            SpecificHint = game.SkillData.EcnomicSpecificHint,
            MultiHint = game.SkillData.EcnomicMultiHint * (IsSubscription ? 2 : 1),
            RewardVideoRatio = game.BusinessData.EcnomicRewardVideoRatio,
            ProductHintIndex = game.BusinessData.EcnomicProductHintIndex,
            ButterflyMoveCoin = game.BusinessData.EconomicButterflyMoveCoin,
        };
        return JsonConvert.SerializeObject(new EconomicServerEntities
        {
            gid = game.BusinessData.EconomicGroupAB,
            data = JsonConvert.SerializeObject(economy),
            code = 200,
        });
    }
}
