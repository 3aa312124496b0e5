using Newtonsoft.Json;

namespace Quillet.Game;

// Values for reports, and decisions about what to report that are made once per player.
public sealed partial class PlayerData
{
    private const int ProbabilityScale = 10000;

    /// <summary>0 or 1; -1 until the stored value has been read.</summary>
    private int needReport = -1;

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

    /// <summary>Whether detailed reports are sent for this player. Decided once, at random, for new players only.</summary>
    public bool NeedReport
    {
        get
        {
            if (needReport is 0 or 1) return needReport == 1;
            needReport = UPlayerPrefs.GetInt("user_need_report", -1);
            KeelLog.Log.Info("Stored decision about detailed reports (-1 for none): " + needReport);
            if (needReport is not (0 or 1))
            {
                needReport = ChooseNeedReport();
                UPlayerPrefs.SetInt("user_need_report", needReport);
            }
            return needReport == 1;
        }
    }

    /// <summary>Whether the player's first rewarded video is reported. Only true for players who were in the first level when this was first read.</summary>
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

    /// <summary>The prices and rewards of the player's test group, in the server's JSON format. Empty until they are known.</summary>
    public string EconomicConfigData
    {
        get
        {
            if (field == "" && Data.BusinessData.EconomicIsAready) EconomicConfigData = DescribeEconomy();
            return field;
        }
        set => UPlayerPrefs.SetString(PrefKeys.EconomicConfigData, field = value);
    } = UPlayerPrefs.GetString(PrefKeys.EconomicConfigData);

    private int ChooseNeedReport()
    {
        if (LoginDays >= 1 || Data.SourceData is not { } server)
        {
            KeelLog.Log.Info("No detailed reports: not a new player, or no configuration from the server");
            return 0;
        }
        var randomNumber = Stage.Random.Between(1, ProbabilityScale);
        var isChosen = server.ReportProbability * ProbabilityScale >= randomNumber;
        KeelLog.Log.Info($"Detailed reports: {isChosen} ({randomNumber} of {ProbabilityScale}, probability {server.ReportProbability})");
        return isChosen ? 1 : 0;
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
