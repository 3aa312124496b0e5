namespace Quillet.Game;

/// <summary>Configures an offer for one group of players: if they watch a video, bees reveal letters on the board.</summary>
public sealed class BeforeGameConfig_Data
{
    /// <summary>The group of players, as in <see cref="BusinessData.PlayerTag"/>.</summary>
    public string UserCampaign = "";

    /// <summary>Whether the offer appears in classic levels.</summary>
    public bool BeforeGame_RV_Main_IsShown;

    public bool BeforeGame_RV_Daily_isShown;

    /// <summary>The first classic level in which the offer can appear.</summary>
    public int BeforeGame_RV_BeginLv;

    /// <summary>The chance in percent that the offer appears at the start of a level.</summary>
    public int BeforeGame_RV_Rate;

    /// <summary>The number of bees that the player gets for one video.</summary>
    public int BeforeGame_RV_BeeCount;

    /// <summary>The number of declined offers in a row after which no more appear in this session.</summary>
    public int BeforeGame_RV_Limit;

    /// <summary>The maximum number of videos for bees in one session.</summary>
    public int BeforeGame_RV_MaxTimes;
}

public sealed class BeforeGameConfig : BaseSheet<BeforeGameConfig_Data>;

/// <summary>Loads the configuration of the offers of bees for videos.</summary>
public sealed class BeeData : IData
{
    private BeforeGameConfig? configs;

    /// <summary>The configuration for the player's group, or the first one if there is none for that group. It is chosen only once.</summary>
    public BeforeGameConfig_Data? Config => field ??=
        configs?.dataList.Find(static row => row.UserCampaign == Data.BusinessData.PlayerTag) ?? configs?.dataList.FirstOrDefault();

    public void Initilize() =>
        configs = DataHepler.LoadLocalAsset<BeforeGameConfig>($"{Const.ConfigBundleFolder}/{Const.LocalBeeConfig}", Const.LocalBeeConfig);
}

/// <summary>Counts how many offers of bees the player has accepted and declined in this session.</summary>
public static class BeeVideoTmepData
{
    private static readonly PerStage<(int Videos, int Declined)> CountsPerStage = new();

    /// <summary>The number of videos that were started for bees.</summary>
    public static int showVideoCnt => CountsPerStage.Value.Videos;

    /// <summary>The number of offers that the player has declined since the last video.</summary>
    public static int closeCnt => CountsPerStage.Value.Declined;

    public static void OnVideoWatched() => CountsPerStage.Value = (showVideoCnt + 1, 0);
    public static void OnOfferDeclined() => CountsPerStage.Value = (showVideoCnt, closeCnt + 1);
    public static void Reset() => CountsPerStage.Value = default;
}
