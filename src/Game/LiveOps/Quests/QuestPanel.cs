using RewardLocation = Quillet.Game.PropStatisticsData.RewardLocation;

namespace Quillet.Game;

/// <summary>
/// The quests panel of the sidebar, with the holiday tasks, the daily quests, and the chains of quests. Groups with a reward to claim come first.
/// </summary>
public sealed class QuestPanel() : CardPanel("Quests", Theme.Coral)
{
    private const float ScrollDuration = 0.4f;

    /// <summary>Whether the panel was opened to show the holiday tasks, which then come first.</summary>
    private bool isForHoliday;

    /// <summary>
    /// The methods that add the groups of quests, from the top to the bottom. The order stays the same while the panel is open. Otherwise a group would move
    /// away when the player claims its last reward.
    /// </summary>
    private Action[] addGroups = [];

    private static EventQuestManager QuestManager => AppFacade.Instance.GetEventQuestManager;

    public static Node Create() => new QuestPanel().CreateNode();

    /// <summary>Opens the panel with the holiday tasks at the top, even if other groups have a reward to claim.</summary>
    public static void ShowHoliday()
    {
        SceneComponents.Find<MapSidebar>()?.ShowPanel(MapTab.Quests);
        if (SceneComponents.Find<QuestPanel>() is { } panel) panel.isForHoliday = true;
    }

    protected override void OnStart()
    {
        if (Data.SourceData is not { } server) return;
        // A player who has already found the quests doesn't need the tutorial about them any more.
        Data.GuideData.Quests.Value = true;
        addGroups = [.. OrderGroups(server)];
        ListQuests();
        // At midnight, new daily quests appear, so the list must be updated.
        Node.AddComponent(new DayChangeNotifier(static () => DailyPuzzle.Today, ListQuests));
    }

    /// <summary>Returns the methods that add the groups of quests. Groups with a reward to claim come first.</summary>
    private IEnumerable<Action> OrderGroups(IronSourceData server)
    {
        var hasHolidayReward = QuestManager.HolidayQuestController?.HasTaskItemWaitClaim > 0;
        List<(bool IsFirst, Action Add)> groups = [(isForHoliday || hasHolidayReward, AddHolidayTasks)];
        if (server.DailyQuestShow) groups.Add((QuestManager.HasDailyFinished(), AddDailyQuests));
        if (server.QuestShow) groups.Add((QuestManager.HasQuestFinished(), AddQuestChains));
        return groups.OrderByDescending(static group => group.IsFirst).Select(static group => group.Add);
    }

    private void ListQuests()
    {
        Card.Rows.DestroyChildrenNow();
        foreach (var addGroup in addGroups) addGroup();
        QuestManager.ItemShowed();
    }

    /// <summary>Called when the player has claimed a reward. Scrolls to the next quest whose reward can be claimed.</summary>
    private void OnClaimed()
    {
        ListQuests();
        var finished = Card.Rows.Children.OfType<QuestRow>().FirstOrDefault(static row => row.Bar.Value == 1);
        if (finished is not null) Card.Scroller.ScrollTo(finished, ScrollDuration);
    }

    private void AddDailyQuests() =>
        AddQuests("Today", QuestManager.GetCurrentDailyQuest(), RewardLocation.daily_quest, "All done for today!");

    private void AddQuestChains() =>
        AddQuests("Step by step", QuestManager.GetDailyQuest(), RewardLocation.quest, "You've done them all!");

    /// <param name="emptyText">The text that is shown if there are no quests.</param>
    private void AddQuests(string title, IReadOnlyList<QuestItem> quests, RewardLocation rewardSource, string emptyText)
    {
        Card.Rows.Add(new Label { Text = title, TextSize = 38, Color = Theme.Ink, Size = (TallCard.InnerWidth, 50) });
        foreach (var quest in CUtils.OrderByState(quests))
        {
            quest.RewardSource = rewardSource;
            var content = QuestRowContent.FromQuest(quest, LanguageManager.Get("Common_Btn_Go"), () => Claim(quest));
            var row = Card.Rows.Add(new QuestRow(content));
            if (quest.DifficultDegree == EventQuestItem.DifficultyDegree.Special)
                row.Add(new Badge("Hard") { Position = (-40, -18) });
        }
        if (quests.Count == 0) Card.Rows.Add(QuestRow.CreateEmptyNotice(emptyText));
    }

    private void AddHolidayTasks()
    {
        if (!HolidayQuestController.IsIntroduced || QuestManager.HolidayQuestController is not { } holiday) return;
        var tasks = holiday.AvailableTasks.OrderByDescending(static task => task.IsDone).ToList();
        if (tasks.Count == 0) return;
        Card.Rows.Add(new HolidayPanelTitle(holiday));
        foreach (var task in tasks) Card.Rows.Add(HolidayPanelItem.Create(task, holiday, OnClaimed));
    }

    private void Claim(QuestItem quest)
    {
        var isDailyQuest = quest.RewardSource != RewardLocation.quest;
        var isHard = quest.DifficultDegree == EventQuestItem.DifficultyDegree.Special;
        if (isDailyQuest) ReportDataManager.PlayerClaimDailyQuest(isHard, quest.itemID);
        else ReportDataManager.PlayerClaimQuest(quest.itemID);
        quest.ClickGetReward();
        OnClaimed();
        EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
    }
}
