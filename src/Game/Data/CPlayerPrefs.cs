namespace Quillet.Game;

/// <summary>
/// Stores most of the player's values, under keys that begin with "KZR". Older versions of the game stored the values encrypted and without this
/// prefix. Such a value is copied to its current key when it is first read.
/// </summary>
public static partial class CPlayerPrefs
{
    private const string KeyPrefix = "KZR";

    public static string GetKZRKey(string key) => KeyPrefix + key;

    /// <summary>Sets whether the values from older versions of the game are encrypted. If not, they are read as plain text.</summary>
    public static void useRijndael(bool isEncrypted) => OldPlayerPrefs.AreEncrypted = isEncrypted;

    public static bool HasKey(string key) => UPlayerPrefs.HasKey(GetKZRKey(key)) || UPlayerPrefs.HasKey(key);

    public static void DeleteKey(string key)
    {
        UPlayerPrefs.DeleteKey(GetKZRKey(key));
        UPlayerPrefs.DeleteKey(key);
    }

    public static void Save() => UPlayerPrefs.Save();

    public static void SetInt(string key, int value) => UPlayerPrefs.SetInt(GetKZRKey(key), value);
    public static void SetLong(string key, long value) => UPlayerPrefs.SetLong(GetKZRKey(key), value);
    public static void SetString(string key, string value) => UPlayerPrefs.SetString(GetKZRKey(key), value);
    public static void SetBool(string key, bool value) => UPlayerPrefs.SetBool(GetKZRKey(key), value);
    public static void SetObject(string key, object? value) => UPlayerPrefs.SetObject(GetKZRKey(key), value);

    public static int GetInt(string key, int defaultValue = 0) => UPlayerPrefs.GetInt(MigrateInt(key, defaultValue), defaultValue);

    /// <summary>Returns a stored number; null if there is none or if it is damaged.</summary>
    public static int? FindInt(string key) => UPlayerPrefs.FindInt(MigrateInt(key, defaultValue: 0));

    public static string GetString(string key, string defaultValue = "") => UPlayerPrefs.GetString(MigrateText(key, defaultValue), defaultValue);

    /// <summary>Returns a stored object. If there is none, or it can't be read, returns the default.</summary>
    public static T GetObject<T>(string key, T defaultValue) => UPlayerPrefs.GetObject(MigrateText(key, defaultValue: ""), defaultValue);

    public static bool GetBool(string key, bool defaultValue)
    {
        var currentKey = GetKZRKey(key);
        if (NeedsMigration(key, currentKey)) UPlayerPrefs.SetBool(currentKey, GetInt(key) == 1);
        return UPlayerPrefs.GetBool(currentKey, defaultValue);
    }

    /// <summary>Returns a stored number. If there is none, stores the default and returns it.</summary>
    public static long GetLong(string key, long defaultValue = 0) =>
        UPlayerPrefs.GetLong(EnsureStored(key, UPlayerPrefs.ToInvariantString(defaultValue)), defaultValue);

    // ---- moving old values to their current key, which these methods return ----

    private static string MigrateInt(string key, int defaultValue)
    {
        var currentKey = GetKZRKey(key);
        if (NeedsMigration(key, currentKey)) UPlayerPrefs.SetInt(currentKey, OldPlayerPrefs.GetInt(key, defaultValue));
        return currentKey;
    }

    private static string MigrateText(string key, string defaultValue)
    {
        var currentKey = GetKZRKey(key);
        if (NeedsMigration(key, currentKey)) UPlayerPrefs.SetString(currentKey, OldPlayerPrefs.GetString(key, defaultValue));
        return currentKey;
    }

    /// <summary>Stores the value from the old key, or the default, if nothing is stored under the current key.</summary>
    private static string EnsureStored(string key, string defaultValue)
    {
        var currentKey = GetKZRKey(key);
        if (!UPlayerPrefs.HasKey(currentKey)) UPlayerPrefs.SetString(currentKey, OldPlayerPrefs.GetString(key, defaultValue));
        return currentKey;
    }

    /// <summary>Whether the value is only stored under its old key.</summary>
    private static bool NeedsMigration(string key, string currentKey) => !UPlayerPrefs.HasKey(currentKey) && UPlayerPrefs.HasKey(key);
}
