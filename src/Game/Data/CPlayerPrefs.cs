using System.Globalization;
using Quillet.Game.QMR.CryptoPlayerPrefs;

namespace Quillet.Game;

/// <summary>
/// Stores most of the player's values, under keys that begin with "KZR". Older versions of the game stored the values encrypted and without this
/// prefix. Such a value is copied to its new key when it is first read.
/// </summary>
public static class CPlayerPrefs
{
    private const string KeyPrefix = "KZR";

    private static readonly PerStage<bool> AreOldValuesEncrypted = new();

    private static int Salt => int.TryParse(Settings.OldStoreSalt, CultureInfo.InvariantCulture, out var number) ? number : 0;

    public static string GetKZRKey(string key) => KeyPrefix + key;

    /// <summary>Sets whether the values from older versions of the game are encrypted. If not, they are read as plain text.</summary>
    public static void useRijndael(bool isEncrypted) => AreOldValuesEncrypted.Value = isEncrypted;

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
    public static void SetFloat(string key, float value) => UPlayerPrefs.SetFloat(GetKZRKey(key), value);
    public static void SetBool(string key, bool value) => UPlayerPrefs.SetBool(GetKZRKey(key), value);
    public static void SetDouble(string key, double value) => UPlayerPrefs.SetDouble(GetKZRKey(key), value);

    public static void SetObject(string key, object? value) => UPlayerPrefs.SetObject(GetKZRKey(key), value);

    public static int GetInt(string key, int defaultValue = 0) => UPlayerPrefs.GetInt(MigrateInt(key, defaultValue), defaultValue);

    /// <summary>Returns a stored number; null if there is none or if it is damaged.</summary>
    public static int? FindInt(string key) => UPlayerPrefs.FindInt(MigrateInt(key, 0));

    public static string GetString(string key, string defaultValue = "")
    {
        var currentKey = GetKZRKey(key);
        if (!UPlayerPrefs.HasKey(currentKey) && UPlayerPrefs.HasKey(key)) UPlayerPrefs.SetString(currentKey, GetOldString(key, defaultValue));
        return UPlayerPrefs.GetString(currentKey, defaultValue);
    }

    public static bool GetBool(string key, bool defaultValue)
    {
        var currentKey = GetKZRKey(key);
        if (!UPlayerPrefs.HasKey(currentKey) && UPlayerPrefs.HasKey(key)) UPlayerPrefs.SetBool(currentKey, GetInt(key) == 1);
        return UPlayerPrefs.GetBool(currentKey, defaultValue);
    }

    /// <summary>Returns a stored object. If there is none, or it can't be read, returns the default.</summary>
    public static T GetObject<T>(string key, T defaultValue)
    {
        // If an older version of the game has stored the value, this copies it to its new key.
        GetString(key);
        return UPlayerPrefs.GetObject(GetKZRKey(key), defaultValue);
    }

    /// <summary>Returns the stored value. If there is none, the default is stored and returned.</summary>
    public static long GetLong(string key, long defaultValue = 0) =>
        UPlayerPrefs.GetLong(EnsureStored(key, () => GetOldString(key, UPlayerPrefs.ToInvariantString(defaultValue))), defaultValue);

    /// <summary>Returns the stored value. If there is none, the default is stored and returned.</summary>
    public static float GetFloat(string key, float defaultValue = 0) =>
        UPlayerPrefs.GetFloat(EnsureStored(key, () => GetOldString(key, UPlayerPrefs.ToInvariantString(defaultValue))), defaultValue);

    /// <summary>
    /// Returns the stored value. If there is none, the default is stored and returned. Older versions of the game stored such values unencrypted.
    /// </summary>
    public static double GetDouble(string key, double defaultValue = 0) =>
        UPlayerPrefs.GetDouble(EnsureStored(key, () => UPlayerPrefs.GetString(key, DoubleToString(defaultValue))), defaultValue);

    public static string DoubleToString(double value) => UPlayerPrefs.DoubleToString(value);
    public static double StringToDouble(string? text) => UPlayerPrefs.StringToDouble(text);

    /// <summary>Reads a value that an older version of the game has stored, without copying it to its new key.</summary>
    private static string GetOldString(string key, string defaultValue)
    {
        if (!UPlayerPrefs.HasKey(key)) return defaultValue;
        return AreOldValuesEncrypted.Value ? Decrypt(key) : UPlayerPrefs.GetString(key, defaultValue);
    }

    /// <summary>Returns the value's new key. If the value is only stored under the old key, copies it first.</summary>
    private static string MigrateInt(string key, int defaultValue)
    {
        var currentKey = GetKZRKey(key);
        if (!UPlayerPrefs.HasKey(currentKey) && UPlayerPrefs.HasKey(key)) UPlayerPrefs.SetInt(currentKey, GetOldInt(key, defaultValue));
        return currentKey;
    }

    /// <summary>Returns the value's new key. If nothing is stored there, first stores the value from the old key, or the default.</summary>
    private static string EnsureStored(string key, Func<string> getOldValueOrDefault)
    {
        var currentKey = GetKZRKey(key);
        if (!UPlayerPrefs.HasKey(currentKey)) UPlayerPrefs.SetString(currentKey, getOldValueOrDefault());
        return currentKey;
    }

    private static int GetOldInt(string key, int defaultValue) => CUtils.TryOrDefault(
        () => AreOldValuesEncrypted.Value ? int.Parse(Decrypt(key), CultureInfo.InvariantCulture) : UPlayerPrefs.GetInt(key, defaultValue), defaultValue);

    private static string Decrypt(string key) =>
        CUtils.TryOrDefault(() => Helper.DecryptString(UPlayerPrefs.GetString(key), GetPassword(key)), "");

    private static string GetPassword(string key) => Helper.hashSum(key + UPlayerPrefs.ToInvariantString(Salt));
}
