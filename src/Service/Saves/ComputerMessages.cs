using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>The paths of the endpoints that let a player use several computers.</summary>
public static class ComputerPaths
{
    /// <summary>Creates a new passphrase for the player. All other computers of the player are signed out.</summary>
    public const string NewPassphrase = "/api/computers/words";

    /// <summary>Signs in a computer with the passphrase that the player has created on another one.</summary>
    public const string Join = "/api/computers/join";
}

/// <summary>Lets the player sign in on another computer.</summary>
/// <param name="Text">Five simple words, separated by spaces. The service only stores their hash.</param>
public sealed record Passphrase(string? Text)
{
    /// <summary>The words in lower case, separated by single spaces. It doesn't matter how the player has typed them.</summary>
    [JsonIgnore]
    public string Normalized
    {
        get
        {
            var letters = (Text ?? "").Select(static letter => char.IsAsciiLetter(letter) ? char.ToLowerInvariant(letter) : ' ');
            var words = string.Concat(letters).Split(' ', StringSplitOptions.RemoveEmptyEntries);
            return string.Join(' ', words);
        }
    }
}

/// <param name="Player">The player who is now signed in on this computer; null if the passphrase is wrong.</param>
public sealed record JoinResponse([property: JsonProperty("Me")] Profile? Player);
