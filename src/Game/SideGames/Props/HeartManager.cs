namespace Quillet.Game.SideGames;

/// <summary>
/// The player's hearts in the puzzle games. A new level that isn't won costs one heart. While hearts are missing, the player gets one back every half
/// hour, even if the game is closed.
/// </summary>
public sealed class HeartManager : Singleton<HeartManager>
{
    /// <summary>The maximum number of hearts that the player can get by waiting.</summary>
    public const int maxCount = 5;

    /// <summary>The price of a heart in coins.</summary>
    public const int Price = 200;

    public static readonly PrizeKind HeartPrizeKind = new("ui/icon-heart", Theme.Coral, static count => Instance.Recover(count));

    /// <summary>The time until the player gets a lost heart back.</summary>
    private static readonly TimeSpan RecoveryInterval = TimeSpan.FromMinutes(30);

    /// <summary>Called when the player loses a heart.</summary>
    public Action? ConsumeHeartAction { get; set; }

    /// <summary>Called when the player receives hearts, with their number.</summary>
    public Action<int>? RecoverHeartAction { get; set; }

    /// <summary>
    /// How many hearts the player has, including the free ones that they have earned by waiting until now. With bought hearts, this can be more than
    /// <see cref="maxCount"/>.
    /// </summary>
    public int Count
    {
        get
        {
            AddRecoveredHearts();
            return StoredCount;
        }
    }

    public bool HeartIsMax => Count >= maxCount;

    /// <summary>The time when the player gets the next free heart, in UTC. If no heart is missing, this is the current time.</summary>
    public DateTime GetRewardTime => HeartIsMax ? Now : NextHeartTime;

    /// <summary>
    /// Whether the player loses a heart if they don't win the current level. This is saved, so the player can't keep the heart by closing the game.
    /// </summary>
    public bool IsHeartAtStake
    {
        get => UPlayerPrefs.GetBool(PrefKeys.TileGamePrepareUseHeart, false);
        set => UPlayerPrefs.SetBool(PrefKeys.TileGamePrepareUseHeart, value);
    }

    private static DateTime Now => AppFacade.Instance.ActivityManager.ServerTime;

    private static int StoredCount
    {
        get => UPlayerPrefs.GetInt(PrefKeys.TileUserHeartCount, maxCount);
        set => UPlayerPrefs.SetInt(PrefKeys.TileUserHeartCount, value);
    }

    private static DateTime NextHeartTime
    {
        get => CommonMethod.TryParseDateTime(UPlayerPrefs.GetString(PrefKeys.TileNextGetFreeHeartTime), CommonMethod.DATETIME_FORMAT);
        set => UPlayerPrefs.SetString(PrefKeys.TileNextGetFreeHeartTime, CommonMethod.DateTimeToString(value, CommonMethod.DATETIME_FORMAT));
    }

    /// <summary>
    /// Called when the game starts. If the player closed it during a level, they lose a heart now, and the saved board of the tiles is discarded.
    /// </summary>
    public void Init()
    {
        AddRecoveredHearts();
        if (!IsHeartAtStake) return;
        // "There is a heart that wasn't deducted because the app was killed"
        KeelLog.Log.Info("存在因杀端未扣除的体力");
        LoseHeartAtStake();
        TileGameArchive.SetLevelInfo(-1);
    }

    /// <summary>Takes a heart if the player hasn't won the current level.</summary>
    public void LoseHeartAtStake()
    {
        if (IsHeartAtStake) TilePropManager.Instance.UseProp(TileGamePropId.TILE_HEART_ID, 1);
        IsHeartAtStake = false;
    }

    /// <summary>Takes one heart from the player.</summary>
    public void Consume()
    {
        if (Count == maxCount) NextHeartTime = Now + RecoveryInterval;
        StoredCount--;
        EventController.Notify(ConsumeHeartAction, 0, static (handler, _) => handler());
    }

    /// <summary>Sets the number of hearts for testing.</summary>
    public void SetCount(int count)
    {
        NextHeartTime = Now + RecoveryInterval;
        StoredCount = count;
    }

    /// <summary>Gives hearts to the player.</summary>
    public void Recover(int count)
    {
        StoredCount = Count + count;
        NotifyRecovered(count);
    }

    /// <summary>Adds the free hearts that the player has earned by waiting.</summary>
    private void AddRecoveredHearts()
    {
        var count = StoredCount;
        if (count >= maxCount) return;
        var now = Now;
        var nextHeartTime = NextHeartTime;
        // If the computer's clock was set back, start the waiting time again. Otherwise, the player would have to wait too long.
        if (nextHeartTime > now + RecoveryInterval) NextHeartTime = now + RecoveryInterval;
        if (nextHeartTime > now) return;

        var recoveredCount = 1 + (int)Math.Min((now - nextHeartTime) / RecoveryInterval, maxCount);
        StoredCount = Math.Min(count + recoveredCount, maxCount);
        NextHeartTime = nextHeartTime + recoveredCount * RecoveryInterval;
        NotifyRecovered(StoredCount - count);
    }

    private void NotifyRecovered(int count) =>
        EventController.Notify(RecoverHeartAction, count, static (handler, count) => handler(count));
}
