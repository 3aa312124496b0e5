namespace Quillet.Game;

/// <summary>Notes that one feature leaves for another within a run. None of them is stored.</summary>
public sealed class ProcessData : IData
{
    /// <summary>Stars just won in the daily puzzle; -1 once they were shown.</summary>
    public int dailyGetStar = -1;
    public bool IntoMapShowDailyPanel;
    public bool PlayerHasTag;
    public List<object> ActivitysObjects = [];
    /// <summary>The dialogs that showed themselves in this run: each does so once.</summary>
    public string AutoShowActivitysDialogIDs = "";
    public bool ABBundleInitFinished;
    public int currentButterfly;
    public ActivityData? ActivityData;
    /// <summary>Pop-ups on the map wait: a reward is still on its way, or a guide is open.</summary>
    public bool Show13UserGuid;
    public bool PlayerSceneToMapButterflyGuide;
    public string ABLoadProgress = "OK";
    public bool DoFbLoginDialogShowQueueFinish;
    public bool FirstLoadLoginScene;
    public int LevelTemp;
    public bool TimeServerReachAble;
    public bool GetMainConfig;
    public bool GetActivityConfig;
    /// <summary>What happened with the score's upload, for the debug console.</summary>
    public string rankUploadInfo = "";
    public string BuyiapCostMax_Login = "";
    public string BuyiapCostMax = "";
    public string tempFBInfo = "";
    public bool holidayConfigLoad;
    public int halloweenDot;
    public bool tvWrong3Guid;

    public void Initilize() => dailyGetStar = -1;
}
