using System.Globalization;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Various helpers. This part reads stored values, returning a default instead of throwing if they are damaged, and provides small facts about the
/// player.
/// </summary>
public static partial class CUtils
{
    private const string UserFirstLoginDayKey = "UserFirstLoginDay";
    private const string SentGiftsKey = "PlayerSendGift";
    private const string TempDeviceIdKey = "userTempDeviceId";
    private const int MaxDailyStars = 3;

    /// <summary>Won stars are only reported while the player doesn't have more than this.</summary>
    private const int MaxReportedStars = 24;

    public static int GetIntPlayerPrefs(string key, int defaultValue) => TryOrDefault(() => CPlayerPrefs.GetInt(key, defaultValue), defaultValue);
    public static bool GetBoolPlayerPrefs(string key, bool defaultValue) => TryOrDefault(() => CPlayerPrefs.GetBool(key, defaultValue), defaultValue);
    public static string GetStringPlayerPrefs(string key, string defaultValue) =>
        TryOrDefault(() => CPlayerPrefs.GetString(key, defaultValue), defaultValue);

    /// <summary>Returns a new object if nothing is stored.</summary>
    public static T GetPlayerDataPlayerPrefs<T>(string key) where T : new() => CPlayerPrefs.GetObject<T>(key, new());

    public static Dictionary<string, FBFriendItem> GetFireBaseDictionary(string key) =>
        GetPlayerDataPlayerPrefs<Dictionary<string, FBFriendItem>>(key);

    public static string GetUserID() => GetStringPlayerPrefs("UserID", "");
    public static void SetUserID(string id) => CPlayerPrefs.SetString("UserID", id);

    public static string GetActiveTime() => GetStringPlayerPrefs("ActiveTime", "");
    public static void SetActiveTime(string time) => CPlayerPrefs.SetString("ActiveTime", time);

    public static void RecordFirstLoginDay()
    {
        if (!CPlayerPrefs.HasKey(UserFirstLoginDayKey)) CPlayerPrefs.SetString(UserFirstLoginDayKey, Today("d"));
    }

    /// <exception cref="FormatException"><see cref="RecordFirstLoginDay"/> was never called.</exception>
    public static DateTime GetFirstLoginDay()
    {
        var day = CPlayerPrefs.GetString(UserFirstLoginDayKey);
        KeelLog.Log.Info(day);
        return DateTime.Parse(day, CultureInfo.InvariantCulture);
    }

    public static void RecordSalePurchase() => CPlayerPrefs.SetBool("first_buy_onsale", false);
    public static void RecordShopPurchase() => CPlayerPrefs.SetBool("Playerinfo_shoped_any_item", true);

    /// <summary>Whether the player counts as a buyer. This version of the game only reads the stored value, and never writes it.</summary>
    public static bool HasBought() => GetBoolPlayerPrefs("shoped_player", false);

    public static string GetUserType() => HasBought() ? "true" : "false";
    public static string GetShopType() => GetBoolPlayerPrefs("shop_open_hint", false) ? "hint" : "coin";

    public static int GetPlayerADGroup() => GetIntPlayerPrefs("PlayerADGroup", 2);
    public static void AssignAdGroup(int group)
    {
        if (!CPlayerPrefs.HasKey("PlayerADGroup")) CPlayerPrefs.SetInt("PlayerADGroup", group);
    }

    /// <summary>Returns true only at the first call after the installation.</summary>
    public static bool TryRecordFirstStart()
    {
        if (Stage.Store.GetText("FirstPlayInstall") != "") return false;
        Stage.Store.SetText("FirstPlayInstall", "not");
        return true;
    }

    public static void SetPlayerOnToday() => RecordInstallation();

    /// <summary>Stores the date of the installation when the game is started for the first time.</summary>
    public static void RecordInstallation()
    {
        if (!TryRecordFirstStart()) return;
        var player = Data.PlayerData;
        player.AdUserGroup = "new";
        player.InstallAppTime = Stage.Clock.Now;
    }

    /// <summary>Returns the number of days since the installation, from 1; 0 if its date isn't stored, -1 if an error occurs.</summary>
    public static int GetDays()
    {
        try { return CPlayerPrefs.HasKey(PrefKeys.Player_Install_Day) ? Data.PlayerData.GetDaysGapInstallApp() : 0; }
        catch { return -1; }
    }

