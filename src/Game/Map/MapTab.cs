using Quillet.Service;

namespace Quillet.Game;

/// <summary>A panel that slides over the map from the side.</summary>
/// <param name="Icon">The icon of the panel's button in the <see cref="TabBar"/>. Null for panels that are opened from elsewhere.</param>
/// <param name="CreatePanel">Called each time the player opens the panel, so it always shows the current state.</param>
public sealed record MapTab(int Number, string Name, Picture? Icon, Func<Node> CreatePanel)
{
    public const int Worlds = 0, Ranking = 1, Inbox = 2, DailyGift = 6, Events = 7, Quests = 8, Daily = 9;

    /// <summary>The numbers of panels that need the server's time. Currently, no panel has one of these numbers.</summary>
    private const int FirstTimedTab = 3, LastTimedTab = 5;

    /// <summary>All panels, in the order of their buttons in the tab bar.</summary>
    public static IReadOnlyList<MapTab> All { get; } =
    [
        new(Worlds, "Worlds", "ui/icon-map", WorldsPanel.Create),
        new(Quests, "Quests", "ui/icon-scroll", QuestPanel.Create)
        {
            IsAvailable = static () => QuestWindow.HasQuests, GetBadgeText = QuestWindow.GetBadgeText,
        },
        new(Ranking, "Ranking", "ui/icon-trophy", GlobalRankPanel.Create)
        {
            // Players who haven't unlocked the ranking yet only see it if they have received a reward there, or have friends to send coins to.
            IsAvailable = static () => Data.LevelData.CurrentAbsUnlockLevel >= Const.RankingUnlockLevel || Data.RankData.GetedRewardTime != ""
                || Data.FireBaseData.Friends.Keys.Any(static id => ComputerFriend.FindNumber(id) is null),
        },
        new(DailyGift, "Gifts", "ui/icon-gift", DailySignController.Create)
        {
            IsAvailable = DailySignController.IsValid, GetBadgeText = static () => DailySignController.isCanClaim() ? "!" : "",
        },
        new(Inbox, "Inbox", "ui/icon-love-letter", InboxPanel.Create)
        {
            IsAvailable = InboxStatus.TryUnlock, GetBadgeText = static () => InboxStatus.BadgeText,
        },
        new(Events, "Events", null, EventPanel.Create),
        new(Daily, "Daily", null, DailySelectController.Create),
    ];

    /// <summary>Whether the panel's button is visible now.</summary>
    public Func<bool> IsAvailable { get; init; } = static () => true;

    /// <summary>Returns the text of the badge on the panel's button, such as the number of unread messages; empty for no badge.</summary>
    public Func<string> GetBadgeText { get; init; } = static () => "";

    /// <summary>Whether the panel can only open when the server's time is known.</summary>
    public bool NeedsServerTime => Number is >= FirstTimedTab and <= LastTimedTab;

    public bool ShowsQuests => Number is Events or Quests;
}
