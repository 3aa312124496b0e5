namespace Quillet.Game;

/// <summary>The side panel with the tasks of a holiday, the daily quests and the chains. Where a reward waits as it opens, that stands first.</summary>
public sealed class QuestPanel() : CardPanel("Quests", Theme.Coral)
{
    private const float RollTime = 0.4f;

    private bool forHoliday;
    /// <summary>They keep their places, or a list would leave the player's hand with its last reward.</summary>
    private Action[] lists = [];

    private static EventQuestManager Quests => AppFacade.Instance.GetEventQuestManager;

    public static Node Create() => new QuestPanel().CreateNode();

    /// <summary>With the holiday's tasks at the top, whatever waits below.</summary>
    public static void ShowHoliday()
    {
        SceneComponents.Find<MapSidebar>()?.ShowPanel(MapTab.Quests);
        if (SceneComponents.Find<QuestPanel>() is { } panel) panel.forHoliday = true;
    }

    protected override void OnStart()
    {
        if (Data.SourceData is not { } server) return;
        // Who has found them needs no guide to them.
        Data.GuideData.Quests.Value = true;
        List<(bool Pays, Action List)> groups = [(forHoliday || Quests.HolidayQuestController?.HasTaskItemWaitClaim > 0, ListHoliday)];
        if (server.DailyQuestShow)
            groups.Add((Quests.HasDailyFinished(),
                () => List("Today", Quests.GetCurrentDailyQuest(), PropStatisticsData.RewardLocation.daily_quest, "All done for today!")));
        if (server.QuestShow)
            groups.Add((Quests.HasQuestFinished(),
                () => List("Step by step", Quests.GetDailyQuest(), PropStatisticsData.RewardLocation.quest, "You've done them all!")));
        lists = [.. groups.OrderByDescending(static group => group.Pays).Select(static group => group.List)];
        OnItemChanged();
        // The map has just found the day's quests.
        Node.AddComponent(new DayChangeNotifier(static () => DailyPuzzle.Today, OnItemChanged));
    }

    /// <summary>Shows the lists as they are now.</summary>
    private void OnItemChanged()
    {
        Card.Rows.DestroyChildrenNow();
        foreach (var list in lists) list();
        Quests.ItemShowed();
    }

    /// <summary>A reward was taken. Where another one waits, the list rolls to it.</summary>
    private void OnClaimed()
    {
        OnItemChanged();
        if (Card.Rows.Children.OfType<QuestRow>().FirstOrDefault(static row => row.Bar.Value == 1) is { } next) Card.Scroller.ScrollTo(next, RollTime);
    }

    private void List(string title, IReadOnlyList<QuestItem> quests, PropStatisticsData.RewardLocation type, string nothing)
    {
        Card.Rows.Add(QuestRow.CreateTitle(title));
        foreach (var quest in CUtils.OrderByState(quests))
        {
            quest.type = type;
            var row = Card.Rows.Add(new QuestRow(quest, LanguageManager.Get("Common_Btn_Go"), () => Claim(quest)));
            if (quest.DifficultDegree == EventQuestItem.DifficultyDegree.Special) row.Add(new Badge("Hard") { Position = (-40, -18) });
        }
        if (quests.Count == 0) Card.Rows.Add(QuestRow.CreateEmptyNotice(nothing));
    }

    private void ListHoliday()
    {
        if (!HolidayQuestController.IsIntroduced || Quests.HolidayQuestController is not { } holiday) return;
        if (holiday.AvailableTasks.ToList() is not { Count: > 0 } tasks) return;
        Card.Rows.Add(new HolidayPanelTitle(holiday));
        foreach (var task in tasks.OrderBy(static task => task.IsDone ? 0 : 1)) Card.Rows.Add(HolidayPanelItem.Create(task, holiday, OnClaimed));
    }

    private void Claim(QuestItem quest)
    {
        if (quest.type == PropStatisticsData.RewardLocation.quest) ReportDataManager.PlayerClaimQuest(quest.itemID);
        else ReportDataManager.PlayerClaimDailyQuest(quest.DifficultDegree == EventQuestItem.DifficultyDegree.Special, quest.itemID);
        quest.ClickGetReward();
        OnClaimed();
        EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
    }
}
