using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// The plain store: values under the callers' own keys. What is neither a whole number nor a text is kept as text, in
/// a form that doesn't depend on the player's language. What can't have been written by the game is logged, and replaced by the default:
/// a damaged value costs itself and nothing else.
/// </summary>
public static class UPlayerPrefs
{
    /// <summary>What is counted stops here. So nothing that is added to it can turn it negative.</summary>
    public const int MaxInt = 1_000_000_000;

    /// <summary>The folder of downloaded files. Nothing else is looked up there.</summary>
    public static string savepath => Path.Combine(Stage.DataFolder, "downloads") + "/";

    public static bool HasKey(string key) => Stage.Store.Has(key);
    public static void DeleteKey(string key) => Stage.Store.Delete(key);
    public static void DeleteAll() => Stage.Store.DeleteAll();
    /// <summary>By the end of this frame the disk itself has everything.</summary>
    public static void Save() => Stage.Store.SaveAtFrameEnd();

    public static void SetString(string key, string value) => Stage.Store.SetText(key, value);
    public static string GetString(string key, string defaultValue = "") => Stage.Store.GetText(key, defaultValue);

    public static void SetInt(string key, int value) => Stage.Store.SetInt(key, value);
    public static int GetInt(string key, int defaultValue = 0) =>
        !HasKey(key) ? defaultValue : FindInt(key, Math.Min(defaultValue, 0)) ?? Replace(key, defaultValue, SetInt);

    /// <summary>None when nothing is stored that the game can have written. As a rule it counts, and nothing is less than zero.</summary>
    public static int? FindInt(string key, int least = 0) =>
        Stage.Store.GetInt(key, int.MinValue) is var value && value > int.MinValue && value >= least ? Math.Min(value, MaxInt) : null;

    public static void SetBool(string key, bool value) => SetInt(key, value ? 1 : 0);
    public static bool GetBool(string key, bool defaultValue) => GetInt(key, defaultValue ? 1 : 0) == 1;

    public static void SetLong(string key, long value) => SetString(key, ToInvariantString(value));

    public static long GetLong(string key, long defaultValue) =>
        GetString(key) is not { Length: > 0 } text ? defaultValue
            : long.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : Replace(key, defaultValue, SetLong);

    public static void SetFloat(string key, float value) => SetString(key, ToInvariantString(value));

    public static float GetFloat(string key, float defaultValue) =>
        GetString(key) is not { Length: > 0 } text ? defaultValue
            : float.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : Replace(key, defaultValue, SetFloat);

    public static void SetDouble(string key, double value) => SetString(key, DoubleToString(value));
    public static double GetDouble(string key, double defaultValue = 0) =>
        GetString(key) is not { Length: > 0 } text ? defaultValue
            : double.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : Replace(key, defaultValue, SetDouble);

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

    /// <summary>Of one that is damaged in places, what is whole stays.</summary>
    public static T GetObject<T>(string key, T defaultValue)
    {
        if (GetString(key) is not { Length: > 0 } text) return defaultValue;
        try
        {
            var value = StoredJson.Deserialize<T>(text, out var damaged) ?? defaultValue;
            return damaged ? Replace(key, value, static (key, value) => SetObject(key, value)) : value;
        }
        catch (JsonException) { return Replace(key, defaultValue, static (key, value) => SetObject(key, value)); }
    }

    /// <summary>Replaces the whole file, away from the main thread. The last of several writes wins.</summary>
    public static void SaveStringInFileAnsy(string text, string fileName)
    {
        if (Find(fileName) is { } path) SafeFile.WriteAsync(path, text);
    }

    public static void SaveStringInFileAnsy(byte[] bytes, string fileName)
    {
        if (Find(fileName) is { } path) SafeFile.WriteAsync(path, bytes);
    }

    public static bool HasFile(string fileName) => File.Exists(Find(fileName));

    /// <summary>The callback comes on the worker that reads the file.</summary>
    public static void LoadFileAnsy(string fileName, Action<string>? completed) => Loom.RunAsync(() =>
    {
        var text = LoadFile(fileName);
        completed?.Invoke(text);
    });

    public static string LoadFile(string fileName) => File.ReadAllText(Find(fileName) ?? throw new FileNotFoundException(null, fileName));
    public static byte[] LoadFileByBytes(string fileName) => File.ReadAllBytes(Find(fileName) ?? throw new FileNotFoundException(null, fileName));

    internal static string ToInvariantString(long value) => value.ToString(CultureInfo.InvariantCulture);
    internal static string ToInvariantString(float value) => value.ToString(CultureInfo.InvariantCulture);
    internal static string ToInvariantString(DateTime value) => value.ToString(CultureInfo.InvariantCulture);

    private static T Replace<T>(string key, T value, Action<string, T> set)
    {
        KeelLog.Log.Error($"What was stored as {key} can't be, and is replaced");
        set(key, value);
        return value;
    }

    /// <summary>Names come from addresses and from other players' records, so they mustn't lead out of the folder.</summary>
    private static string? Find(string fileName)
    {
        if (SafeFile.IsSafeFileName(fileName)) return savepath + fileName;
        KeelLog.Log.Warning($"'{fileName}' is no file name");
        return null;
    }
}
