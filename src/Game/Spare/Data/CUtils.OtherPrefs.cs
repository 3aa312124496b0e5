namespace Quillet.Game;

// Reads further types of stored values. If a value is damaged, the default is returned.
public static partial class CUtils
{
    public static float GetFloatPlayerPrefs(string key, float defaultValue) =>
        TryOrDefault(() => CPlayerPrefs.GetFloat(key, defaultValue), defaultValue);

    /// <summary>Returns a stored array of texts. It is empty if nothing is stored.</summary>
    public static string[] GetStringArrayPlayerPrefs(string key) => TryOrDefault(() => CryptoPlayerPrefsX.GetStringArray(key), []);
}
