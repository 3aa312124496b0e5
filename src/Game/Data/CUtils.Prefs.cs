using System.Globalization;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Stored values that can't fail a reader, and small facts about the player.</summary>
public static partial class CUtils
{
    private const string UserFirstLoginDayKey = "UserFirstLoginDay";
    private const string PlayerSendGift = "PlayerSendGift";
    private const string TempDeviceId = "userTempDeviceId";
    private const int MostDailyStars = 3;

    public static int GetIntPlayerPrefs(string key, int defaultValue) => TryOrDefault(() => CPlayerPrefs.GetInt(key, defaultValue), defaultValue);
    public static float GetFloatPlayerPrefs(string key, float defaultValue) => TryOrDefault(() => CPlayerPrefs.GetFloat(key, defaultValue), defaultValue);
    public static bool GetBoolPlayerPrefs(string key, bool defaultValue) => TryOrDefault(() => CPlayerPrefs.GetBool(key, defaultValue), defaultValue);
    public static string GetStringPlayerPrefs(string key, string defaultValue) =>
        TryOrDefault(() => CPlayerPrefs.GetString(key, defaultValue), defaultValue);
    public static string[] GetStringArrayPlayerPrefs(string key) => TryOrDefault(() => CryptoPlayerPrefsX.GetStringArray(key), []);

    /// <summary>A new one when nothing is stored.</summary>
    public static T GetPlayerDataPlayerPrefs<T>(string key) where T : new() => CPlayerPrefs.GetObject<T>(key, new());

    public static Dictionary<string, FBFriendItem> GetFireBaseDictionary(string key) =>
        GetPlayerDataPlayerPrefs<Dictionary<string, FBFriendItem>>(key);

    public static string GetUserID() => GetStringPlayerPrefs("UserID", "");
    public static void SetUserID(string id) => CPlayerPrefs.SetString("UserID", id);
    public static string GetUserIDForBQ() => GetUserID() is { Length: > 0 } id ? id : PlatformUtil.GetDeviceId();

    public static string GetActiveTime() => GetStringPlayerPrefs("ActiveTime", "");
    public static void SetActiveTime(string ActiveTime) => CPlayerPrefs.SetString("ActiveTime", ActiveTime);

    public static void SetUserFirstLoginDay()
    {
        if (!CPlayerPrefs.HasKey(UserFirstLoginDayKey)) CPlayerPrefs.SetString(UserFirstLoginDayKey, Today("d"));
    }

    /// <exception cref="FormatException">It was never set.</exception>
    public static DateTime UserFirstLoginDay()
    {
        var day = CPlayerPrefs.GetString(UserFirstLoginDayKey);
        KeelLog.Log.Info(day);
        return DateTime.Parse(day, CultureInfo.InvariantCulture);
    }

    /// <summary>Whether the first sale purchase is still open.</summary>
    public static bool IsFirstBuy() => GetBoolPlayerPrefs("first_buy_onsale", true);
    public static void SetFirstBuy() => CPlayerPrefs.SetBool("first_buy_onsale", false);
    public static void SetPlayerBuy() => CPlayerPrefs.SetBool("Playerinfo_shoped_any_item", true);
    public static bool IsShopedPlayer() => GetBoolPlayerPrefs("shoped_player", false);
    public static string GetUserType() => IsShopedPlayer() ? "true" : "false";
    public static string GetShopType() => GetBoolPlayerPrefs("shop_open_hint", false) ? "hint" : "coin";

    public static int GetPlayerADGroup() => GetIntPlayerPrefs("PlayerADGroup", 2);
    public static void SetPlayerADGroup(int num)
    {
        if (!CPlayerPrefs.HasKey("PlayerADGroup")) CPlayerPrefs.SetInt("PlayerADGroup", num);
    }

    /// <summary>True once in the life of an installation.</summary>
    public static bool isFirstOn()
    {
        if (Stage.Store.GetText("FirstPlayInstall") != "") return false;
        Stage.Store.SetText("FirstPlayInstall", "not");
        return true;
    }

    public static void SetPlayerOnToday() => SetPlayerOnTime();

