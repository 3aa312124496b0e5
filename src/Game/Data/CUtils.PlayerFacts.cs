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

    /// <summary>A device id with so many zeros in a row is invalid.</summary>
    private const string InvalidIdPart = "00000000";

    public static string GetUserID() => GetStringPlayerPrefs("UserID", "");
    public static void SetUserID(string id) => CPlayerPrefs.SetString("UserID", id);

    public static string GetActiveTime() => GetStringPlayerPrefs("ActiveTime", "");
    public static void SetActiveTime(string time) => CPlayerPrefs.SetString("ActiveTime", time);

    /// <summary>Returns the device id. If it is invalid, a random id is created, stored and returned from then on.</summary>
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

    /// <summary>Returns the number of days since the installation, from 1; 0 if its date isn't stored, -1 if an error occurs.</summary>
    public static int GetDays()
    {
        try { return CPlayerPrefs.HasKey(PrefKeys.Player_Install_Day) ? Data.PlayerData.GetDaysGapInstallApp() : 0; }
        catch { return -1; }
    }

    public static void RecordFirstLoginDay()
    {
        if (!CPlayerPrefs.HasKey(FirstLoginDayKey)) CPlayerPrefs.SetString(FirstLoginDayKey, Today("d"));
    }

    /// <exception cref="FormatException"><see cref="RecordFirstLoginDay"/> was never called.</exception>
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

    /// <summary>Whether the player counts as a buyer. This version of the game only reads the stored value, and never writes it.</summary>
    public static bool HasBought() => GetBoolPlayerPrefs("shoped_player", false);

    public static string GetUserType() => HasBought() ? "true" : "false";
    public static string GetShopType() => GetBoolPlayerPrefs("shop_open_hint", false) ? "hint" : "coin";

    public static int GetPlayerADGroup() => GetIntPlayerPrefs(AdGroupKey, 2);

    /// <summary>Does nothing if the player already belongs to a group.</summary>
    public static void AssignAdGroup(int group)
    {
        if (!CPlayerPrefs.HasKey(AdGroupKey)) CPlayerPrefs.SetInt(AdGroupKey, group);
    }

    // ---- gifts to friends, and events that are reported once ----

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

    private static string Today(string format) => Stage.Clock.Now.ToString(format, CultureInfo.InvariantCulture);
}
