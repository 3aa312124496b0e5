using System.Security.Cryptography;

namespace Quillet.Service;

/// <summary>Creates random codes that players read and enter, such as friend codes.</summary>
internal static class ReadableCode
{
    public const int Length = 12;

    /// <summary>The characters that codes can have. Similar ones, such as O and 0, are left out.</summary>
    private const string Letters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    public static string Create() => RandomNumberGenerator.GetString(Letters, Length);
}
