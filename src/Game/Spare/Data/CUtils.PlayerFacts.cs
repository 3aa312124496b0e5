using System.Globalization;

namespace Quillet.Game;

// This part stores further facts about the player.
public static partial class CUtils
{
    private const string FirstLoginDayKey = "UserFirstLoginDay";
    private const string SentGiftsKey = "PlayerSendGift";
    private const string ReplacementDeviceIdKey = "userTempDeviceId";

    /// <summary>A device id that contains these zeros is invalid.</summary>
    private const string InvalidIdPart = "00000000";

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

    public static void RecordSalePurchase() => CPlayerPrefs.SetBool("first_buy_onsale", false);
    public static void RecordShopPurchase() => CPlayerPrefs.SetBool("Playerinfo_shoped_any_item", true);

    /// <summary>Assigns the player to a group for ads, unless the player already belongs to one.</summary>
    public static void AssignAdGroup(int group)
    {
        if (!CPlayerPrefs.HasKey(AdGroupKey)) CPlayerPrefs.SetInt(AdGroupKey, group);
    }

    /// <summary>
    /// Returns the friends to whom the player has sent gifts in the current period. The text consists of the period's start, "!", and the friends' ids, each
    /// after a comma.
    /// </summary>
    public static string GetGiftedFriends() => GetStringPlayerPrefs(SentGiftsKey, UPlayerPrefs.ToInvariantString(Stage.Clock.Now) + "!");

    public static void AddGiftedFriend(string id) => CPlayerPrefs.SetString(SentGiftsKey, GetGiftedFriends() + "," + id);
}
