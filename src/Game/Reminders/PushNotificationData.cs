namespace Quillet.Game;

/// <summary>How long and how far somebody has played. Each stage allows the game to ask so often about reminders.</summary>
public enum PushStage { One, Two, Three, Four }

/// <summary>How often and when the player was asked about reminders.</summary>
public sealed class PushNotificationData : IData
{
    public int SignedCount { get; set => CPlayerPrefs.SetInt(PrefKeys.signCountKey, field = value); } = CPlayerPrefs.GetInt(PrefKeys.signCountKey);
    public bool SubWorld2 { get; set => UPlayerPrefs.SetBool(PrefKeys.PN_subword2, field = value); } = Bool(PrefKeys.PN_subword2);
    public bool StartReport { get; set => UPlayerPrefs.SetBool(PrefKeys.PN_start_rep, field = value); } = Bool(PrefKeys.PN_start_rep);
    public bool DailyChallenge1 { get; set => UPlayerPrefs.SetBool(PrefKeys.PN_dc1, field = value); } = Bool(PrefKeys.PN_dc1);
    /// <summary>When the player was asked after a daily puzzle.</summary>
    public long DailyChallenFinishTimeStamp { get; set => UPlayerPrefs.SetLong(PrefKeys.PN_dc_F_TS, field = value); } =
        UPlayerPrefs.GetLong(PrefKeys.PN_dc_F_TS, 0);
    public bool Tourment1 { get; set => UPlayerPrefs.SetBool(PrefKeys.PN_tour1, field = value); } = Bool(PrefKeys.PN_tour1);
    /// <summary>When the game was started first; 0 until then.</summary>
    public long OnlineDay { get; set => UPlayerPrefs.SetLong(PrefKeys.PN_online_TS, field = value); } = UPlayerPrefs.GetLong(PrefKeys.PN_online_TS, 0);
    public int Stage_count { get; set => UPlayerPrefs.SetInt(PrefKeys.PN_S_C, field = value); } = UPlayerPrefs.GetInt(PrefKeys.PN_S_C);
    public int One_stage_count { get; set => UPlayerPrefs.SetInt(PrefKeys.PN_one_S_C, field = value); } = UPlayerPrefs.GetInt(PrefKeys.PN_one_S_C);
    public int Tour_totalCount { get; set => UPlayerPrefs.SetInt(PrefKeys.PN_tour_TC, field = value); } = UPlayerPrefs.GetInt(PrefKeys.PN_tour_TC);
    public int Tour_count { get; set => UPlayerPrefs.SetInt(PrefKeys.PN_tour_C_C, field = value); } = UPlayerPrefs.GetInt(PrefKeys.PN_tour_C_C);

    /// <summary>A new stage counts from the start.</summary>
    public PushStage Stage
    {
        get;
        set
        {
            if (field == value) return;
            UPlayerPrefs.SetString(PrefKeys.PN_stage, $"{field = value}");
            (Stage_count, One_stage_count) = (0, 0);
            UPlayerPrefs.SetInt(PrefKeys.PN_One_S_N, stateNumber = -1);
        }
    } = Enum.TryParse<PushStage>(UPlayerPrefs.GetString(PrefKeys.PN_stage), out var stage) && Enum.IsDefined(stage) ? stage : PushStage.One;

    private int stateNumber = UPlayerPrefs.GetInt(PrefKeys.PN_One_S_N, -1);

    /// <summary>The cycle within a stage. It only goes up, and each one allows new questions.</summary>
    public int One_stateNumber
    {
        get => stateNumber;
        set
        {
            if (value <= stateNumber) return;
            UPlayerPrefs.SetInt(PrefKeys.PN_One_S_N, stateNumber = value);
            One_stage_count = 0;
        }
    }

    public void Initilize() { }

    private static bool Bool(string key) => UPlayerPrefs.GetBool(key, false);
}
