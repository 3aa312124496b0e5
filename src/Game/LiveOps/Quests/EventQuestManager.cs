namespace Quillet.Game;

/// <summary>Where the game tells what the player did, for all quests that count it.</summary>
public sealed class EventQuestManager : Component
{
    private EventQuestController? eventController;
    private QuestController? questController;
    private DailyQuestController? dailyQuestController;

    public HolidayQuestController? HolidayQuestController { get; private set; }

    /// <summary>Never fails into the game that calls it.</summary>
    public void AddItemNum(Const.EventQuestType type, int num)
    {
        try
        {
            if (Data.SourceData is not { } server) return;
            if (server.DailyQuestShow) dailyQuestController?.AddItemNum(type, num);
            if (server.EventShow) eventController?.AddItemNum(type, num);
            if (server.QuestShow) questController?.AddItemNum(type, num);
            HolidayQuestController?.AddItemNum(type, num);
            EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
            if (Data.LevelData.CurrentAbsUnlockLevel == Const.EventsOpenLevel) RefreshItem();
        }
        catch (Exception error)
        {
            KeelLog.Log.Exception(error);
            ReportDataManager.AnlyTag("E-AddItemNum");
        }
    }

    public void RefreshItem() => eventController?.CreatCurrentItems();
    public void GoToMapScene() => dailyQuestController?.GoToMapScene();

    // ---- what the map shows ----

    /// <summary>The event quests by slot.</summary>
    public IReadOnlyDictionary<string, EventItem> GetCurrentItem() => eventController?.CurrentItems ?? [];
    public int GetEventNum() => GetCurrentItem().Count;
    public bool HasNew_Event() => eventController?.hasAnyItemNeverShow == true;
    public int HasFinished_Event() => eventController?.FinishAndNotRewardCount() ?? 0;
    public void SaveEventCurrentItems() => eventController?.SaveLocalConfig();
    public bool ClaimEvent(EventItem quest) => eventController?.ClickGetReward(quest) == true;

    public IReadOnlyList<QuestItem> GetCurrentDailyQuest() => dailyQuestController?.ShowItems ?? [];
    public bool HasDailyNotShowed() => dailyQuestController?.hasAnyItemNeverShow == true;
    public bool HasDailyFinished() => dailyQuestController?.HasAnyItemFinished == true;

    /// <summary>The quests of the chains, whatever the name says.</summary>
    public IReadOnlyList<QuestItem> GetDailyQuest() => questController?.ShowItems ?? [];
    public bool HasQuestFinished() => questController?.HasAnyItemFinished == true;

    /// <summary>The player has seen all that is listed.</summary>
    public void ItemShowed()
    {
        dailyQuestController?.AllItemShowed();
        questController?.AllItemShowed();
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.LoadServerJson, OnServerConfig);
        (eventController, questController, dailyQuestController, HolidayQuestController) = (new(), new(), new(), new());
        foreach (var controller in (CommonController[])[eventController, questController, dailyQuestController, HolidayQuestController]) controller.Init();
        Data.CurrencyData.OnBalanceChanged += OnCoins;
        // A holiday begins at midnight, and what is won from then on counts for it.
        Node.AddComponent(new DayChangeNotifier(static () => ActivityConfigLoader.ServerToday, static () => ActivityConfigLoader.LoadOncePerDay(static () => { })));
        if (RewardUtils.Instance.Exists()) RewardUtils.Instance.OneSecondAction += eventController.RemoveExpired;
    }

    protected override void OnDestroy() => Data.CurrencyData.OnBalanceChanged -= OnCoins;

    private static void OnServerConfig()
    {
        if (Data.SourceData is { } server) EventQuestController.SaveConfig(server.ItemQueue);
        ActivityConfigLoader.Load([.. MapActivityCanvas.Panels.Keys]);
    }

    private void OnCoins(int amount) => AddItemNum(Const.EventQuestType.COIN, amount);
}
