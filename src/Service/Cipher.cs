using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>
/// DES encryption for messages and configuration files, as games expect it. DES is outdated and protects nothing here: TLS keeps the traffic
/// private, and a secret authenticates each player.
/// </summary>
internal static class Cipher
{
    private const string SettingsFile = "../config/settings.json";

    /// <summary>Returns a function that reads the encryption key from the game's settings file.</summary>
    public static Func<string> CreateKeyReader(GameService service) =>
        service.Content.CacheUntilChanged(() => $"{service.Content.Read(SettingsFile, JObject.Parse)["DesServerKey"]}", SettingsFile);

    public static string Encrypt(string key, string text, PaddingMode padding)
    {
        using var cipher = DES.Create();
        cipher.Key = Encoding.UTF8.GetBytes(key);
        return Convert.ToBase64String(cipher.EncryptEcb(Encoding.UTF8.GetBytes(text), padding));
    }

    /// <exception cref="BadRequestException">The text wasn't encrypted with this key.</exception>
    public static string Decrypt(string key, string encrypted)
    {
        try
        {
            using var cipher = DES.Create();
            cipher.Key = Encoding.UTF8.GetBytes(key);
            return Encoding.UTF8.GetString(cipher.DecryptEcb(Convert.FromBase64String(encrypted), PaddingMode.PKCS7));
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            throw new BadRequestException("The message can't be decrypted");
        }
    }
}
