using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The side panel with all that runs for a time: offers and activities, then the event quests. Where a reward waits, those stand first.</summary>
public sealed class EventPanel() : CardPanel("Events", Theme.Purple)
{
    /// <summary>What may stand above the quests, in this order. Each answers its row, or none while there is nothing to show.</summary>
    private static readonly IReadOnlyList<Func<Node?>> Online = [
        DailyRow.Create,
        // Whoever misses their door finds them without a search.
        ButterflyEnter.CreateRow,
        SubscriptionRow.Create,
        GiftPackagePanelItem.Create,
        static () => Tournament_Item.Create(runs: true),
        GoldPigEventItem.CreateRow,
        HolidayEventsItem.Create,
        SaleActivityItem.Create,
        LimitSaleRow.Create,
        // The next one only says when it begins.
        static () => Tournament_Item.Create(runs: false),
        HalloweenEnter.CreateRow,
        static () => OnLineActivityItem.Create(ActivityEnum.Coin),
        static () => OnLineActivityItem.Create(ActivityEnum.Level),
        static () => OnLineActivityItem.Create(ActivityEnum.Combo),
    ];

    private readonly Column quests = new() { FitWidth = true, FitHeight = true, Spacing = 16 };

    private static EventQuestManager Quests => AppFacade.Instance.GetEventQuestManager;

    /// <summary>The quests come a level before they are listed.</summary>
    public static IEnumerable<EventItem> VisibleQuests =>
        Data is { SourceData.EventShow: true, LevelData.CurrentAbsUnlockLevel: > Const.EventsOpenLevel }
            ? CUtils.OrderByState(Quests.GetCurrentItem().Values)
            : [];

    public static Node Create() => new EventPanel().CreateNode();

    protected override void OnStart()
    {
        foreach (var make in Online)
            if (make() is { } row) Card.Rows.Add(row);
        Card.Rows.Add(quests);
        // Who has found them needs no guide to them.
        if (VisibleQuests.Any()) Data.GuideData.Events.Value = true;
        if (VisibleQuests.FirstOrDefault()?.EventQuestItemFinished() == true) quests.ToBack();
        ListQuests();
        if (Card.Rows.Children.Count == 1 && quests.Children.Count == 0) quests.Add(QuestRow.CreateEmptyNotice("Nothing is on right now. Check back soon!"));
        TimersManager.SetLoopableTimer(this, 1, Follow);
    }

    /// <summary>One that ran out has made room for the next.</summary>
    private void Follow()
    {
        if (!quests.Children.OfType<QuestRow>().Select(static row => row.Get<EventPanelItem>()!.Quest).SequenceEqual(VisibleQuests)) ListQuests();
    }

    protected override void OnDestroy() => EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);

    private void ListQuests()
    {
        quests.DestroyChildrenNow();
        foreach (var quest in VisibleQuests.ToList())
        {
            var row = quests.Add(new QuestRow(quest, quest.ButtonText, () => Claim(quest)));
            row.AddComponent(new EventPanelItem(row, quest));
            quest.ShowUI();
        }
        Quests.SaveEventCurrentItems();
    }

    private void Claim(EventItem quest)
    {
        Quests.ClaimEvent(quest);
        ListQuests();
        EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
    }
}

/// <summary>Counts down on the row of an event quest.</summary>
public sealed class EventPanelItem(QuestRow row, EventItem quest) : Component
{
    private readonly Label TimeText = new() { TextSize = Theme.Small, Color = Theme.Ink, Anchor = Right, Position = (-88, -48) };
    private int shown = -1;

    public EventItem Quest => quest;

    protected override void OnCreate()
    {
        row.Button.Y = 14;
        row.Add(TimeText);
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        var left = (int)Math.Ceiling(quest.TimeLeft.TotalSeconds);
        if (left == shown) return;
        shown = left;
        TimeText.Text = quest.EventQuestItemFinished() ? "" : $"{new CountDownTime(left)}";
    }
}
