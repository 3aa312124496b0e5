using System.Security.Cryptography;
using System.Text;

namespace Quillet.Game;

/// <summary>A patch travels behind its maker's signature, which also covers the version of the game that it is made for.</summary>
public static class PatchSignature
{
    private const int Length = 64;

    /// <summary>A pair of keys, of which only the maker of the game has the private one.</summary>
    public static ECDsa CreateKeyPair() => ECDsa.Create(ECCurve.NamedCurves.nistP256);

    public static byte[] Sign(ECDsa key, string version, byte[] assembly) =>
        [.. key.SignData(Covered(version, assembly), HashAlgorithmName.SHA256), .. assembly];

    /// <summary>The assembly, or null if anybody else made or changed it, or for another version.</summary>
    /// <param name="publicKey">As it stands in the settings.</param>
    public static byte[]? Verify(string publicKey, string version, byte[] patch)
    {
        using var key = ECDsa.Create();
        key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(publicKey), out _);
        if (patch.Length <= Length) return null;
        var assembly = patch[Length..];
        return key.VerifyData(Covered(version, assembly), patch[..Length], HashAlgorithmName.SHA256) ? assembly : null;
    }

    private static byte[] Covered(string version, byte[] assembly) => [.. Encoding.UTF8.GetBytes($"{version}\n"), .. assembly];
}
