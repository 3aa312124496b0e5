namespace Quillet.Game;

/// <summary>
/// The player's stored counters, flags and dates. They are read when this object is created, and stored whenever they are set. Some use
/// <see cref="CPlayerPrefs"/> and some <see cref="UPlayerPrefs"/>. This must not change, or existing players lose the value. To keep the list
/// short, setters store the value and assign <c>field</c> in one statement.
/// </summary>
public sealed partial class PlayerData : IData
{
    private const string LegacyLoginDaysKey = "QuilletPlayerContinueLoginDays";

    private static readonly DateTime Never = new(1970, 1, 1);

    /// <summary>Whether it has been reported how the player found the game.</summary>
    public BoolPrefData ReporteUserPool { get; } = new("reportbqup", false);

    /// <summary>The prize that the player has won with the lucky wheel, but not received yet.</summary>
    public ObjectPrefData<UserConfigDailyGiftItem> RewardCacheData { get; } = new("reward_cache_data", new());

    // ---- days and sessions ----

    /// <summary>The number of levels that the player has won today.</summary>
    public int CompleteLevelPerDay { get; set => CPlayerPrefs.SetInt(PrefKeys.Player_CompleteLevel_PerDay, field = value); } =
        ReadInt(PrefKeys.Player_CompleteLevel_PerDay);

    public int LoginDays { get; set => CPlayerPrefs.SetInt(PrefKeys.Player_Login_Days, field = value); } = ReadInt(PrefKeys.Player_Login_Days, -1);
    public int LoginConsecutiveDays { get; set => UPlayerPrefs.SetInt(PrefKeys.Player_LoginConsecutiveDays, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.Player_LoginConsecutiveDays, 1);
    public int MaxLoginConsecutiveDays { get; set => UPlayerPrefs.SetInt(PrefKeys.Player_MaxLoginConsecutiveDays, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.Player_MaxLoginConsecutiveDays, 1);

    /// <summary>How often the game was started.</summary>
    public int PlaerOpenGameTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerOpenGameTimes, field = value); } =
        ReadInt(PrefKeys.PlayerOpenGameTimes);

    /// <summary>When the game was installed. If that isn't stored, this is the time of the current start.</summary>
    public DateTime InstallAppTime { get; set => SetDate(PrefKeys.Player_Install_Day, field = value); } =
        ReadDate(PrefKeys.Player_Install_Day, Stage.Clock.Now);

    /// <summary>The time of the previous login. Setting it also updates <see cref="LoginDistanceInTwoLogin"/>.</summary>
    public DateTime NearLoginTime
    {
        get;
        set
        {
            LoginDistanceInTwoLogin = (Stage.Clock.Now - field).TotalDays;
            SetDate(PrefKeys.Player_Near_Login_Time, field = value);
        }
    } = ReadDate(PrefKeys.Player_Near_Login_Time, CPlayerPrefs.HasKey(PrefKeys.Player_Near_Login_Time) ? Stage.Clock.Now : Never);

    /// <summary>The number of days between the player's last two logins.</summary>
    public double LoginDistanceInTwoLogin { get; set; }

