namespace Quillet.Game;

/// <summary>Manages all quests, and counts for them what the player does.</summary>
public sealed partial class EventQuestManager : Component
{
    private EventQuestController? eventQuests;
    private QuestController? questChains;
    private DailyQuestController? dailyQuests;

    public HolidayQuestController? HolidayQuestController { get; private set; }

    /// <summary>
    /// Counts something that the player has done, for all quests. Exceptions are logged, so that an error in a quest doesn't interrupt the level.
    /// </summary>
    public void AddItemNum(Const.EventQuestType type, int amount)
    {
        try
        {
            if (Data.SourceData is not { } server) return;
            if (server.DailyQuestShow) dailyQuests?.AddItemNum(type, amount);
            if (server.EventShow) eventQuests?.AddItemNum(type, amount);
            if (server.QuestShow) questChains?.AddItemNum(type, amount);
            HolidayQuestController?.AddItemNum(type, amount);
            EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
            if (Data.LevelData.CurrentAbsUnlockLevel == Const.EventsOpenLevel) RefreshItem();
        }
        catch (Exception error)
        {
            KeelLog.Log.Exception(error);
            ReportDataManager.AnlyTag("E-AddItemNum");
        }
    }

    /// <summary>Marks all quests on the quests panel as seen by the player.</summary>
    public void ItemShowed()
    {
        dailyQuests?.AllItemShowed();
        questChains?.AllItemShowed();
    }

    // ---- event quests ----

    /// <summary>Replaces missing event quests with new ones, if the player has reached the required level.</summary>
    public void RefreshItem() => eventQuests?.CreatCurrentItems();

    /// <summary>Returns the player's current event quests.</summary>
    public IReadOnlyDictionary<string, EventItem> GetCurrentItem() => eventQuests?.CurrentItems ?? [];

    public void SaveEventCurrentItems() => eventQuests?.SaveLocalConfig();
    public bool ClaimEvent(EventItem quest) => eventQuests?.ClickGetReward(quest) == true;

    // ---- daily quests ----

    /// <summary>Called when the player comes to the map. Chooses new daily quests once a day.</summary>
    public void GoToMapScene() => dailyQuests?.GoToMapScene();

    public IReadOnlyList<QuestItem> GetCurrentDailyQuest() => dailyQuests?.ShowItems ?? [];
    public bool HasDailyFinished() => dailyQuests?.HasAnyItemFinished == true;

    // ---- chains of quests ----

    /// <summary>Returns the current quest of each chain, not the daily quests.</summary>
    public IReadOnlyList<QuestItem> GetDailyQuest() => questChains?.ShowItems ?? [];

    public bool HasQuestFinished() => questChains?.HasAnyItemFinished == true;

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.LoadServerJson, OnServerConfig);
        eventQuests = new();
        questChains = new();
        dailyQuests = new();
        HolidayQuestController = new();
        CommonController[] controllers = [eventQuests, questChains, dailyQuests, HolidayQuestController];
        foreach (var controller in controllers) controller.Init();
        Data.CurrencyData.OnBalanceChanged += CountCoins;
        // A holiday begins at midnight. Its tasks are loaded then, so that they count what the player does, even without a return to the map.
        Node.AddComponent(new DayChangeNotifier(
            static () => ActivityConfigLoader.ServerToday,
            static () => ActivityConfigLoader.LoadOncePerDay(static () => { })));
        if (RewardUtils.Instance.Exists()) RewardUtils.Instance.OneSecondAction += eventQuests.RemoveExpired;
    }

    protected override void OnDestroy() => Data.CurrencyData.OnBalanceChanged -= CountCoins;

    private static void OnServerConfig()
    {
        if (Data.SourceData is { } server) EventQuestController.SaveConfig(server.ItemQueue);
        ActivityConfigLoader.Load([.. MapActivityCanvas.DefaultPanelFactories.Keys]);
    }

    private void CountCoins(int amount) => AddItemNum(Const.EventQuestType.COIN, amount);
}
