namespace Quillet.Service;

/// <summary>Compares the saved games of two computers, to decide whether the player should choose between them.</summary>
public static class SaveComparison
{
    /// <summary>Whether this save has a higher level than the other one, or the same level and a higher score.</summary>
    public static bool IsAheadOf(this SyncData save, SyncData other) =>
        (save.ClassicAbsUnlockedLevel(), save.UserScore).CompareTo((other.ClassicAbsUnlockedLevel(), other.UserScore)) > 0;

    /// <summary>Whether both saves have the same level, score, coins and hints, so that the player doesn't have to choose between them.</summary>
    public static bool IsEquivalentTo(this SyncData save, SyncData other) =>
        !save.IsAheadOf(other) && !other.IsAheadOf(save) && GetBelongings(save).SequenceEqual(GetBelongings(other));

    /// <summary>
    /// Whether to offer this save to a player who has the other one. It must be further ahead, or equally far with a new gift that the other save
    /// lacks. The player must not have seen this progress before.
    /// </summary>
    public static bool ShouldBeOfferedTo(this SyncData save, SyncData other)
    {
        var lastSeen = Progress.Parse(other.LastSeenProgress);
        if (save.Progress.CompareTo(lastSeen) <= 0) return false;
        if (save.IsAheadOf(other)) return true;
        if (other.IsAheadOf(save)) return false;
        var hasNewGift = save.LastGiftTime > lastSeen.LastGiftTime && save.DeviceId != other.DeviceId;
        return hasNewGift && GetBelongings(save).Zip(GetBelongings(other)).Any(static pair => pair.First > pair.Second);
    }

    /// <summary>Returns the values that can increase even if the player doesn't win a level on the map.</summary>
    private static int[] GetBelongings(SyncData save) =>
        [save.Coin, save.Hint1, save.Hint2, save.Hint3, save.ButterflyAllUnlockLevelCount(), save.PigLevel];
}
