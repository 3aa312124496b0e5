namespace Quillet.Game;

/// <summary>Configures the bee offers for one player segment. For watching a video, bees reveal letters on the board.</summary>
public sealed class BeforeGameConfig_Data
{
    public string UserCampaign = "";

    /// <summary>Whether bees are offered in classic levels.</summary>
    public bool BeforeGame_RV_Main_IsShown;

    public bool BeforeGame_RV_Daily_isShown;

    /// <summary>The first classic level with an offer.</summary>
    public int BeforeGame_RV_BeginLv;

    /// <summary>The chance of an offer at the start of a level, in percent.</summary>
    public int BeforeGame_RV_Rate;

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
    private BeforeGameConfig? _configList;

    /// <summary>The configuration for the player's segment, or the first one if there is none for it. Chosen once, when it is first read.</summary>
    public BeforeGameConfig_Data? Config => field ??=
        _configList?.dataList.Find(static row => row.UserCampaign == Data.BusinessData.PlayerTag) ?? _configList?.dataList.FirstOrDefault();

    public void Initilize() =>
        _configList = DataHepler.LoadLocalAsset<BeforeGameConfig>($"{Const.ConfigBundleFolder}/{Const.LocalBeeConfig}", Const.LocalBeeConfig);
}

/// <summary>Counts how the player has answered the bee offers of this session.</summary>
public static class BeeVideoTmepData
{
    private static readonly PerStage<(int Shown, int Closed)> counts = new(static () => (0, 0));

    /// <summary>How many videos were started.</summary>
    public static int showVideoCnt => counts.Value.Shown;

    /// <summary>How many offers were declined since the last video.</summary>
    public static int closeCnt => counts.Value.Closed;

    public static void OnVideoWatched() => counts.Value = (showVideoCnt + 1, 0);
    public static void OnOfferDeclined() => counts.Value = (showVideoCnt, closeCnt + 1);
    public static void Reset() => counts.Value = default;
}
