using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>What reports need to know, and what was decided about them once.</summary>
public sealed partial class PlayerData
{
    private const int ProbabilityScale = 10000;

    private int needReport = -1;

    /// <summary>The points that are reported once only, each followed by a comma.</summary>
    public string PlayerPreserve { get; set => CPlayerPrefs.SetString(PrefKeys.PlayerPreserve, field = value); } = Text(PrefKeys.PlayerPreserve);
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

    /// <summary>Whether this player's reports go into detail: a share of the new players, drawn once.</summary>
    public bool NeedReport
    {
        get
        {
            if (needReport is 0 or 1) return needReport == 1;
            needReport = UPlayerPrefs.GetInt("user_need_report", -1);
            KeelLog.Log.Info("缓存上报状态 report=" + needReport);
            if (needReport is not (0 or 1)) UPlayerPrefs.SetInt("user_need_report", needReport = DrawReport());
            return needReport == 1;
        }
    }

    /// <summary>Whether the first video is reported: only for who was new when this was first asked.</summary>
    public bool NeedReportFirstVideoShow
    {
        get
        {
            const string key = "user_need_report_rewardvideo_first";
            if (UPlayerPrefs.GetInt(key, -1) < 0)
                UPlayerPrefs.SetBool(key, Data.LevelData.CurrentAbsUnlockLevel < 2);
            return UPlayerPrefs.GetBool(key, false);
        }
    }

    /// <summary>The prices that the player was given, as the server would send them. Empty until there are some.</summary>
    public string EconomicConfigData
    {
        get
        {
            if (field == "" && Data.BusinessData.EconomicIsAready) EconomicConfigData = DescribeEconomy();
            return field;
        }
        set => UPlayerPrefs.SetString(PrefKeys.EconomicConfigData, field = value);
    } = UPlayerPrefs.GetString(PrefKeys.EconomicConfigData);

    private int DrawReport()
    {
        if (LoginDays >= 1 || Data.SourceData is not { } server)
        {
            KeelLog.Log.Info("老用户不上报");
            return 0;
        }
        var drawn = Stage.Random.Between(1, ProbabilityScale);
        var report = server.ReportProbability * ProbabilityScale >= drawn ? 1 : 0;
        KeelLog.Log.Info($"分配是否上报 report={report}----{drawn}/{ProbabilityScale} by {server.ReportProbability}");
        return report;
    }

    private string DescribeEconomy()
    {
        var data = Data;
        var economy = new EconomicData
        {
            NormalHint = data.SkillData.EcnomicNormlHint,
            SpecificHint = data.SkillData.EcnomicSpecificHint,
            MultiHint = data.SkillData.EcnomicMultiHint * (IsSubscription ? 2 : 1),
            RewardVideoRatio = data.BusinessData.EcnomicRewardVideoRatio,
            ProductHintIndex = data.BusinessData.EcnomicProductHintIndex,
            ButterflyMoveCoin = data.BusinessData.EconomicButterflyMoveCoin,
        };
        return JsonConvert.SerializeObject(new EconomicServerEntities
        {
            gid = data.BusinessData.EconomicGroupAB,
            data = JsonConvert.SerializeObject(economy),
            code = 200,
        });
    }
}
