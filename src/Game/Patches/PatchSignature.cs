using System.Security.Cryptography;
using System.Text;

namespace Quillet.Game;

/// <summary>
/// Signs patches and checks their signatures. A signature is only valid for one version of the game. A patch file contains the signature, followed by
/// the assembly.
/// </summary>
public static class PatchSignature
{
    private const int SignatureLength = 64;

    /// <summary>Creates a new pair of keys. The public key belongs in the game's settings; the private key must be kept secret.</summary>
    public static ECDsa CreateKeyPair() => ECDsa.Create(ECCurve.NamedCurves.nistP256);

    /// <summary>Signs an assembly and returns the content of the patch file.</summary>
    public static byte[] Sign(ECDsa key, string version, byte[] assembly) =>
        [.. key.SignData(GetSignedData(version, assembly), HashAlgorithmName.SHA256), .. assembly];

    /// <summary>Checks the signature of a patch file. Returns the assembly; null if the signature is wrong or for another version of the game.</summary>
    /// <param name="publicKey">The public key from the game's settings, in Base64.</param>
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
