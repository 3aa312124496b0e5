using System.Security.Cryptography;
using System.Text;

namespace Quillet.Game;

/// <summary>DES encryption for messages to and from the game's servers. DES isn't secure any more, so nothing is stored with it.</summary>
public static class DESEncrypt
{
    private const int KeyLength = 8, BlockLength = 8;

    private static string DefaultKey => Settings.DesKey;

    /// <summary>The key that the game shares with its servers.</summary>
    public static string serverKey => Settings.DesServerKey;

    // These methods use the default key in CBC mode. The key is also the initialisation vector. If a text can't be encrypted or decrypted, they return
    // it unchanged.

    public static string DesEncrypt(string text) =>
        Run(DefaultKey, cipher => Convert.ToBase64String(cipher.EncryptCbc(Encoding.UTF8.GetBytes(text), cipher.Key)), text);

    public static string DesDecrypt(string text)
    {
        if (!IsEncrypted(text)) return text;
        return Run(DefaultKey, cipher => Encoding.UTF8.GetString(cipher.DecryptCbc(Convert.FromBase64String(text), cipher.Key)), text);
    }

    /// <summary>
    /// Returns whether a text seems to be encrypted: it must be Base64 and contain only complete blocks. Checking only for Base64 isn't enough, because
    /// some plain words are valid Base64 too.
    /// </summary>
    public static bool IsEncrypted(string text) =>
        Convert.TryFromBase64String(text, new byte[text.Length], out var length) && length > 0 && length % BlockLength == 0;

    // These methods use the server's key in ECB mode. Encrypting fills the last block with zeros, and decrypting doesn't remove them.

    public static byte[] DesEncryptECB(byte[] bytes) => Run(serverKey, cipher => cipher.EncryptEcb(bytes, PaddingMode.Zeros), bytes);
    public static byte[] DesDecryptECB(byte[] bytes) => Run(serverKey, cipher => cipher.DecryptEcb(bytes, PaddingMode.Zeros), bytes);

    /// <exception cref="FormatException">The text isn't Base64.</exception>
    public static string DesDecryptECB(string text) =>
        Run(serverKey, cipher => ToText(cipher.DecryptEcb(Convert.FromBase64String(text), PaddingMode.Zeros)), text);

    // These methods use the caller's key in ECB mode. If the data can't be processed, the result is null or empty.

    public static byte[]? DesEncrypt(string key, byte[] bytes) => Run<byte[]?>(key, cipher => cipher.EncryptEcb(bytes, PaddingMode.PKCS7), null);

    /// <summary>Decrypts data. The result is as long as the encrypted data, so it may end with zeros.</summary>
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

    private static T Run<T>(string key, Func<DES, T> process, T fallback)
    {
        try
        {
            if (key.Length != KeyLength) throw new CryptographicException($"A DES key needs {KeyLength} characters, but this one has {key.Length}");
            using var cipher = DES.Create();
            cipher.Key = Encoding.UTF8.GetBytes(key);
            return process(cipher);
        }
        catch (CryptographicException error)
        {
            KeelLog.Log.Exception(error);
            return fallback;
        }
    }
}