    public static void SetPlayerOnTime()
    {
        if (!isFirstOn()) return;
        var player = Data.PlayerData;
        player.AdUserGroup = "new";
        player.InstallAppTime = Stage.Clock.Now;
    }

    /// <summary>Which day of play this is: 1 on that of the install, 0 when that isn't known, -1 when it can't be told.</summary>
    public static int GetDays()
    {
        try { return CPlayerPrefs.HasKey(PrefKeys.Player_Install_Day) ? Data.PlayerData.GetDaysGapInstallApp() : 0; }
        catch { return -1; }
    }

    public static void PlayerFirstPlayDaily()
    {
        if (CPlayerPrefs.HasKey("Player_firstCome_dailyed")) return;
        CPlayerPrefs.SetBool("Player_firstCome_dailyed", true);
        CPlayerPrefs.SetString("Player_first_on_daily", Today("D"));
    }

    /// <summary>In November and December single days get a zero, or 1 November would be 11 January.</summary>
    public static string GetDailyChallengeKey(string topstr, int year, int month, int day) =>
        month > 10 && day < 10 ? $"{topstr}{year}{month}0{day}" : $"{topstr}{year}{month}{day}";

    public static void SetDailyStars(int year, int month, int day, int stars)
    {
        CPlayerPrefs.SetInt(GetDailyChallengeKey("Day", year, month, day), stars);
        CPlayerPrefs.SetBool(GetDailyChallengeKey("Played", year, month, day), true);
        DailyChallengeStarts += stars;
    }

    public static int GetDailyStars(int year, int month, int day)
    {
        var stars = GetIntPlayerPrefs(GetDailyChallengeKey("Day", year, month, day), 0);
        // The first days of this month were also kept without the zero.
        if ((year, month, day) is (2018, 11, < 10)) stars = Math.Max(stars, GetIntPlayerPrefs($"Day{year}{month}{day}", 0));
        return Math.Clamp(stars, 0, MostDailyStars);
    }

    /// <summary>True for a day that was played.</summary>
    public static bool GetTodayisnotPlayed(int year, int month, int day) =>
        GetBoolPlayerPrefs(GetDailyChallengeKey("Played", year, month, day), false);

    /// <summary>All stars that were ever won in daily challenges.</summary>
    public static int DailyChallengeStarts
    {
        get => GetIntPlayerPrefs("DialyChallengeStars", 0);
        set
        {
            if (value is >= -24 and <= 24) ReportDataManager.PlayerDailyGetStone();
            CPlayerPrefs.SetInt("DialyChallengeStars", value);
        }
    }

    /// <summary>When the current period of gifts to friends began, "!", and after a comma each the ids of those who got one.</summary>
    public static string GetSendFriend() => GetStringPlayerPrefs(PlayerSendGift, UPlayerPrefs.ToInvariantString(Stage.Clock.Now) + "!");
    public static void SetClearFriend(string time) => CPlayerPrefs.SetString(PlayerSendGift, time + "!");
    public static void SetSendFriend(string id) => CPlayerPrefs.SetString(PlayerSendGift, GetSendFriend() + "," + id);

    /// <summary>
    /// Whether a point that is reported once only is still to be reported. With <paramref name="save"/> it then counts as
    /// reported.
    /// </summary>
    public static bool CanReportCurrentPoint(string pointName, bool save)
    {
        var player = Data.PlayerData;
        if (player.PlayerPreserve.Contains(pointName + ",")) return false;
        if (save) player.PlayerPreserve += pointName + ",";
        return true;
    }

    /// <summary>The id itself, or a lasting one of our own for a device that has only zeros.</summary>
    public static string GetDeviceId(string deviceid)
    {
        if (UPlayerPrefs.HasKey(TempDeviceId)) return UPlayerPrefs.GetString(TempDeviceId);
        if (!deviceid.Contains("00000000")) return deviceid;
        var id = Guid.NewGuid().ToString();
        UPlayerPrefs.SetString(TempDeviceId, id);
        ReportDataManager.DeviceIdException();
        return id;
    }

    private static string Today(string form) => Stage.Clock.Now.ToString(form, CultureInfo.InvariantCulture);

    /// <summary>The fallback when the read fails, which is logged.</summary>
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
