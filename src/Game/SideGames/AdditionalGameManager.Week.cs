namespace Quillet.Game.SideGames;

// This week's puzzle game: its settings, when it is open, and whether the player has joined it.
public sealed partial class AdditionalGameManager
{
    /// <summary>The player can play the puzzle games after winning this level of the word game.</summary>
    private const int LastLockedLevel = 20;

    /// <summary>This week's puzzle game. After the week, this stays set until the next game opens.</summary>
    private TileGameActivity? activity;

    // ---- the settings of this week's game ----

    public bool HasActivity => activity is not null;

    /// <summary>The id of this week's event. -1 before the first event.</summary>
    public int EventId => activity?.Id ?? -1;

    /// <summary>The number of this week's puzzle game. See <see cref="SideGameId"/>.</summary>
    public int PlayMode => activity?.PlayMode ?? 0;

    /// <summary>Whether the player has to go back to the level with the last gift after a loss.</summary>
    public bool NeedRollBack => activity is { TileOpenConfig.SendsBackAfterLoss: true };

    /// <summary>Whether the player wins a game of pairs if only a few tiles are left and no pair can be taken.</summary>
    public bool AutoFinish => activity?.AutoFinish == 1;

    /// <summary>Whether the player pays with a helper such as undo to continue a lost level. Otherwise, the price is in coins.</summary>
    public bool UseProp => activity?.UseProp == 1;

    // ---- when the game is open ----

    public DateTime EndDateTime() => activity?.Time.endTime ?? DateTime.MinValue;

    /// <summary>The time until this week's puzzle game closes, in seconds.</summary>
    public int SecondsLeft => (int)Math.Clamp((EndDateTime() - Activities.ServerTime).TotalSeconds, 0, int.MaxValue);

    /// <summary>Whether this week's puzzle game is still open.</summary>
    public bool IsDuringOpenTime => activity?.CheckEnd(Activities.ServerTime) == false;

    public bool IsUnlocked => Data.LevelData.CurrentAbsUnlockLevel > LastLockedLevel;
    public bool IsOpen => IsDuringOpenTime && IsUnlocked;

    /// <summary>
    /// Whether the player can join this week's puzzle game. If so, the map of the word game shows a button for it. One minute before the game closes, it is
    /// too late.
    /// </summary>
    public bool CanJoinActivity => IsUnlocked && activity?.Time.IsInStartupTime(Activities.ServerTime) == true;

    // ---- the player's visits ----

    /// <summary>Whether the player has already visited this week's puzzle game.</summary>
    public bool JoinedActivity => JoinedIds.Contains(EventId);

    /// <summary>
    /// Whether a new puzzle game has opened since the player's last visit. The progress in the previous game stays saved until <see cref="JoinActivity"/>.
    /// </summary>
    public bool IsNewActivity => EventId != -1 && JoinedIds is [.., var last] && last != EventId;

    /// <summary>The ids of all weekly events that the player has joined. The latest is last.</summary>
    private static List<int> JoinedIds => UPlayerPrefs.GetObject<List<int>>(PrefKeys.TileGameJoinedActivityIds, []);

    /// <summary>
    /// Called when the player enters the map. On the first visit of a week, it refills the player's hearts, and makes the shop's packs available again.
    /// If the week has a new map, it also resets the player's progress.
    /// </summary>
    public void JoinActivity()
    {
        if (activity is null) return;
        var joinedIds = JoinedIds;
        var isNew = IsNewActivity;
        if (isNew)
        {
            if (activity.TileOpenConfig.ResetsMap) ResetMap(joinedIds[^1]);
            // If the player already joined this game earlier, its id only moves to the end of the list. The hearts are refilled only on the first visit.
            var wasJoinedBefore = joinedIds.Remove(EventId);
            if (!wasJoinedBefore) RefillHeartsAndPacks();
        }
        if (!joinedIds.Contains(EventId)) UPlayerPrefs.SetObject(PrefKeys.TileGameJoinedActivityIds, joinedIds.Append(EventId));
        if (isNew) EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshLevelMap);
    }

    private static void RefillHeartsAndPacks()
    {
        foreach (var pack in Tables.GetTileShopConfig()) UPlayerPrefs.SetInt(pack.ProductID, TilePropManager.MaxPackNum);
        var hearts = HeartManager.Instance;
        if (!hearts.HeartIsMax) hearts.Recover(HeartManager.maxCount - hearts.Count);
    }

    private void OnActivityOpened(IActivity openedActivity)
    {
        activity = openedActivity as TileGameActivity;
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameOpen);
    }

    private static void OnActivityClosed(int eventId) => EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameClose);
}
