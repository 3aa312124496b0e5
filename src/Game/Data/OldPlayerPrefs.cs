using System.Globalization;
using Quillet.Game.QMR.CryptoPlayerPrefs;

namespace Quillet.Game;

/// <summary>Reads values that older versions of the game have stored. <see cref="CPlayerPrefs"/> copies them to their current keys.</summary>
public static class OldPlayerPrefs
{
    private static readonly PerStage<bool> AreEncryptedPerStage = new();

    /// <summary>Whether the values that older versions have stored are encrypted. If not, they are read as plain text.</summary>
    public static bool AreEncrypted { get => AreEncryptedPerStage.Value; set => AreEncryptedPerStage.Value = value; }

    public static string GetString(string key, string defaultValue)
    {
        if (!UPlayerPrefs.HasKey(key)) return defaultValue;
        return AreEncrypted ? Decrypt(key) : UPlayerPrefs.GetString(key, defaultValue);
    }

    public static int GetInt(string key, int defaultValue)
    {
        if (!AreEncrypted) return UPlayerPrefs.GetInt(key, defaultValue);
        return CUtils.TryOrDefault(() => int.Parse(Decrypt(key), CultureInfo.InvariantCulture), defaultValue);
    }

    private static string Decrypt(string key) =>
        CUtils.TryOrDefault(() => Helper.DecryptString(UPlayerPrefs.GetString(key), GetPassword(key)), "");

    private static string GetPassword(string key)
    {
        var salt = int.TryParse(Settings.OldStoreSalt, CultureInfo.InvariantCulture, out var number) ? number : 0;
        return Helper.hashSum(key + UPlayerPrefs.ToInvariantString(salt));
    }
}
