namespace Quillet.Game.SideGames;

/// <summary>
/// The hearts of the puzzle games. A new level puts one at stake, and who doesn't win it loses that heart. While some are missing,
/// one comes back every half hour, also while the game is closed.
/// </summary>
public sealed class HeartManager : Singleton<HeartManager>
{
    public const int maxCount = 5;
    public const int cycleTime = 30;
    /// <summary>What one costs in coins.</summary>
    public const int Price = 200;

    public static readonly PrizeKind Hearts = new("ui/icon-heart", Theme.Coral, static count => Instance.Recover(count));

    private static readonly TimeSpan Cycle = TimeSpan.FromMinutes(cycleTime);

    /// <summary>One was spent.</summary>
    public Action? ConsumeHeartAction { get; set; }
    /// <summary>So many have come.</summary>
    public Action<int>? RecoverHeartAction { get; set; }

    /// <summary>More than five can be won or bought, but none comes by itself then.</summary>
    public int Count
    {
        get
        {
            CheckTime();
            return Stored;
        }
    }

    public bool HeartIsMax => Count >= maxCount;

    /// <summary>When the next one comes, in universal time; now if none is missing.</summary>
    public DateTime GetRewardTime => HeartIsMax ? Now : Due;

    /// <summary>Whether the level in play costs a heart if it isn't won.</summary>
    public bool IsHeartAtStake
    {
        get => UPlayerPrefs.GetBool(PrefKeys.TileGamePrepareUseHeart, false);
        set => UPlayerPrefs.SetBool(PrefKeys.TileGamePrepareUseHeart, value);
    }

    private static DateTime Now => AppFacade.Instance.ActivityManager.ServerTime;

    private static int Stored
    {
        get => UPlayerPrefs.GetInt(PrefKeys.TileUserHeartCount, maxCount);
        set => UPlayerPrefs.SetInt(PrefKeys.TileUserHeartCount, value);
    }

    private static DateTime Due
    {
        get => CommonMethod.TryParseDateTime(UPlayerPrefs.GetString(PrefKeys.TileNextGetFreeHeartTime), CommonMethod.DATETIME_FORMAT);
        set => UPlayerPrefs.SetString(PrefKeys.TileNextGetFreeHeartTime, CommonMethod.DateTimeToString(value, CommonMethod.DATETIME_FORMAT));
    }

    /// <summary>The game was closed in the middle of a level: its heart is lost, and so is what was kept of it.</summary>
    public void Init()
    {
        CheckTime();
        if (!IsHeartAtStake) return;
        KeelLog.Log.Info("存在因杀端未扣除的体力");
        LoseHeartAtStake();
        TileGameArchive.SetLevelInfo(-1);
    }

    /// <summary>The level is over and wasn't won.</summary>
    public void LoseHeartAtStake()
    {
        if (IsHeartAtStake) TilePropManager.Instance.UseProp(TileGamePropId.TILE_HEART_ID, 1);
        IsHeartAtStake = false;
    }

    /// <summary>Adds those that have come by themselves since it was asked last.</summary>
    public void CheckTime()
    {
        var (count, now) = (Stored, Now);
        if (count >= maxCount) return;
        var due = Due;
        // The computer's clock was set back meanwhile.
        if (due > now + Cycle) Due = due = now + Cycle;
        if (due > now) return;
        var earned = 1 + (int)Math.Min((now - due) / Cycle, maxCount);
        Stored = Math.Min(count + earned, maxCount);
        Due = due + earned * Cycle;
        EventController.Notify(RecoverHeartAction, Stored - count, static (told, hearts) => told(hearts));
    }

    public void Consume()
    {
        if (Count == maxCount) Due = Now + Cycle;
        Stored--;
        EventController.Notify(ConsumeHeartAction, 0, static (told, _) => told());
    }

    /// <summary>For testers and robots.</summary>
    public void SetCount(int count)
    {
        Due = Now + Cycle;
        Stored = count;
    }

    public void Recover(int count)
    {
        Stored = Count + count;
        EventController.Notify(RecoverHeartAction, count, static (told, hearts) => told(hearts));
    }
}