    /// <summary>Stores the date on which the player first plays a daily puzzle.</summary>
    public static void PlayerFirstPlayDaily()
    {
        if (CPlayerPrefs.HasKey("Player_firstCome_dailyed")) return;
        CPlayerPrefs.SetBool("Player_firstCome_dailyed", true);
        CPlayerPrefs.SetString("Player_first_on_daily", Today("D"));
    }

    /// <summary>
    /// Returns the key under which something about a daily puzzle is stored. In November and December, one-digit days get a leading zero: 1 November
    /// would otherwise have the same key as 11 January.
    /// </summary>
    public static string GetDailyChallengeKey(string prefix, int year, int month, int day) =>
        month > 10 && day < 10 ? $"{prefix}{year}{month}0{day}" : $"{prefix}{year}{month}{day}";

    public static void SetDailyStars(int year, int month, int day, int stars)
    {
        CPlayerPrefs.SetInt(GetDailyChallengeKey("Day", year, month, day), stars);
        CPlayerPrefs.SetBool(GetDailyChallengeKey("Played", year, month, day), true);
        DailyChallengeStarts += stars;
    }

    public static int GetDailyStars(int year, int month, int day)
    {
        var stars = GetIntPlayerPrefs(GetDailyChallengeKey("Day", year, month, day), 0);
        // An older version stored the first days of this month without the zero.
        if ((year, month, day) is (2018, 11, < 10)) stars = Math.Max(stars, GetIntPlayerPrefs($"Day{year}{month}{day}", 0));
        return Math.Clamp(stars, 0, MaxDailyStars);
    }

    /// <summary>Returns true if the day's puzzle has been played, despite the name.</summary>
    public static bool GetTodayisnotPlayed(int year, int month, int day) =>
        GetBoolPlayerPrefs(GetDailyChallengeKey("Played", year, month, day), false);

    /// <summary>The number of stars that the player has ever won in daily puzzles.</summary>
    public static int DailyChallengeStarts
    {
        get => GetIntPlayerPrefs("DialyChallengeStars", 0);
        set
        {
            if (value is >= -MaxReportedStars and <= MaxReportedStars) ReportDataManager.PlayerDailyGetStone();
            CPlayerPrefs.SetInt("DialyChallengeStars", value);
        }
    }

    /// <summary>
    /// Returns the friends who have received a gift in the current period, as one text: the time when the period began, "!", and for each friend a
    /// comma and the friend's id.
    /// </summary>
    public static string GetGiftedFriends() => GetStringPlayerPrefs(SentGiftsKey, UPlayerPrefs.ToInvariantString(Stage.Clock.Now) + "!");

    public static void AddGiftedFriend(string id) => CPlayerPrefs.SetString(SentGiftsKey, GetGiftedFriends() + "," + id);

    /// <summary>Whether a one-time event hasn't been reported yet.</summary>
    /// <param name="marksAsReported">Whether the event counts as reported from now on.</param>
    public static bool CanReportCurrentPoint(string eventName, bool marksAsReported)
    {
        var player = Data.PlayerData;
        if (player.PlayerPreserve.Contains(eventName + ",")) return false;
        if (marksAsReported) player.PlayerPreserve += eventName + ",";
        return true;
    }

    /// <summary>Returns the device id. If that is invalid (eight zeros in a row), a random id is created, stored and returned from then on.</summary>
    public static string GetDeviceId(string systemId)
    {
        if (UPlayerPrefs.HasKey(TempDeviceIdKey)) return UPlayerPrefs.GetString(TempDeviceIdKey);
        if (!systemId.Contains("00000000")) return systemId;
        var id = Guid.NewGuid().ToString();
        UPlayerPrefs.SetString(TempDeviceIdKey, id);
        ReportDataManager.DeviceIdException();
        return id;
    }

    private static string Today(string format) => Stage.Clock.Now.ToString(format, CultureInfo.InvariantCulture);

    /// <summary>Returns the fallback if the function throws. The error is logged.</summary>
    internal static T TryOrDefault<T>(Func<T> read, T fallback)
    {
        try { return read(); }
        catch (Exception error)
        {
            KeelLog.Log.Exception(error);
            return fallback;
        }
    }
}
