using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The side panel with all that runs for a time: offers and activities, then the event quests. Where a reward waits, those stand first.</summary>
public sealed class EventPanel() : CardPanel("Events", Theme.Purple)
{
    /// <summary>What may stand above the quests, in this order. Each answers its row, or none while there is nothing to show.</summary>
    private static readonly IReadOnlyList<Func<Node?>> Online = [
        DailyRow.Make,
        // Whoever misses their door finds them without a search.
        ButterflyEnter.MakeRow,
        SubscriptionRow.Make,
        GiftPackagePanelItem.Make,
        static () => Tournament_Item.Make(runs: true),
        GoldPigEventItem.MakeRow,
        HolidayEventsItem.Make,
        SaleActivityItem.Make,
        LimitSaleRow.Make,
        // The next one only says when it begins.
        static () => Tournament_Item.Make(runs: false),
        HalloweenEnter.MakeRow,
        static () => OnLineActivityItem.Make(ActivityEnum.Coin),
        static () => OnLineActivityItem.Make(ActivityEnum.Level),
        static () => OnLineActivityItem.Make(ActivityEnum.Combo),
    ];

    private readonly Column quests = new() { FitWidth = true, FitHeight = true, Spacing = 16 };

    private static EventQuestManager Quests => AppFacade.Instance.GetEventQuestManager;

    /// <summary>The quests come a level before they are listed.</summary>
    public static IEnumerable<EventItem> Listed =>
        Data is { SourceData.EventShow: true, LevelData.CurrentAbsUnlockLevel: > Const.EventsOpenLevel }
            ? CUtils.OrderByState(Quests.GetCurrentItem().Values)
            : [];

    public static Node Make() => new EventPanel().Show();

    protected override void OnStart()
    {
        foreach (var make in Online)
            if (make() is { } row) Card.Rows.Add(row);
        Card.Rows.Add(quests);
        // Who has found them needs no guide to them.
        if (Listed.Any()) Data.GuideData.Events.Value = true;
        if (Listed.FirstOrDefault()?.EventQuestItemFinished() == true) quests.ToBack();
        ListQuests();
        if (Card.Rows.Children.Count == 1 && quests.Children.Count == 0) quests.Add(QuestRow.Nothing("Nothing is on right now. Check back soon!"));
        TimersManager.SetLoopableTimer(this, 1, Follow);
    }

    /// <summary>One that ran out has made room for the next.</summary>
    private void Follow()
    {
        if (!quests.Children.OfType<QuestRow>().Select(static row => row.Get<EventPanelItem>()!.Quest).SequenceEqual(Listed)) ListQuests();
    }

    protected override void OnDestroy() => EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);

    private void ListQuests()
    {
        quests.DestroyChildrenNow();
        foreach (var quest in Listed.ToList())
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
        var left = (int)Math.Ceiling(quest.Left.TotalSeconds);
        if (left == shown) return;
        shown = left;
        TimeText.Text = quest.EventQuestItemFinished() ? "" : $"{new CountDownTime(left)}";
    }
}
