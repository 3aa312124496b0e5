using Quillet.Service;

namespace Quillet.Game;

/// <summary>A panel that slides over the map. Those with a sign have a button at the lower edge; the others are opened from elsewhere.</summary>
public sealed record MapTab(int Number, string Name, Picture? Icon, Func<Node> CreatePanel)
{
    // Numbers that other rooms name.
    public const int Worlds = 0, DailyGift = 6, Events = 7, Quests = 8, Daily = 9, Inbox = 2, Ranking = 1;

    /// <summary>In the order in which they stand there.</summary>
    public static IReadOnlyList<MapTab> All { get; } =
    [
        new(Worlds, "Worlds", "ui/icon-map", WorldsPanel.Create),
        new(Quests, "Quests", "ui/icon-scroll", QuestPanel.Create) { IsAvailable = static () => QuestWindow.HasQuests, GetBadgeText = QuestWindow.GetBadgeText },
        new(Ranking, "Ranking", "ui/icon-trophy", GlobalRankPanel.Create)
        {
            // Whoever was paid by it may see what for, and friends send each other coins there.
            IsAvailable = static () => Data.LevelData.CurrentAbsUnlockLevel >= Const.RankingUnlockLevel || Data.RankData.GetedRewardTime != ""
                || Data.FireBaseData.Friends.Keys.Any(static id => ComputerFriend.FindNumber(id) is null),
        },
        new(DailyGift, "Gifts", "ui/icon-gift", DailySignController.Create)
        {
            IsAvailable = DailySignController.IsValid, GetBadgeText = static () => DailySignController.isCanClaim() ? "!" : "",
        },
        new(Inbox, "Inbox", "ui/icon-love-letter", InboxPanel.Create) { IsAvailable = static () => InboxPanel.IsUnlocked, GetBadgeText = static () => InboxPanel.BadgeText },
        new(Events, "Events", null, EventPanel.Create),
        new(Daily, "Daily", null, DailySelectController.Create),
    ];

    /// <summary>Whether there is anything behind its button now.</summary>
    public Func<bool> IsAvailable { get; init; } = static () => true;
    /// <summary>How much of that waits for the player; empty for nothing.</summary>
    public Func<string> GetBadgeText { get; init; } = static () => "";
    /// <summary>Whether it needs the server's time.</summary>
    public bool NeedsServerTime => Number is 3 or 4 or 5;
    /// <summary>Whether what stands at the sides of the map makes room for it.</summary>
    public bool HidesSideButtons => Number is Events or Quests;
}
