namespace Quillet.Game;

/// <summary>Manages all quests, and counts for them what the player does.</summary>
public sealed class EventQuestManager : Component
{
    private EventQuestController? eventController;
    private QuestController? questController;
    private DailyQuestController? dailyQuestController;

    public HolidayQuestController? HolidayQuestController { get; private set; }

    /// <summary>
    /// Counts something that the player has done, for all quests. Exceptions are logged, so that an error in a quest doesn't interrupt the level.
    /// </summary>
    public void AddItemNum(Const.EventQuestType type, int amount)
    {
        try
        {
            if (Data.SourceData is not { } server) return;
            if (server.DailyQuestShow) dailyQuestController?.AddItemNum(type, amount);
            if (server.EventShow) eventController?.AddItemNum(type, amount);
            if (server.QuestShow) questController?.AddItemNum(type, amount);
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

    /// <summary>Replaces missing event quests with new ones, if the player has reached the required level.</summary>
    public void RefreshItem() => eventController?.CreatCurrentItems();

    /// <summary>Called when the player comes to the map. Chooses new daily quests once a day.</summary>
    public void GoToMapScene() => dailyQuestController?.GoToMapScene();

    // ---- event quests ----

    /// <summary>Returns the player's current event quests.</summary>
    public IReadOnlyDictionary<string, EventItem> GetCurrentItem() => eventController?.CurrentItems ?? [];

    public int CountEvents() => GetCurrentItem().Count;
    public bool HasNewEvent() => eventController?.hasAnyItemNeverShow == true;
    public int CountFinishedEvents() => eventController?.FinishAndNotRewardCount() ?? 0;
    public void SaveEventCurrentItems() => eventController?.SaveLocalConfig();
    public bool ClaimEvent(EventItem quest) => eventController?.ClickGetReward(quest) == true;

    // ---- daily quests and chains of quests ----

    public IReadOnlyList<QuestItem> GetCurrentDailyQuest() => dailyQuestController?.ShowItems ?? [];
    public bool HasNewDailyQuest() => dailyQuestController?.hasAnyItemNeverShow == true;
    public bool HasDailyFinished() => dailyQuestController?.HasAnyItemFinished == true;

    /// <summary>
    /// Returns the current quest of each quest chain. In spite of the name, these aren't the daily quests, which <see cref="GetCurrentDailyQuest"/> returns.
    /// </summary>
    public IReadOnlyList<QuestItem> GetDailyQuest() => questController?.ShowItems ?? [];

    public bool HasQuestFinished() => questController?.HasAnyItemFinished == true;

    /// <summary>Marks all quests on the quests panel as seen by the player.</summary>
    public void ItemShowed()
    {
        dailyQuestController?.AllItemShowed();
        questController?.AllItemShowed();
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.LoadServerJson, OnServerConfig);
        eventController = new();
        questController = new();
        dailyQuestController = new();
        HolidayQuestController = new();
        CommonController[] controllers = [eventController, questController, dailyQuestController, HolidayQuestController];
        foreach (var controller in controllers) controller.Init();
        Data.CurrencyData.OnBalanceChanged += CountCoins;
        // A holiday begins at midnight. Its tasks are loaded then, so that they count what the player does, even without a return to the map.
        Node.AddComponent(new DayChangeNotifier(
            static () => ActivityConfigLoader.ServerToday,
            static () => ActivityConfigLoader.LoadOncePerDay(static () => { })));
        if (RewardUtils.Instance.Exists()) RewardUtils.Instance.OneSecondAction += eventController.RemoveExpired;
    }

    protected override void OnDestroy() => Data.CurrencyData.OnBalanceChanged -= CountCoins;

    private static void OnServerConfig()
    {
        if (Data.SourceData is { } server) EventQuestController.SaveConfig(server.ItemQueue);
        ActivityConfigLoader.Load([.. MapActivityCanvas.DefaultPanelFactories.Keys]);
    }

    private void CountCoins(int amount) => AddItemNum(Const.EventQuestType.COIN, amount);
}
