using System.Security.Cryptography;
using System.Text;

namespace Quillet.Game;

/// <summary>
/// DES encryption for messages to and from the game's servers. DES isn't secure any more, so nothing is stored with it. Encrypted texts are Base64.
/// </summary>
public static partial class DESEncrypt
{
    private const int KeyLength = 8;
    private const int BlockLength = 8;

    /// <summary>The key that the game shares with its servers.</summary>
    public static string serverKey => Settings.DesServerKey;

    /// <summary>
    /// Returns whether a text seems to be encrypted: it must be Base64 and contain only complete blocks. Checking only for Base64 isn't enough, because
    /// some plain words are valid Base64 too.
    /// </summary>
    public static bool IsEncrypted(string text) =>
        Convert.TryFromBase64String(text, new byte[text.Length], out var length) && length > 0 && length % BlockLength == 0;

    /// <summary>Decrypts a text with the default key, in CBC mode. Returns the text itself if it isn't encrypted or can't be decrypted.</summary>
    public static string DesDecrypt(string text)
    {
        if (!IsEncrypted(text)) return text;
        return UseCipher(Settings.DesKey, cipher => Encoding.UTF8.GetString(cipher.DecryptCbc(Convert.FromBase64String(text), iv: cipher.Key)), text);
    }

    /// <summary>Encrypts a text with the caller's key, in ECB mode. Returns null if the key is invalid.</summary>
    public static string? DesEncrypt(string key, string text) =>
        UseCipher<string?>(key, cipher => Convert.ToBase64String(cipher.EncryptEcb(Encoding.UTF8.GetBytes(text), PaddingMode.PKCS7)), fallback: null);

    /// <summary>Decrypts a text with the caller's key, in ECB mode. Returns an empty text if the key is invalid or the text can't be decrypted.</summary>
    /// <exception cref="FormatException">The text isn't Base64.</exception>
    public static string DesDecrypt(string key, string text)
    {
        var bytes = Convert.FromBase64String(text);
        return UseCipher(key, cipher => ToText(cipher.DecryptEcb(bytes, PaddingMode.PKCS7)), fallback: "");
    }

    /// <summary>Decrypts a text with the server's key, in ECB mode. Returns the text itself if it can't be decrypted.</summary>
    /// <exception cref="FormatException">The text isn't Base64.</exception>
    public static string DesDecryptECB(string text) =>
        UseCipher(serverKey, cipher => ToText(cipher.DecryptEcb(Convert.FromBase64String(text), PaddingMode.Zeros)), fallback: text);

    /// <summary>Decodes a decrypted text without the zeros that fill its last block.</summary>
    private static string ToText(byte[] bytes) => Encoding.UTF8.GetString(bytes).TrimEnd('\0');

    /// <summary>Encrypts or decrypts something. If that fails, logs the error and returns the fallback.</summary>
    private static T UseCipher<T>(string key, Func<DES, T> process, T fallback)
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
