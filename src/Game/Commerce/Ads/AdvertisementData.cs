namespace Quillet.Game;

/// <summary>Where the player came from, and how many ads they saw between levels.</summary>
public sealed class AdvertisementData : IData
{
    /// <summary>Since the player was last away for long.</summary>
    public int InterstitialAdDisplayCount { get => Player.InterAdShowTimes; set => Player.InterAdShowTimes = value; }

    /// <summary>Whether an ad has ever come by itself.</summary>
    public bool HasSeenInterstitial { get; set => UPlayerPrefs.SetBool(PrefKeys.HasSeenAd, field = value); } = UPlayerPrefs.GetBool(PrefKeys.HasSeenAd, false);

    public string ChannelGroupId { get; set => CPlayerPrefs.SetString(PrefKeys.ChannelGroup, field = value); } = "";
    public string ChannelConversion { get; set => CPlayerPrefs.SetString(PrefKeys.ChannelConversion, field = value); } = "";
    public string AppsflyerAllData { get; set => CPlayerPrefs.SetString(PrefKeys.AppsflyerAllData, field = value); } = "";

    /// <summary>Whether the group was known when the game started.</summary>
    public bool IsHasGroupId { get; private set; }
    public bool IsHasConversionData => CPlayerPrefs.HasKey(PrefKeys.ChannelConversion);

    private static PlayerData Player => Data.PlayerData;

    public void Initilize()
    {
        IsHasGroupId = CPlayerPrefs.HasKey(PrefKeys.ChannelGroup);
        // Nothing is written back that wasn't there.
        if (IsHasGroupId) ChannelGroupId = CPlayerPrefs.GetString(PrefKeys.ChannelGroup);
        if (IsHasConversionData) ChannelConversion = CPlayerPrefs.GetString(PrefKeys.ChannelConversion);
        if (CPlayerPrefs.HasKey(PrefKeys.AppsflyerAllData)) AppsflyerAllData = CPlayerPrefs.GetString(PrefKeys.AppsflyerAllData);
    }
}

/// <summary>What is known of the last ad of a kind, for reports.</summary>
public sealed class AdModel
{
    /// <summary>The place in the game.</summary>
    public string ingame_position = "";
    public string ad_platform = "";
    public string placement_id = "";
    public string video_id = "";
    /// <summary>What a thousand showings earn.</summary>
    public float ecpm;

    public void Clear() => (ingame_position, ad_platform, placement_id, video_id, ecpm) = ("", "", "", "", 0);
}
