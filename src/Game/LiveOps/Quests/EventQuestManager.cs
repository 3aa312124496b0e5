namespace Quillet.Game;

/// <summary>Owns the controllers of all quests, and tells them what the player has done.</summary>
public sealed class EventQuestManager : Component
{
    private EventQuestController? eventController;
    private QuestController? questController;
    private DailyQuestController? dailyQuestController;

    public HolidayQuestController? HolidayQuestController { get; private set; }

    /// <summary>
    /// Counts what the player has done for all quests. Exceptions are logged, so that an error in a quest doesn't interrupt the level.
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

    /// <summary>Adds event quests to empty slots, once the player has reached the level that opens them.</summary>
    public void RefreshItem() => eventController?.CreatCurrentItems();

    /// <summary>Called when the player comes to the map. Draws new daily quests if it is another day.</summary>
    public void GoToMapScene() => dailyQuestController?.GoToMapScene();

    // ---- event quests ----

    /// <summary>Returns the current quests by slot.</summary>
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

    /// <summary>In spite of its name, this returns the quests of the chains. The daily ones are <see cref="GetCurrentDailyQuest"/>.</summary>
    public IReadOnlyList<QuestItem> GetDailyQuest() => questController?.ShowItems ?? [];

    public bool HasQuestFinished() => questController?.HasAnyItemFinished == true;

    /// <summary>Marks all daily quests and chains as seen by the player.</summary>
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
        // A holiday begins at midnight, and its tasks have to count from then on, even if the player doesn't return to the map.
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
