namespace Quillet.Game.SideGames;

/// <summary>
/// The hearts of the puzzle games. The player loses one for each new level that isn't won. As long as some are missing, the player gets one
/// back every half hour, even while the game is closed.
/// </summary>
public sealed class HeartManager : Singleton<HeartManager>
{
    /// <summary>Lost hearts come back until the player has this many.</summary>
    public const int maxCount = 5;

    /// <summary>Minutes until the player gets a heart back.</summary>
    public const int RecoveryMinutes = 30;

    /// <summary>The price of a heart in coins.</summary>
    public const int Price = 200;

    public static readonly PrizeKind HeartPrizeKind = new("ui/icon-heart", Theme.Coral, static count => Instance.Recover(count));

    private static readonly TimeSpan RecoveryInterval = TimeSpan.FromMinutes(RecoveryMinutes);

    /// <summary>Called when the player has lost a heart.</summary>
    public Action? ConsumeHeartAction { get; set; }

    /// <summary>Called with the number of hearts that the player has received.</summary>
    public Action<int>? RecoverHeartAction { get; set; }

    /// <summary>The player's hearts. Bought and won hearts can raise the number above <see cref="maxCount"/>.</summary>
    public int Count
    {
        get
        {
            AddRecoveredHearts();
            return StoredCount;
        }
    }

    public bool HeartIsMax => Count >= maxCount;

    /// <summary>When the player gets the next heart back, in universal time. If none is missing, this is the present time.</summary>
    public DateTime GetRewardTime => HeartIsMax ? Now : NextHeartTime;

    /// <summary>Whether the player loses a heart if the level in play isn't won. Stored, so that closing the game doesn't save the heart.</summary>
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

    /// <summary>Takes the heart at stake, and discards the stored board, if the game was closed in the middle of a level.</summary>
    public void Init()
    {
        AddRecoveredHearts();
        if (!IsHeartAtStake) return;
        // "There is a heart that wasn't deducted because the app was killed"
        KeelLog.Log.Info("存在因杀端未扣除的体力");
        LoseHeartAtStake();
        TileGameArchive.SetLevelInfo(-1);
    }

    /// <summary>Takes the heart at stake, if there is one. Called when a level ends without a win.</summary>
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

    /// <summary>Gives the player hearts.</summary>
    public void Recover(int count)
    {
        StoredCount = Count + count;
        EventController.Notify(RecoverHeartAction, count, static (handler, hearts) => handler(hearts));
    }

    /// <summary>Adds the hearts that the player has got back since the last call.</summary>
    private void AddRecoveredHearts()
    {
        var count = StoredCount;
        var now = Now;
        if (count >= maxCount) return;

        var nextHeartTime = NextHeartTime;
        if (nextHeartTime > now + RecoveryInterval)
        {
            // The clock was set back since the time was stored. Without this correction, the player would wait too long.
            nextHeartTime = now + RecoveryInterval;
            NextHeartTime = nextHeartTime;
        }
        if (nextHeartTime > now) return;

        var recoveredCount = 1 + (int)Math.Min((now - nextHeartTime) / RecoveryInterval, maxCount);
        StoredCount = Math.Min(count + recoveredCount, maxCount);
        NextHeartTime = nextHeartTime + recoveredCount * RecoveryInterval;
        EventController.Notify(RecoverHeartAction, StoredCount - count, static (handler, hearts) => handler(hearts));
    }
}
