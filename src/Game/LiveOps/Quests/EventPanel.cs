namespace Quillet.Game;

/// <summary>
/// The events panel of the sidebar, with the current offers, activities and event quests. If the player can claim a quest's reward, the quests come first.
/// </summary>
public sealed class EventPanel() : CardPanel("Events", Theme.Purple)
{
    /// <summary>The functions that create the panel's rows, from the top to the bottom. Each returns null if there is nothing to show.</summary>
    private static readonly IReadOnlyList<Func<Node?>> RowFactories = [
        DailyRow.Create,
        // The row for the garden levels is near the top, because some players overlook their button on the map.
        ButterflyEnter.CreateRow,
        SubscriptionRow.Create,
        GiftPackagePanelItem.Create,
        static () => Tournament_Item.Create(isRunning: true),
        GoldPigEventItem.CreateRow,
        HolidayEventsItem.Create,
        SaleActivityItem.Create,
        LimitSaleRow.Create,
        // Between two tournaments, this row says when the next one begins.
        static () => Tournament_Item.Create(isRunning: false),
        HalloweenEnter.CreateRow,
        static () => OnLineActivityItem.Create(ActivityEnum.Coin),
        static () => OnLineActivityItem.Create(ActivityEnum.Level),
        static () => OnLineActivityItem.Create(ActivityEnum.Combo),
    ];

    private readonly Column questRows = new() { FitWidth = true, FitHeight = true, Spacing = 16 };
    private IReadOnlyList<EventItem> listedQuests = [];

    private static EventQuestManager QuestManager => AppFacade.Instance.GetEventQuestManager;

    /// <summary>
    /// The event quests that the panel shows, finished ones first. The quests begin when the player reaches the level <see cref="Const.EventsOpenLevel"/>,
    /// but the panel only shows them one level later.
    /// </summary>
    public static IEnumerable<EventItem> VisibleQuests =>
        Data is { SourceData.EventShow: true, LevelData.CurrentAbsUnlockLevel: > Const.EventsOpenLevel }
            ? CUtils.OrderByState(QuestManager.GetCurrentItem().Values)
            : [];

    public static bool HasUnclaimedReward => VisibleQuests.Any(static quest => quest.EventQuestItemFinished());

    public static Node Create() => new EventPanel().CreateNode();

    protected override void OnStart()
    {
        foreach (var createRow in RowFactories)
            if (createRow() is { } row) Card.Rows.Add(row);
        Card.Rows.Add(questRows);
        // A player who has already found the event quests doesn't need the tutorial about them any more.
        if (VisibleQuests.Any()) Data.GuideData.Events.Value = true;
        if (HasUnclaimedReward) questRows.Index = 0;
        ListQuests();
        var isEmpty = Card.Rows.Children.Count == 1 && questRows.Children.Count == 0;
        if (isEmpty) questRows.Add(QuestRow.CreateEmptyNotice("Nothing is on right now. Check back soon!"));
        TimersManager.SetLoopableTimer(this, 1, UpdateQuests);
    }

    protected override void OnDestroy() => EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);

    /// <summary>Updates the list of event quests if a new quest has replaced an expired one.</summary>
    private void UpdateQuests()
    {
        if (!listedQuests.SequenceEqual(VisibleQuests)) ListQuests();
    }

    private void ListQuests()
    {
        questRows.DestroyChildrenNow();
        listedQuests = [.. VisibleQuests];
        foreach (var quest in listedQuests)
        {
            var row = questRows.Add(new QuestRow(QuestRowContent.FromQuest(quest, quest.ButtonText, () => Claim(quest))));
            row.AddComponent(new EventQuestCountdown(row, quest));
            quest.ShowUI();
        }
        QuestManager.SaveEventCurrentItems();
    }

    private void Claim(EventItem quest)
    {
        QuestManager.ClaimEvent(quest);
        ListQuests();
        EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
    }
}
