using System.Security.Cryptography;
using System.Text;

namespace Quillet.Game;

/// <summary>
/// The cipher that the game's servers speak. It is no protection by today's measure, and nothing is stored in it.
/// </summary>
public static class DESEncrypt
{
    private const int KeyLength = 8, BlockLength = 8;

    public static string Key => Settings.DesKey;
    /// <summary>Shared with the servers, that of the cloud save among them.</summary>
    public static string serverKey => Settings.DesServerKey;

    // With the default key, blocks chained. What can't be worked on comes back as it is.

    public static string DesEncrypt(string text) =>
        Run(Key, cipher => Convert.ToBase64String(cipher.EncryptCbc(Encoding.UTF8.GetBytes(text), cipher.Key)), text);

    public static string DesDecrypt(string text) =>
        IsEncrypted(text) ? Run(Key, cipher => Encoding.UTF8.GetString(cipher.DecryptCbc(Convert.FromBase64String(text), cipher.Key)), text) : text;

    /// <summary>Plain words can look like Base64, but not like whole blocks of it.</summary>
    public static bool IsEncrypted(string text) =>
        Convert.TryFromBase64String(text, new byte[text.Length], out var length) && length > 0 && length % BlockLength == 0;

    // With the server's key. The last block is filled up with zeros, which can't be told from data and stay.

    public static byte[] DesEncrypt(byte[] bytes) => Run(serverKey, cipher => cipher.EncryptEcb(bytes, PaddingMode.Zeros), bytes);
    public static byte[] DesDecrypt(byte[] bytes) => Run(serverKey, cipher => cipher.DecryptEcb(bytes, PaddingMode.Zeros), bytes);

    /// <exception cref="FormatException">The text isn't Base64.</exception>
    public static string DesDecryptECB(string text) =>
        Run(serverKey, cipher => ToText(cipher.DecryptEcb(Convert.FromBase64String(text), PaddingMode.Zeros)), text);

    // With the caller's key. What can't be worked on gives nothing.

    public static byte[]? DesEncrypt(string key, byte[] bytes) => Run<byte[]?>(key, cipher => cipher.EncryptEcb(bytes, PaddingMode.PKCS7), null);

    /// <summary>As long as what came in: where the padding was are zeros.</summary>
    public static byte[] DesDecrypt(string key, byte[] bytes) => Run(key, cipher =>
    {
        var buffer = new byte[bytes.Length];
        cipher.DecryptEcb(bytes, PaddingMode.PKCS7).CopyTo(buffer, 0);
        return buffer;
    }, []);

    public static string? DesEncrypt(string key, string text) =>
        DesEncrypt(key, Encoding.UTF8.GetBytes(text)) is { } bytes ? Convert.ToBase64String(bytes) : null;

    /// <exception cref="FormatException">The text isn't Base64.</exception>
    public static string DesDecrypt(string key, string text) => ToText(DesDecrypt(key, Convert.FromBase64String(text)));

    private static string ToText(byte[] bytes) => Encoding.UTF8.GetString(bytes).TrimEnd('\0');

    private static T Run<T>(string key, Func<DES, T> work, T fallback)
    {
        try
        {
            if (key.Length != KeyLength) throw new CryptographicException("There is no key, or one of the wrong length");
            using var cipher = DES.Create();
            cipher.Key = Encoding.UTF8.GetBytes(key);
            return work(cipher);
        }
        catch (CryptographicException error)
        {
            KeelLog.Log.Exception(error);
            return fallback;
        }
    }
}
