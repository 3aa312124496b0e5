namespace Quillet.Game;

/// <summary>When bees are offered to players of one segment, and how many.</summary>
public sealed class BeforeGameConfig_Data
{
    public string UserCampaign = "";
    /// <summary>In classic levels.</summary>
    public bool BeforeGame_RV_Main_IsShown;
    public bool BeforeGame_RV_Daily_isShown;
    /// <summary>From this level on.</summary>
    public int BeforeGame_RV_BeginLv;
    /// <summary>In percent of the levels' starts.</summary>
    public int BeforeGame_RV_Rate;
    public int BeforeGame_RV_BeeCount;
    /// <summary>After so many refusals in a row there are no more offers in a run.</summary>
    public int BeforeGame_RV_Limit;
    /// <summary>So many videos in a run at most.</summary>
    public int BeforeGame_RV_MaxTimes;
}

public sealed class BeforeGameConfig : BaseSheet<BeforeGameConfig_Data>;

/// <summary>The offer of bees before a level.</summary>
public sealed class BeeData : IData
{
    private BeforeGameConfig? _configList;

    /// <summary>That of the player's segment when it was first asked for, or else the first one.</summary>
    public BeforeGameConfig_Data? Config => field ??=
        _configList?.dataList.Find(static row => row.UserCampaign == Data.BusinessData.PlayerTag) ?? _configList?.dataList.FirstOrDefault();

    public void Initilize() =>
        _configList = DataHepler.LoadLocalAsset<BeforeGameConfig>($"{Const.ConfigBundleFolder}/{Const.LocalBeeConfig}", Const.LocalBeeConfig);
}

/// <summary>What became of the offers since the player came.</summary>
public static class BeeVideoTmepData
{
    private static readonly PerStage<(int Shown, int Closed)> counts = new(static () => (0, 0));

    /// <summary>Videos that were begun.</summary>
    public static int showVideoCnt => counts.Value.Shown;
    /// <summary>Offers that were refused since then.</summary>
    public static int closeCnt => counts.Value.Closed;

    public static void OnVideoWatched() => counts.Value = (showVideoCnt + 1, 0);
    public static void OnOfferDeclined() => counts.Value = (showVideoCnt, closeCnt + 1);
    public static void Reset() => counts.Value = default;
}
