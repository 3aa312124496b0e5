using System.Globalization;
using Quillet.Game.QMR.CryptoPlayerPrefs;

namespace Quillet.Game;

/// <summary>
/// The store of most of the player's state: the plain store under keys with a prefix. Older versions kept the same
/// values encrypted, without the prefix; such a value is moved when it is first read, and stays where it was too.
/// </summary>
public static class CPlayerPrefs
{
    private const string ConvertTittle = "KZR";

    private static readonly PerStage<bool> _useRijndael = new();

    private static int salt => int.TryParse(Settings.OldStoreSalt, CultureInfo.InvariantCulture, out var number) ? number : 0;

    public static string GetKZRKey(string key) => ConvertTittle + key;

    /// <summary>Whether values of older versions are decrypted. Off, they are taken as they are.</summary>
    public static void useRijndael(bool use) => _useRijndael.Value = use;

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

    public static int GetInt(string key, int defaultValue = 0) => UPlayerPrefs.GetInt(MovedInt(key, defaultValue), defaultValue);

    /// <inheritdoc cref="UPlayerPrefs.FindInt"/>
    public static int? FindInt(string key) => UPlayerPrefs.FindInt(MovedInt(key, 0));

    public static string GetString(string key, string defaultValue = "")
    {
        var current = GetKZRKey(key);
        if (!UPlayerPrefs.HasKey(current) && UPlayerPrefs.HasKey(key)) UPlayerPrefs.SetString(current, CGetString(key, defaultValue));
        return UPlayerPrefs.GetString(current, defaultValue);
    }

    public static bool GetBool(string key, bool defaultValue)
    {
        var current = GetKZRKey(key);
        if (!UPlayerPrefs.HasKey(current) && UPlayerPrefs.HasKey(key)) UPlayerPrefs.SetBool(current, GetInt(key) == 1);
        return UPlayerPrefs.GetBool(current, defaultValue);
    }

    /// <summary>The default where nothing is stored that can be read.</summary>
    public static T GetObject<T>(string key, T defaultValue)
    {
        // Moves what an older version left.
        GetString(key);
        return UPlayerPrefs.GetObject(GetKZRKey(key), defaultValue);
    }

    /// <summary>Stores the default when there is no value.</summary>
    public static long GetLong(string key, long defaultValue = 0) =>
        UPlayerPrefs.GetLong(Kept(key, () => CGetString(key, UPlayerPrefs.ToInvariantString(defaultValue))), defaultValue);

    /// <inheritdoc cref="GetLong"/>
    public static float GetFloat(string key, float defaultValue = 0) =>
        UPlayerPrefs.GetFloat(Kept(key, () => CGetString(key, UPlayerPrefs.ToInvariantString(defaultValue))), defaultValue);

    /// <summary>The same. Older versions didn't encrypt these.</summary>
    public static double GetDouble(string key, double defaultValue = 0) =>
        UPlayerPrefs.GetDouble(Kept(key, () => UPlayerPrefs.GetString(key, DoubleToString(defaultValue))), defaultValue);

    public static string DoubleToString(double value) => UPlayerPrefs.DoubleToString(value);
    public static double StringToDouble(string? text) => UPlayerPrefs.StringToDouble(text);

    /// <summary>What an older version left under the key, without moving it.</summary>
    public static string CGetString(string key, string defaultValue)
    {
        if (!UPlayerPrefs.HasKey(key)) return defaultValue;
        return _useRijndael.Value ? decrypt(key) : UPlayerPrefs.GetString(key, defaultValue);
    }

    private static string MovedInt(string key, int defaultValue)
    {
        var current = GetKZRKey(key);
        if (!UPlayerPrefs.HasKey(current) && UPlayerPrefs.HasKey(key)) UPlayerPrefs.SetInt(current, CGetInt(key, defaultValue));
        return current;
    }

    private static string Kept(string key, Func<string> older)
    {
        var current = GetKZRKey(key);
        if (!UPlayerPrefs.HasKey(current)) UPlayerPrefs.SetString(current, older());
        return current;
    }

    private static int CGetInt(string key, int defaultValue) => CUtils.TryOrDefault(
        () => _useRijndael.Value ? int.Parse(decrypt(key), CultureInfo.InvariantCulture) : UPlayerPrefs.GetInt(key, defaultValue), defaultValue);

    private static string decrypt(string key) =>
        CUtils.TryOrDefault(() => Helper.DecryptString(UPlayerPrefs.GetString(key), getEncryptionPassword(key)), "");

    private static string getEncryptionPassword(string key) => Helper.hashSum(key + UPlayerPrefs.ToInvariantString(salt));
}
