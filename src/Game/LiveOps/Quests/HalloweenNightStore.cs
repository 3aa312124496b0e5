namespace Quillet.Game;

/// <summary>Stores the player's progress in each night of the Halloween event.</summary>
internal static class HalloweenNightStore
{
    /// <summary>
    /// The maximum number of Halloween nights in a row, which the service allows too, and the number of nights whose progress stays stored. These can include
    /// nights of the year before.
    /// </summary>
    public const int MaxNights = 31;

    public static LocalHalloweenData Load(DateTime night) => UPlayerPrefs.GetObject(GetKey(night), new LocalHalloweenData());
    public static void Save(DateTime night, LocalHalloweenData progress) => UPlayerPrefs.SetObject(GetKey(night), progress);

    /// <summary>Deletes the progress of all nights except the latest ones. Today's date doesn't matter, because the clock may be wrong.</summary>
    public static void DeleteOldNights()
    {
        var oldKeys = Stage.Store.Keys
            .Where(static key => key.StartsWith(PrefKeys.BigActivity, StringComparison.Ordinal))
            .OrderByDescending(static key => CUtils.ConvertTime(key[PrefKeys.BigActivity.Length..], DateTime.MinValue))
            .Skip(MaxNights)
            .ToList();
        foreach (var key in oldKeys) UPlayerPrefs.DeleteKey(key);
    }

    private static string GetKey(DateTime night) => PrefKeys.BigActivity + UPlayerPrefs.ToInvariantString(night);
}
