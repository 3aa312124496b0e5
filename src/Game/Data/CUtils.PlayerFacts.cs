using System.Globalization;

namespace Quillet.Game;

/// <summary>Various helpers. This part stores small facts about the player, mostly for reports.</summary>
public static partial class CUtils
{
    private const string AdGroupKey = "PlayerADGroup";
    private const string FirstLoginDayKey = "UserFirstLoginDay";
    private const string FirstDailyPuzzleKey = "Player_firstCome_dailyed";
    private const string FirstStartKey = "FirstPlayInstall";
    private const string SentGiftsKey = "PlayerSendGift";
    private const string ReplacementDeviceIdKey = "userTempDeviceId";

    /// <summary>A device id that contains these zeros is invalid.</summary>
    private const string InvalidIdPart = "00000000";

    public static string GetUserID() => GetStringPlayerPrefs("UserID", "");
    public static void SetUserID(string id) => CPlayerPrefs.SetString("UserID", id);

    public static string GetActiveTime() => GetStringPlayerPrefs("ActiveTime", "");
    public static void SetActiveTime(string time) => CPlayerPrefs.SetString("ActiveTime", time);

    /// <summary>Returns the device id. If it is invalid, returns a random id instead, which is stored and doesn't change any more.</summary>
    public static string GetDeviceId(string systemId)
    {
        if (UPlayerPrefs.HasKey(ReplacementDeviceIdKey)) return UPlayerPrefs.GetString(ReplacementDeviceIdKey);
        if (!systemId.Contains(InvalidIdPart)) return systemId;
        var id = Guid.NewGuid().ToString();
        UPlayerPrefs.SetString(ReplacementDeviceIdKey, id);
        ReportDataManager.DeviceIdException();
        return id;
    }

    // ---- first times ----

    /// <summary>Returns true only at the first call after the installation.</summary>
    public static bool TryRecordFirstStart()
    {
        if (Stage.Store.GetText(FirstStartKey) != "") return false;
        Stage.Store.SetText(FirstStartKey, "not");
        return true;
    }

    /// <summary>Stores the date of the installation when the game is started for the first time.</summary>
    public static void SetPlayerOnToday()
    {
        if (!TryRecordFirstStart()) return;
        var player = Data.PlayerData;
        player.AdUserGroup = "new";
        player.InstallAppTime = Stage.Clock.Now;
    }

    /// <summary>Returns the number of days since the installation, counted from 1. Returns 0 if the date isn't stored, and -1 after an error.</summary>
    public static int GetDays()
    {
        try { return CPlayerPrefs.HasKey(PrefKeys.Player_Install_Day) ? Data.PlayerData.GetDaysGapInstallApp() : 0; }
        catch { return -1; }
    }

    public static void RecordFirstLoginDay()
    {
        if (!CPlayerPrefs.HasKey(FirstLoginDayKey)) CPlayerPrefs.SetString(FirstLoginDayKey, Today("d"));
    }

    /// <exception cref="FormatException">No date is stored, because <see cref="RecordFirstLoginDay"/> was never called.</exception>
    public static DateTime GetFirstLoginDay()
    {
        var day = CPlayerPrefs.GetString(FirstLoginDayKey);
        KeelLog.Log.Info(day);
        return DateTime.Parse(day, CultureInfo.InvariantCulture);
    }

    /// <summary>Stores the date on which the player first plays a daily puzzle.</summary>
    public static void PlayerFirstPlayDaily()
    {
        if (CPlayerPrefs.HasKey(FirstDailyPuzzleKey)) return;
        CPlayerPrefs.SetBool(FirstDailyPuzzleKey, true);
        CPlayerPrefs.SetString("Player_first_on_daily", Today("D"));
    }

    // ---- purchases and ads ----

    public static void RecordSalePurchase() => CPlayerPrefs.SetBool("first_buy_onsale", false);
    public static void RecordShopPurchase() => CPlayerPrefs.SetBool("Playerinfo_shoped_any_item", true);

    /// <summary>Whether the player is recorded as a buyer. The game only reads this stored value, and never writes it.</summary>
    public static bool HasBought() => GetBoolPlayerPrefs("shoped_player", false);

    public static string GetUserType() => HasBought() ? "true" : "false";
    public static string GetShopType() => GetBoolPlayerPrefs("shop_open_hint", false) ? "hint" : "coin";

    public static int GetPlayerADGroup() => GetIntPlayerPrefs(AdGroupKey, 2);

    /// <summary>Assigns the player to a group for ads, unless the player already belongs to one.</summary>
    public static void AssignAdGroup(int group)
    {
        if (!CPlayerPrefs.HasKey(AdGroupKey)) CPlayerPrefs.SetInt(AdGroupKey, group);
    }

    // ---- gifts to friends, and events that are reported once ----

    /// <summary>
    /// Returns the friends to whom the player has sent gifts in the current period. The text consists of the period's start, "!", and the friends' ids, each
    /// after a comma.
    /// </summary>
    public static string GetGiftedFriends() => GetStringPlayerPrefs(SentGiftsKey, UPlayerPrefs.ToInvariantString(Stage.Clock.Now) + "!");

    public static void AddGiftedFriend(string id) => CPlayerPrefs.SetString(SentGiftsKey, GetGiftedFriends() + "," + id);

    /// <summary>Returns whether an event still has to be reported. Such events are reported only once per player.</summary>
    /// <param name="marksAsReported">Whether the event counts as reported from now on.</param>
    public static bool CanReportCurrentPoint(string eventName, bool marksAsReported)
    {
        var player = Data.PlayerData;
        var entry = eventName + ",";
        if (player.PlayerPreserve.Contains(entry)) return false;
        if (marksAsReported) player.PlayerPreserve += entry;
        return true;
    }

    private static string Today(string format) => Stage.Clock.Now.ToString(format, CultureInfo.InvariantCulture);
}
