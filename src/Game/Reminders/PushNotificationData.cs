namespace Quillet.Game;

/// <summary>
/// The player's stage depends on how long and how far they have played. In each stage, the game may ask only a few times for permission to show reminders.
/// </summary>
public enum PushStage { One, Two, Three, Four }

/// <summary>Records how often and when the player was asked to allow reminders. All values are stored.</summary>
public sealed class PushNotificationData : IData
{
    /// <summary>The number of the current cycle, a period of some days; -1 if none has begun yet.</summary>
    private int cycleNumber = UPlayerPrefs.GetInt(PrefKeys.PN_One_S_N, -1);

    /// <summary>The number of daily gifts that the player has taken.</summary>
    public int SignedCount { get; set => CPlayerPrefs.SetInt(PrefKeys.signCountKey, field = value); } = CPlayerPrefs.GetInt(PrefKeys.signCountKey);

    /// <summary>Whether the player was asked to allow reminders after unlocking the second sub-world.</summary>
    public bool SubWorld2 { get; set => UPlayerPrefs.SetBool(PrefKeys.PN_subword2, field = value); } = GetBool(PrefKeys.PN_subword2);

    /// <summary>Whether the player's first start of a level has been reported.</summary>
    public bool StartReport { get; set => UPlayerPrefs.SetBool(PrefKeys.PN_start_rep, field = value); } = GetBool(PrefKeys.PN_start_rep);

    /// <summary>Whether the player was asked to allow reminders after a daily puzzle.</summary>
    public bool DailyChallenge1 { get; set => UPlayerPrefs.SetBool(PrefKeys.PN_dc1, field = value); } = GetBool(PrefKeys.PN_dc1);

    /// <summary>When the player was last asked to allow reminders after a daily puzzle, as a Unix time stamp; 0 until then.</summary>
    public long DailyChallenFinishTimeStamp { get; set => UPlayerPrefs.SetLong(PrefKeys.PN_dc_F_TS, field = value); } =
        UPlayerPrefs.GetLong(PrefKeys.PN_dc_F_TS, 0);

    /// <summary>Whether the player was asked to allow reminders after a level of a tournament.</summary>
    public bool Tourment1 { get; set => UPlayerPrefs.SetBool(PrefKeys.PN_tour1, field = value); } = GetBool(PrefKeys.PN_tour1);

    /// <summary>When the game was started for the first time, as a Unix time stamp; 0 until then.</summary>
    public long OnlineDay { get; set => UPlayerPrefs.SetLong(PrefKeys.PN_online_TS, field = value); } = UPlayerPrefs.GetLong(PrefKeys.PN_online_TS, 0);

    /// <summary>How often the player was asked to allow reminders in the current <see cref="Stage"/>.</summary>
    public int Stage_count { get; set => UPlayerPrefs.SetInt(PrefKeys.PN_S_C, field = value); } = UPlayerPrefs.GetInt(PrefKeys.PN_S_C);

    /// <summary>How often the player was asked to allow reminders in the current period, which lasts some days.</summary>
    public int One_stage_count { get; set => UPlayerPrefs.SetInt(PrefKeys.PN_one_S_C, field = value); } = UPlayerPrefs.GetInt(PrefKeys.PN_one_S_C);

    /// <summary>
    /// How often a good rank in a tournament was a reason to ask the player to allow reminders. After a few times, the player isn't asked any more.
    /// </summary>
    public int Tour_totalCount { get; set => UPlayerPrefs.SetInt(PrefKeys.PN_tour_TC, field = value); } = UPlayerPrefs.GetInt(PrefKeys.PN_tour_TC);

    /// <summary>
    /// Whether the player has won a tournament level: 1 if so, otherwise 0. Later wins aren't counted. After the second win, the game asks the player to allow
    /// reminders.
    /// </summary>
    public int Tour_count { get; set => UPlayerPrefs.SetInt(PrefKeys.PN_tour_C_C, field = value); } = UPlayerPrefs.GetInt(PrefKeys.PN_tour_C_C);

    /// <summary>The player's current stage. When it changes, the game counts from 0 again how often it has asked the player to allow reminders.</summary>
    public PushStage Stage
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            UPlayerPrefs.SetString(PrefKeys.PN_stage, $"{value}");
            Stage_count = 0;
            One_stage_count = 0;
            cycleNumber = -1;
            UPlayerPrefs.SetInt(PrefKeys.PN_One_S_N, cycleNumber);
        }
    } = Enum.TryParse<PushStage>(UPlayerPrefs.GetString(PrefKeys.PN_stage), out var stage) && Enum.IsDefined(stage) ? stage : PushStage.One;

    /// <summary>
    /// The number of the current cycle, a period of some days. In each cycle, the game may ask the player again to allow reminders. Setting a lower
    /// number has no effect.
    /// </summary>
    public int One_stateNumber
    {
        get => cycleNumber;
        set
        {
            if (value <= cycleNumber) return;
            cycleNumber = value;
            UPlayerPrefs.SetInt(PrefKeys.PN_One_S_N, value);
            One_stage_count = 0;
        }
    }

    public void Initilize() { }

    private static bool GetBool(string key) => UPlayerPrefs.GetBool(key, false);
}
