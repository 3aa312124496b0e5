namespace Quillet.Game;

/// <summary>Configures the bee offers for one player segment. For watching a video, bees reveal letters on the board.</summary>
public sealed class BeforeGameConfig_Data
{
    /// <summary>The <see cref="BusinessData.PlayerTag"/> of the segment.</summary>
    public string UserCampaign = "";

    /// <summary>Whether bees are offered in classic levels.</summary>
    public bool BeforeGame_RV_Main_IsShown;

    public bool BeforeGame_RV_Daily_isShown;

    /// <summary>The first classic level with an offer.</summary>
    public int BeforeGame_RV_BeginLv;

    /// <summary>The chance of an offer at the start of a level, in percent.</summary>
    public int BeforeGame_RV_Rate;

    /// <summary>How many bees one video brings.</summary>
    public int BeforeGame_RV_BeeCount;

    /// <summary>After this many declined offers in a row, there are no more in the same session.</summary>
    public int BeforeGame_RV_Limit;

    /// <summary>The maximum number of videos in a session.</summary>
    public int BeforeGame_RV_MaxTimes;
}

public sealed class BeforeGameConfig : BaseSheet<BeforeGameConfig_Data>;

/// <summary>Loads the configuration of the bee offers.</summary>
public sealed class BeeData : IData
{
    private BeforeGameConfig? configs;

    /// <summary>The configuration for the player's segment, or the first one if there is none for it. Chosen once, when it is first read.</summary>
    public BeforeGameConfig_Data? Config => field ??=
        configs?.dataList.Find(static row => row.UserCampaign == Data.BusinessData.PlayerTag) ?? configs?.dataList.FirstOrDefault();

    public void Initilize() =>
        configs = DataHepler.LoadLocalAsset<BeforeGameConfig>($"{Const.ConfigBundleFolder}/{Const.LocalBeeConfig}", Const.LocalBeeConfig);
}

/// <summary>Counts how the player has answered the bee offers of this session.</summary>
public static class BeeVideoTmepData
{
    private static readonly PerStage<(int Videos, int Declined)> CountsPerStage = new();

    /// <summary>How many videos were started.</summary>
    public static int showVideoCnt => CountsPerStage.Value.Videos;

    /// <summary>How many offers were declined since the last video.</summary>
    public static int closeCnt => CountsPerStage.Value.Declined;

    public static void OnVideoWatched() => CountsPerStage.Value = (showVideoCnt + 1, 0);
    public static void OnOfferDeclined() => CountsPerStage.Value = (showVideoCnt, closeCnt + 1);
    public static void Reset() => CountsPerStage.Value = default;
}
