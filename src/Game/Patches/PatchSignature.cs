using System.Security.Cryptography;
using System.Text;

namespace Quillet.Game;

/// <summary>
/// Signs and verifies patches. A patch file consists of the signature and the assembly. The signature also covers the version of the game for
/// which the patch is made.
/// </summary>
public static class PatchSignature
{
    private const int SignatureLength = 64;

    /// <summary>Creates the keys for patches. The settings contain the public key, and the private one must be kept secret.</summary>
    public static ECDsa CreateKeyPair() => ECDsa.Create(ECCurve.NamedCurves.nistP256);

    /// <summary>Returns the content of the patch file.</summary>
    public static byte[] Sign(ECDsa key, string version, byte[] assembly) =>
        [.. key.SignData(GetSignedData(version, assembly), HashAlgorithmName.SHA256), .. assembly];

    /// <summary>Returns the assembly of a patch, or null if the signature is wrong or for another version.</summary>
    /// <param name="publicKey">The key from the settings, in Base64.</param>
    public static byte[]? Verify(string publicKey, string version, byte[] patch)
    {
        using var key = ECDsa.Create();
        key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(publicKey), out _);
        if (patch.Length <= SignatureLength) return null;
        var assembly = patch[SignatureLength..];
        return key.VerifyData(GetSignedData(version, assembly), patch[..SignatureLength], HashAlgorithmName.SHA256) ? assembly : null;
    }

    private static byte[] GetSignedData(string version, byte[] assembly) => [.. Encoding.UTF8.GetBytes($"{version}\n"), .. assembly];
}
