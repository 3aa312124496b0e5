using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Reads and writes the player's stored values. If a value is damaged, an error is logged and the default is used instead. The format of dates and
/// fractions doesn't depend on the system's language.
/// </summary>
public static partial class UPlayerPrefs
{
    /// <summary>The largest number that is read. Larger stored numbers are reduced to it, so that the game can add to them without an overflow.</summary>
    public const int MaxInt = 1_000_000_000;

    /// <summary>The folder for downloaded files.</summary>
    public static string DownloadFolder => Path.Combine(Stage.DataFolder, "downloads") + "/";

    public static bool HasKey(string key) => Stage.Store.Has(key);
    public static void DeleteKey(string key) => Stage.Store.Delete(key);
    public static void DeleteAll() => Stage.Store.DeleteAll();

    /// <summary>Writes all stored values to the disk at the end of this frame.</summary>
    public static void Save() => Stage.Store.SaveAtFrameEnd();

    public static void SetString(string key, string value) => Stage.Store.SetText(key, value);
    public static string GetString(string key, string defaultValue = "") => Stage.Store.GetText(key, defaultValue);

    public static void SetInt(string key, int value) => Stage.Store.SetInt(key, value);

    /// <summary>Returns a stored number. A negative number counts as damaged, unless the default is negative too.</summary>
    public static int GetInt(string key, int defaultValue = 0)
    {
        if (!HasKey(key)) return defaultValue;
        return FindInt(key, min: Math.Min(defaultValue, 0)) ?? ReplaceDamaged(key, defaultValue, SetInt);
    }

    /// <summary>Returns a stored number; null if there is none or if it is damaged.</summary>
    /// <param name="min">Lower numbers count as damaged. Most numbers in the game are never negative.</param>
    public static int? FindInt(string key, int min = 0)
    {
        const int missing = int.MinValue;
        var value = Stage.Store.GetInt(key, missing);
        return value == missing || value < min ? null : Math.Min(value, MaxInt);
    }

    public static void SetBool(string key, bool value) => SetInt(key, value ? 1 : 0);
    public static bool GetBool(string key, bool defaultValue) => GetInt(key, defaultValue ? 1 : 0) == 1;

    public static void SetLong(string key, long value) => SetString(key, ToInvariantString(value));

    public static long GetLong(string key, long defaultValue)
    {
        if (GetString(key) is not { Length: > 0 } text) return defaultValue;
        return long.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : ReplaceDamaged(key, defaultValue, SetLong);
    }

    public static void SetFloat(string key, float value) => SetString(key, ToInvariantString(value));

    public static float GetFloat(string key, float defaultValue)
    {
        if (GetString(key) is not { Length: > 0 } text) return defaultValue;
        return float.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : ReplaceDamaged(key, defaultValue, SetFloat);
    }

    public static void SetDouble(string key, double value) => SetString(key, DoubleToString(value));

    public static double GetDouble(string key, double defaultValue = 0)
    {
        if (GetString(key) is not { Length: > 0 } text) return defaultValue;
        return double.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : ReplaceDamaged(key, defaultValue, SetDouble);
    }

    public static string DoubleToString(double value) => value.ToString("R", CultureInfo.InvariantCulture);

    /// <exception cref="FormatException">The text is neither empty nor a number.</exception>
    public static double StringToDouble(string? text) => string.IsNullOrEmpty(text) ? 0 : double.Parse(text, CultureInfo.InvariantCulture);

    public static void SetDate(string? key, DateTime value)
    {
        if (!string.IsNullOrEmpty(key)) SetString(key, ToInvariantString(value));
    }

    public static DateTime GetDate(string key, DateTime defaultValue) => CUtils.ConvertTime(GetString(key), defaultValue);

    public static void SetObject(string? key, object? value)
    {
        if (!string.IsNullOrEmpty(key)) SetString(key, value is null ? "" : StoredJson.Serialize(value));
    }

    /// <summary>Returns a stored object, or the default if nothing is stored. Damaged parts of the object are replaced by their defaults.</summary>
    public static T GetObject<T>(string key, T defaultValue)
    {
        if (GetString(key) is not { Length: > 0 } text) return defaultValue;
        try
        {
            var value = TolerantJson.Deserialize<T>(text, out var isDamaged) ?? defaultValue;
            return isDamaged ? ReplaceDamaged(key, value, static (key, value) => SetObject(key, value)) : value;
        }
        catch (JsonException) { return ReplaceDamaged(key, defaultValue, static (key, value) => SetObject(key, value)); }
    }

    internal static string ToInvariantString(long value) => value.ToString(CultureInfo.InvariantCulture);
    internal static string ToInvariantString(float value) => value.ToString(CultureInfo.InvariantCulture);
    internal static string ToInvariantString(DateTime value) => value.ToString(CultureInfo.InvariantCulture);

    private static T ReplaceDamaged<T>(string key, T value, Action<string, T> set)
    {
        KeelLog.Log.Error($"The stored value of {key} is damaged. What can't be read is replaced by defaults");
        set(key, value);
        return value;
    }
}
