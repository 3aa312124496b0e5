using System.Security.Cryptography;
using System.Text;

namespace Quillet.Game.QMR.CryptoPlayerPrefs;

/// <summary>Decrypts values that older versions of the game have stored. New values aren't encrypted.</summary>
public static class Helper
{
    private const int Rounds = 1000;
    private const int KeyLength = 32;
    private const int VectorLength = 16;

    /// <summary>The encryption key for each password. The keys are cached, because it takes long to calculate them.</summary>
    private static readonly PerStage<Dictionary<string, (byte[] Key, byte[] Vector)>> KeysByPassword = new(static () => []);

    public static string hashSum(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    public static string DecryptString(string text, string password)
    {
        using var cipher = CreateCipher(password);
        return Encoding.Unicode.GetString(cipher.DecryptCbc(Convert.FromBase64String(text), cipher.IV));
    }

    private static Aes CreateCipher(string password)
    {
        if (!KeysByPassword.Value.TryGetValue(password, out var derived))
        {
            derived = DeriveKey(password);
            KeysByPassword.Value[password] = derived;
        }
        var cipher = Aes.Create();
        (cipher.Key, cipher.IV) = derived;
        return cipher;
    }

    private static (byte[] Key, byte[] Vector) DeriveKey(string password)
    {
        var salt = Convert.FromHexString(Settings.OldStoreKeySalt);
        var bytes = Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA1, KeyLength + VectorLength);
        return (bytes[..KeyLength], bytes[KeyLength..]);
    }
}
