namespace Quillet.Game;

/// <summary>The advertising campaign that brought the player to the game, and the interstitials that the player has seen.</summary>
public sealed class AdvertisementData : IData
{
    /// <summary>The number of full-screen ads that the player has seen. Reset when the player returns after a break of some hours.</summary>
    public int InterstitialAdDisplayCount { get => Player.InterAdShowTimes; set => Player.InterAdShowTimes = value; }

    /// <summary>Whether the player has ever seen a full-screen ad.</summary>
    public bool HasSeenInterstitial { get; set => UPlayerPrefs.SetBool(PrefKeys.HasSeenAd, field = value); } = UPlayerPrefs.GetBool(PrefKeys.HasSeenAd, false);

    public string ChannelGroupId { get; set => CPlayerPrefs.SetString(PrefKeys.ChannelGroup, field = value); } = "";
    public string ChannelConversion { get; set => CPlayerPrefs.SetString(PrefKeys.ChannelConversion, field = value); } = "";
    public string AppsflyerAllData { get; set => CPlayerPrefs.SetString(PrefKeys.AppsflyerAllData, field = value); } = "";

    /// <summary>Whether <see cref="ChannelGroupId"/> was already stored when the game started.</summary>
    public bool HadStoredGroupId { get; private set; }

    public bool IsHasConversionData => CPlayerPrefs.HasKey(PrefKeys.ChannelConversion);

    private static PlayerData Player => Data.PlayerData;

    public void Initilize()
    {
        HadStoredGroupId = CPlayerPrefs.HasKey(PrefKeys.ChannelGroup);
        // Setting one of these properties also stores it. Values that aren't stored yet must stay missing, so only the others are set.
        if (HadStoredGroupId) ChannelGroupId = CPlayerPrefs.GetString(PrefKeys.ChannelGroup);
        if (IsHasConversionData) ChannelConversion = CPlayerPrefs.GetString(PrefKeys.ChannelConversion);
        if (CPlayerPrefs.HasKey(PrefKeys.AppsflyerAllData)) AppsflyerAllData = CPlayerPrefs.GetString(PrefKeys.AppsflyerAllData);
    }
}

/// <summary>Describes an ad for reports.</summary>
public sealed partial class AdModel
{
    /// <summary>The place in the game where the ad was shown.</summary>
    public string ingame_position = "";

    public string ad_platform = "";
    public string placement_id = "";
    public string video_id = "";

    /// <summary>The earnings from the ad per thousand impressions.</summary>
    public float ecpm;
}
