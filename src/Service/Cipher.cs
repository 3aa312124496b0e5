using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>
/// The old cipher that games speak with their servers. It is no protection by today's measure: who asks is known by the secret, and
/// nobody reads along where TLS is spoken.
/// </summary>
internal static class Cipher
{
    private const string Settings = "../config/settings.json";

    /// <summary>The key that games ship with.</summary>
    public static Func<string> CreateKeyReader(GameService service) => service.CacheUntilChanged(() => $"{service.Read(Settings, JObject.Parse)["DesServerKey"]}", Settings);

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
        catch (Exception error) when (error is FormatException or CryptographicException) { throw new BadRequestException("This can't be deciphered"); }
    }
}
