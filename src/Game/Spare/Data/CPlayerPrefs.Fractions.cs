namespace Quillet.Game;

// This part stores fractions. If nothing is stored, the default is stored and returned.
public static partial class CPlayerPrefs
{
    public static void SetFloat(string key, float value) => UPlayerPrefs.SetFloat(GetKZRKey(key), value);
    public static void SetDouble(string key, double value) => UPlayerPrefs.SetDouble(GetKZRKey(key), value);

    public static float GetFloat(string key, float defaultValue = 0) =>
        UPlayerPrefs.GetFloat(EnsureStored(key, UPlayerPrefs.ToInvariantString(defaultValue)), defaultValue);

    public static double GetDouble(string key, double defaultValue = 0)
    {
        var currentKey = GetKZRKey(key);
        // Older versions of the game didn't encrypt numbers of this type.
        if (!UPlayerPrefs.HasKey(currentKey))
            UPlayerPrefs.SetString(currentKey, UPlayerPrefs.GetString(key, UPlayerPrefs.DoubleToString(defaultValue)));
        return UPlayerPrefs.GetDouble(currentKey, defaultValue);
    }
}
