using System.Security.Cryptography;
using System.Text;

namespace Quillet.Game;

// This part encrypts texts with the default key, and encrypts and decrypts bytes.
public static partial class DESEncrypt
{
    /// <summary>Encrypts a text with the default key, in CBC mode. Returns the text itself if the key is invalid.</summary>
    public static string DesEncrypt(string text) =>
        UseCipher(Settings.DesKey, cipher => Convert.ToBase64String(cipher.EncryptCbc(Encoding.UTF8.GetBytes(text), iv: cipher.Key)), text);

    /// <summary>Decrypts data. The result is as long as the encrypted data, so it may end with zeros.</summary>
    public static byte[] DesDecrypt(string key, byte[] bytes) => UseCipher(key, cipher =>
    {
        var result = new byte[bytes.Length];
        cipher.DecryptEcb(bytes, PaddingMode.PKCS7).CopyTo(result, 0);
        return result;
    }, fallback: []);

    // With the server's key. The last block is filled with zeros, which remain in the decrypted bytes.
    public static byte[] DesEncryptECB(byte[] bytes) => UseCipher(serverKey, cipher => cipher.EncryptEcb(bytes, PaddingMode.Zeros), fallback: bytes);
    public static byte[] DesDecryptECB(byte[] bytes) => UseCipher(serverKey, cipher => cipher.DecryptEcb(bytes, PaddingMode.Zeros), fallback: bytes);
}
