namespace Quillet.Game;

/// <summary>State that features share until the game is closed. None of it is stored.</summary>
public sealed class ProcessData : IData
{
    /// <summary>Stars that the player has just won in a daily puzzle; -1 after they have been shown.</summary>
    public int dailyGetStar = -1;

    public bool IntoMapShowDailyPanel;
    public bool PlayerHasTag;
    public List<object> ActivityObjects = [];

    /// <summary>The names of the once-per-start pop-ups that have been shown since the start, joined without a separator.</summary>
    public string AutoShowActivitysDialogIDs = "";

    public bool ABBundleInitFinished;
    public int currentButterfly;
    public ActivityData? ActivityData;

    /// <summary>Whether pop-ups on the map have to wait, because a reward is still being animated or a guide is open or due.</summary>
    public bool Show13UserGuid;

    public bool PlayerSceneToMapButterflyGuide;
    public string ABLoadProgress = "OK";
    public bool DoFbLoginDialogShowQueueFinish;
    public bool FirstLoadLoginScene;
    public int LevelTemp;
    public bool TimeServerReachAble;
    public bool GetMainConfig;
    public bool GetActivityConfig;

    /// <summary>The result of the last upload of the score, for the debug console.</summary>
    public string rankUploadInfo = "";

    public string BuyiapCostMax_Login = "";
    public string BuyiapCostMax = "";
    public string tempFBInfo = "";
    public bool holidayConfigLoad;
    public int halloweenDot;
    public bool tvWrong3Guid;

    public void Initilize() => dailyGetStar = -1;
}
