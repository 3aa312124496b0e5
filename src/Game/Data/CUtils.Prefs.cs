using Quillet.Service;

namespace Quillet.Game;

/// <summary>Various helpers. This part reads stored values from <see cref="CPlayerPrefs"/>. If a value is damaged, the default is returned.</summary>
public static partial class CUtils
{
    public static int GetIntPlayerPrefs(string key, int defaultValue) => TryOrDefault(() => CPlayerPrefs.GetInt(key, defaultValue), defaultValue);
    public static bool GetBoolPlayerPrefs(string key, bool defaultValue) => TryOrDefault(() => CPlayerPrefs.GetBool(key, defaultValue), defaultValue);
    public static string GetStringPlayerPrefs(string key, string defaultValue) =>
        TryOrDefault(() => CPlayerPrefs.GetString(key, defaultValue), defaultValue);

    /// <summary>Returns a stored object, or a new one if nothing is stored.</summary>
    public static T GetPlayerDataPlayerPrefs<T>(string key) where T : new() => CPlayerPrefs.GetObject<T>(key, new());

    public static Dictionary<string, FBFriendItem> GetFireBaseDictionary(string key) =>
        GetPlayerDataPlayerPrefs<Dictionary<string, FBFriendItem>>(key);

    /// <summary>Returns the function's result. If the function throws, logs the error and returns the fallback.</summary>
    internal static T TryOrDefault<T>(Func<T> read, T fallback)
    {
        try { return read(); }
        catch (Exception error)
        {
            KeelLog.Log.Exception(error);
            return fallback;
        }
    }
}
