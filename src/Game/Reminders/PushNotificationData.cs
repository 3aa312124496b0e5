namespace Quillet.Game;

/// <summary>The player's stage depends on how long and how far they have played. See <see cref="PushNotificationData"/>.</summary>
public enum PushStage { One, Two, Three, Four }

/// <summary>
/// Stores how often and when the player was asked to allow reminders. The game may only ask a few times in each <see cref="PushStage"/>, and in each
/// cycle. A cycle lasts some days.
/// </summary>
public sealed class PushNotificationData : IData
{
    private const int NoCycle = -1;

    /// <summary>The player's current stage. When it changes, the game counts again from 0 how often it has asked, and the cycles begin again.</summary>
    public PushStage Stage
    {
        get => Enum.TryParse<PushStage>(UPlayerPrefs.GetString(PrefKeys.PN_stage), out var stage) && Enum.IsDefined(stage) ? stage : PushStage.One;
        set
        {
            if (value == Stage) return;
            UPlayerPrefs.SetString(PrefKeys.PN_stage, $"{value}");
            UPlayerPrefs.SetInt(PrefKeys.PN_One_S_N, NoCycle);
            Stage_count = 0;
            One_stage_count = 0;
        }
    }

    /// <summary>The number of the current cycle; -1 if none has begun yet. Setting a lower number has no effect.</summary>
    public int One_stateNumber
    {
        get => UPlayerPrefs.GetInt(PrefKeys.PN_One_S_N, NoCycle);
        set
        {
            if (value <= One_stateNumber) return;
            UPlayerPrefs.SetInt(PrefKeys.PN_One_S_N, value);
            One_stage_count = 0;
        }
    }

    /// <summary>How often the player was asked in the current stage.</summary>
    public int Stage_count { get => UPlayerPrefs.GetInt(PrefKeys.PN_S_C); set => UPlayerPrefs.SetInt(PrefKeys.PN_S_C, value); }

    /// <summary>How often the player was asked in the current cycle.</summary>
    public int One_stage_count { get => UPlayerPrefs.GetInt(PrefKeys.PN_one_S_C); set => UPlayerPrefs.SetInt(PrefKeys.PN_one_S_C, value); }

    /// <summary>When the game was started for the first time, as a Unix time stamp; 0 until then.</summary>
    public long OnlineDay { get => UPlayerPrefs.GetLong(PrefKeys.PN_online_TS, 0); set => UPlayerPrefs.SetLong(PrefKeys.PN_online_TS, value); }

    /// <summary>Whether the player's first start of a level has been reported.</summary>
    public bool StartReport { get => UPlayerPrefs.GetBool(PrefKeys.PN_start_rep, false); set => UPlayerPrefs.SetBool(PrefKeys.PN_start_rep, value); }

    /// <summary>The number of daily gifts that the player has taken.</summary>
    public int SignedCount { get => CPlayerPrefs.GetInt(PrefKeys.signCountKey); set => CPlayerPrefs.SetInt(PrefKeys.signCountKey, value); }

    /// <summary>Whether the player was asked after reaching the third sub-world of a world. Its index is 2, because sub-worlds count from 0.</summary>
    public bool SubWorld2 { get => UPlayerPrefs.GetBool(PrefKeys.PN_subword2, false); set => UPlayerPrefs.SetBool(PrefKeys.PN_subword2, value); }

    /// <summary>Whether the player was asked after a daily puzzle.</summary>
    public bool DailyChallenge1 { get => UPlayerPrefs.GetBool(PrefKeys.PN_dc1, false); set => UPlayerPrefs.SetBool(PrefKeys.PN_dc1, value); }

    /// <summary>When the player was last asked after a daily puzzle, as a Unix time stamp; 0 until then.</summary>
    public long DailyChallenFinishTimeStamp { get => UPlayerPrefs.GetLong(PrefKeys.PN_dc_F_TS, 0); set => UPlayerPrefs.SetLong(PrefKeys.PN_dc_F_TS, value); }

    /// <summary>1 if the player has won a tournament level, otherwise 0. After the next win, the player is asked.</summary>
    public int Tour_count { get => UPlayerPrefs.GetInt(PrefKeys.PN_tour_C_C); set => UPlayerPrefs.SetInt(PrefKeys.PN_tour_C_C, value); }

    /// <summary>Whether the player was asked after a tournament level.</summary>
    public bool Tourment1 { get => UPlayerPrefs.GetBool(PrefKeys.PN_tour1, false); set => UPlayerPrefs.SetBool(PrefKeys.PN_tour1, value); }

    /// <summary>How often a good rank in a tournament was a reason to ask the player. After a few times, the player isn't asked any more.</summary>
    public int Tour_totalCount { get => UPlayerPrefs.GetInt(PrefKeys.PN_tour_TC); set => UPlayerPrefs.SetInt(PrefKeys.PN_tour_TC, value); }

    public void Initilize() { }
}
