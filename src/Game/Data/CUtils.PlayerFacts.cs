using System.Globalization;

namespace Quillet.Game;

// This part stores small facts about the player, mostly for reports.
public static partial class CUtils
{
    private const string AdGroupKey = "PlayerADGroup";
    private const string FirstDailyPuzzleKey = "Player_firstCome_dailyed";
    private const string FirstStartKey = "FirstPlayInstall";

    public static string GetUserID() => GetStringPlayerPrefs("UserID", "");
    public static void SetUserID(string id) => CPlayerPrefs.SetString("UserID", id);

    public static string GetActiveTime() => GetStringPlayerPrefs("ActiveTime", "");
    public static void SetActiveTime(string time) => CPlayerPrefs.SetString("ActiveTime", time);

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

    /// <summary>Stores the date on which the player first plays a daily puzzle.</summary>
    public static void PlayerFirstPlayDaily()
    {
        if (CPlayerPrefs.HasKey(FirstDailyPuzzleKey)) return;
        CPlayerPrefs.SetBool(FirstDailyPuzzleKey, true);
        CPlayerPrefs.SetString("Player_first_on_daily", Today("D"));
    }

    /// <summary>Returns "true" if the player is recorded as a buyer. The game only reads this stored value, and never writes it.</summary>
    public static string GetUserType() => GetBoolPlayerPrefs("shoped_player", false) ? "true" : "false";

    public static string GetShopType() => GetBoolPlayerPrefs("shop_open_hint", false) ? "hint" : "coin";

    public static int GetPlayerADGroup() => GetIntPlayerPrefs(AdGroupKey, 2);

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
