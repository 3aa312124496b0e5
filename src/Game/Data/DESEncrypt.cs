using System.Security.Cryptography;
using System.Text;

namespace Quillet.Game;

/// <summary>
/// The cipher that the game's servers speak. It is no protection by today's measure, and nothing is stored in it.
/// </summary>
public static class DESEncrypt
{
    private const int KeyLength = 8;

    public static string Key => Settings.Get("DesKey");
    /// <summary>Shared with the servers, that of the cloud save among them.</summary>
    public static string serverKey => Settings.Get("DesServerKey");

    // With the default key, blocks chained. What can't be worked on comes back as it is.

    public static string DesEncrypt(string text)
    {
        try { return Convert.ToBase64String(Run(Key, cipher => cipher.EncryptCbc(Encoding.UTF8.GetBytes(text), cipher.Key))); }
        catch (CryptographicException error) { return Fail(error, text); }
    }

    public static string DesDecrypt(string text)
    {
        try { return Encoding.UTF8.GetString(Run(Key, cipher => cipher.DecryptCbc(Convert.FromBase64String(text), cipher.Key))); }
        catch (Exception error) { return Fail(error, text); }
    }

    // With the server's key. The last block is filled up with zeros, which can't be told from data and stay.

    public static byte[] DesEncrypt(byte[] bytes)
    {
        try { return Run(serverKey, cipher => cipher.EncryptEcb(bytes, PaddingMode.Zeros)); }
        catch (CryptographicException error) { return Fail(error, bytes); }
    }

    public static byte[] DesDecrypt(byte[] bytes)
    {
        try { return Run(serverKey, cipher => cipher.DecryptEcb(bytes, PaddingMode.Zeros)); }
        catch (CryptographicException error) { return Fail(error, bytes); }
    }

    /// <exception cref="FormatException">The text isn't Base64.</exception>
    public static string DesDecryptECB(string text)
    {
        var bytes = Convert.FromBase64String(text);
        try { return ToText(Run(serverKey, cipher => cipher.DecryptEcb(bytes, PaddingMode.Zeros))); }
        catch (CryptographicException error) { return Fail(error, text); }
    }

    // With the caller's key. What can't be worked on gives nothing.

    public static byte[]? DesEncrypt(string key, byte[] bytes)
    {
        try { return Run(key, cipher => cipher.EncryptEcb(bytes, PaddingMode.PKCS7)); }
        catch (CryptographicException error) { return Fail<byte[]?>(error, null); }
    }

    /// <summary>As long as what came in: where the padding was are zeros.</summary>
    public static byte[] DesDecrypt(string key, byte[] bytes)
    {
        try
        {
            var buffer = new byte[bytes.Length];
            Run(key, cipher => cipher.DecryptEcb(bytes, PaddingMode.PKCS7)).CopyTo(buffer, 0);
            return buffer;
        }
        catch (CryptographicException error) { return Fail<byte[]>(error, []); }
    }

    public static string? DesEncrypt(string key, string text) =>
        DesEncrypt(key, Encoding.UTF8.GetBytes(text)) is { } bytes ? Convert.ToBase64String(bytes) : null;

    /// <exception cref="FormatException">The text isn't Base64.</exception>
    public static string DesDecrypt(string key, string text) => ToText(DesDecrypt(key, Convert.FromBase64String(text)));

    private static byte[] Run(string key, Func<DES, byte[]> work)
    {
        if (key.Length != KeyLength) throw new CryptographicException("There is no key, or one of the wrong length");
        using var cipher = DES.Create();
        cipher.Key = Encoding.UTF8.GetBytes(key);
        return work(cipher);
    }

    private static string ToText(byte[] bytes) => Encoding.UTF8.GetString(bytes).TrimEnd('\0');

    private static T Fail<T>(Exception error, T answer)
    {
        KeelLog.Log.Exception(error);
        return answer;
    }
}