    public int DailySignClaimCount { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerDailySignClaimCount, field = value); } =
        Math.Max(0, ReadInt(PrefKeys.PlayerDailySignClaimCount));

    public DateTime LastDailySignClaimDate
    {
        get;
        set
        {
            Log.Info("Setting the date of the last daily gift to " + CUtils.DateTimeToString(value, CUtils.DATETIME_FORMAT));
            SetDate(PrefKeys.PlayerLastDailySignClaimDate, field = value);
            Log.Info("Stored date of the last daily gift: " + ReadText(PrefKeys.PlayerLastDailySignClaimDate));
        }
    } = CUtils.ConvertTimeNew(ReadText(PrefKeys.PlayerLastDailySignClaimDate), Never, CUtils.DATETIME_FORMAT);

    // ---- purchases ----

    /// <summary>Whether the player has ever bought anything.</summary>
    public bool IsBuy { get; set => CPlayerPrefs.SetBool(PrefKeys.BuyItem, field = value); } = ReadBool(PrefKeys.BuyItem);

    public bool IsRemoveAd { get; set => CPlayerPrefs.SetBool(PrefKeys.Remove_Ads, field = value); } = ReadBool(PrefKeys.Remove_Ads);
    public bool IsSubscription { get; set => CPlayerPrefs.SetBool(PrefKeys.PlayerSubscription, field = value); } = ReadBool(PrefKeys.PlayerSubscription);

    /// <summary>How often the player has closed an offer while having few coins. Reset to 0 when the video for players with few coins is shown.</summary>
    public int LackCoinsClose { get; set => CPlayerPrefs.SetInt(PrefKeys.LackCoinsClose, field = value); } = ReadInt(PrefKeys.LackCoinsClose);

    /// <summary>How often the player has opened the shop.</summary>
    public int OpenShopTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.Player_Open_Shop_Times, field = value); } =
        ReadInt(PrefKeys.Player_Open_Shop_Times);

    /// <summary>Whether the special offer was already shown. The value is also stored, but the stored value is never read.</summary>
    public bool IsPopupSpecialOffer { get; set => CPlayerPrefs.SetBool(PrefKeys.Player_SpecialOfferPopup, field = value); }

    // ---- ads and rewarded videos ----

    public int InterAdShowTimes { get; set => UPlayerPrefs.SetInt(PrefKeys.InterAd_ShowTimes, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.InterAd_ShowTimes);
    public int VideoTotalShowTimes { get; set => UPlayerPrefs.SetInt(PrefKeys.RewardVideo_TotalShowTimes, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.RewardVideo_TotalShowTimes);
    public int VideoShowTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.RewardVideo_ShowTimes, field = value); } =
        ReadInt(PrefKeys.RewardVideo_ShowTimes);
    public int VideoShowFailTimes { get; set => UPlayerPrefs.SetInt(PrefKeys.RewardVideo_ShowFailTimes, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.RewardVideo_ShowFailTimes);
    public int ButterflyVideoShowTimes { get; set => UPlayerPrefs.SetInt(PrefKeys.Butterfly_RewardVideo_ShowTimes, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.Butterfly_RewardVideo_ShowTimes);
    public int HalloweenLifeVideoShowTimes { get; set => UPlayerPrefs.SetInt(PrefKeys.HalloweenLife_RewardVideo_ShowTimes, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.HalloweenLife_RewardVideo_ShowTimes);
    public int WrongWordVideoCloseTimesOneDay { get; set => UPlayerPrefs.SetInt(PrefKeys.WrongWord_RewardVideoDlg_CloseTimes, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.WrongWord_RewardVideoDlg_CloseTimes);
    public bool WrongWordVideoTVTipShow { get; set => UPlayerPrefs.SetBool(PrefKeys.WrongWordVideoTVTipShow, field = value); } =
        UPlayerPrefs.GetBool(PrefKeys.WrongWordVideoTVTipShow, false);
    public DateTime ResetVideoTime { get; set => SetDate(PrefKeys.ResetRewardVideoTime, field = value); } =
        ReadDate(PrefKeys.ResetRewardVideoTime, Never);
    public int WrongWordVideoShowTimesOneLevel { get; set; }

    /// <summary>How many wrong words the player has entered since the last correct word, the last hint, or the start of the level.</summary>
    public int WordWrongTimes { get; set; }

    // ---- the word game ----

    /// <summary>The number of bonus words that were found in the newest level before an update replaced its board, see <see cref="ReplacedBoard"/>.</summary>
    public int ExtraProgress { get => Math.Max(0, field); set => CPlayerPrefs.SetInt(PrefKeys.Extra_Progress, field = value); } =
        ReadInt(PrefKeys.Extra_Progress);

    /// <summary>Whether the player has seen the tutorial about bonus words. The same value as <see cref="GuideData.Bonus"/>.</summary>
    public bool Unlocked_ExtraWord
    {
        get => Data.GuideData.Bonus.Value;
        set => Data.GuideData.Bonus.Value = value;
    }
    public string PlayerWordGroup { get; set => CPlayerPrefs.SetString(PrefKeys.PlayerWordGroup, field = value); } =
        ReadText(PrefKeys.PlayerWordGroup, Const.DefaultWordGroups);

    /// <summary>Whether the player has rated the game.</summary>
    public bool RateGame { get; set => CPlayerPrefs.SetBool(PrefKeys.PlayerRateGame, field = value); } = ReadBool(PrefKeys.PlayerRateGame);

    /// <summary>Whether the introduction to the daily puzzles was shown, or isn't needed any more.</summary>
    public bool MapDailyGuidIsShowed { get; set => CPlayerPrefs.SetBool(PrefKeys.PlayerMapDailyGuidIsShowed, field = value); } =
        ReadBool(PrefKeys.PlayerMapDailyGuidIsShowed);

    // ---- the gardens (butterfly mode) ----

    /// <summary>Whether the gardens are unlocked. These are extra levels with butterflies.</summary>
    public bool IsButterflyStart { get; set => UPlayerPrefs.SetBool(PrefKeys.ButterflyStart, field = value); } =
        UPlayerPrefs.GetBool(PrefKeys.ButterflyStart, false);

    /// <summary>Whether a new garden was unlocked that the player hasn't visited yet.</summary>
    public bool IsButterflyHasNewUnlock { get; set => UPlayerPrefs.SetBool(PrefKeys.ButterflyHasNewUnlock, field = value); } =
        UPlayerPrefs.GetBool(PrefKeys.ButterflyHasNewUnlock, false);

    // ---- signing in, and the saved game in the cloud ----

    /// <summary>A stored copy of <see cref="FaceBookManager.IsFacebookLoggedIn"/>. "Sign out" in the settings doesn't update it at once.</summary>
    public bool FbLogined { get; set => CPlayerPrefs.SetBool(PrefKeys.FaceBookLogined, field = value); } = ReadBool(PrefKeys.FaceBookLogined);
    public bool FbLoginGiftClaimed { get; set => CPlayerPrefs.SetBool(PrefKeys.FbLoginGiftClaimed, field = value); } =
        ReadBool(PrefKeys.FbLoginGiftClaimed);

    /// <summary>Whether the player has chosen the saved game from the cloud over the one on this computer.</summary>
    public bool IsUserSyncCloudData { get; set => UPlayerPrefs.SetBool(PrefKeys.IsUserSyncCloudData, field = value); } =
        UPlayerPrefs.GetBool(PrefKeys.IsUserSyncCloudData, false);

    /// <summary>Whether the saved game was synchronised with the cloud. Until then, the title screen shows a button for this to signed-in players.</summary>
    public bool IsUserSyncDataDone
    {
        get;
        set
        {
            if (value == field) return;
            UPlayerPrefs.SetBool(PrefKeys.IsUserSyncDataDone, field = value);
            EventDispatcher.TriggerEvent(GlobalEvents.UserSyncDataDoneChanged);
        }
    } = UPlayerPrefs.GetBool(PrefKeys.IsUserSyncDataDone, false);

    public void Initilize()
    {
        if (!UPlayerPrefs.HasKey(PrefKeys.Player_LoginConsecutiveDays) && UPlayerPrefs.HasKey(LegacyLoginDaysKey))
            LoginConsecutiveDays = UPlayerPrefs.GetInt(LegacyLoginDaysKey);
        Log.Info("Stored date of the last daily gift: " + ReadText(PrefKeys.PlayerLastDailySignClaimDate, UPlayerPrefs.ToInvariantString(Never)));
        Log.Info("Date of the last daily gift as read: " + UPlayerPrefs.ToInvariantString(LastDailySignClaimDate));
    }

    /// <summary>
    /// Returns the number of days since the installation, counted from 1. The result is positive even if the clock was set back.
    /// </summary>
    public int GetDaysGapInstallApp() => (Stage.Clock.Now - InstallAppTime).Duration().Days + 1;

    /// <summary>Stores a list of words. Null deletes the stored list.</summary>
    public void SetExtraWords(string key, List<string>? words)
    {
        if (words is null) CPlayerPrefs.DeleteKey(key);
        else CPlayerPrefs.SetString(key, string.Join('|', words));
    }

    public List<string>? GetExtraWords(string key) => CPlayerPrefs.GetString(key) is { Length: > 0 } words ? [.. words.Split('|')] : null;

    private static int ReadInt(string key, int fallback = 0) => CUtils.GetIntPlayerPrefs(key, fallback);
    private static bool ReadBool(string key) => CUtils.GetBoolPlayerPrefs(key, false);
    private static string ReadText(string key, string fallback = "") => CUtils.GetStringPlayerPrefs(key, fallback);
    private static DateTime ReadDate(string key, DateTime fallback) => CUtils.ConvertTime(ReadText(key), fallback);
    private static void SetDate(string key, DateTime value) => CPlayerPrefs.SetString(key, CUtils.DateTimeToString(value, CUtils.DATETIME_FORMAT));
}
