using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>What a new player gets.</summary>
public sealed record SecretResponse(string Secret);

/// <summary>
/// Who asks. Each computer has a long secret, of which only the hash is kept here, and shows it with its questions. A player's id is
/// seen by others and proves nothing.
/// </summary>
public sealed class Players(DocumentStore documents)
{
    /// <summary>This service has lost its store, or has another one for a while.</summary>
    public const string UnknownSecret = "This service never gave out that secret";
    /// <summary>Another computer of the player has seen to it.</summary>
    public const string SignedOut = "This computer was signed out";

    private const int SecretBytes = 32, IdBytes = 9, IdLength = IdBytes * 4 / 3;

    public SecretResponse RegisterComputer()
    {
        var secret = Random(SecretBytes);
        documents.Set(Key(Hash(secret)), new Known(Random(IdBytes)));
        return new(secret);
    }

    /// <summary>Returns the id of the player who sends the request. Several computers can belong to one player.</summary>
    /// <exception cref="UnauthorizedRequestException">The request has no secret, or one that this service never gave out.</exception>
    public string GetPlayerId(ServiceRequest call) => Find(call).Player;

    /// <summary>
    /// Whether the computer that asks was the first that named that device. What is kept for a player needs no device. A computer has
    /// one: with more of them a single one could fill the store.
    /// </summary>
    internal bool TryClaimDevice(ServiceRequest call, string device)
    {
        // Friends know a player's id, also one that the player has left for another. It is nobody's device: those have longer names.
        if (device.Length == IdLength) return false;
        var (key, id, computer) = ($"device/{device}", Find(call).Id, GetComputerId(call));
        if (documents.Get<Known>(key) is { } first) return first.Id == id;
        return documents.RunInTransaction(documents =>
        {
            if (documents.Get<Known>(key) is { } faster) return faster.Id == id;
            var known = documents.Get<Known>(Key(computer))!;
            if (known.Device is not null) return false;
            documents.Set(Key(computer), known with { Device = device });
            documents.Set(key, new Known(id));
            return true;
        });
    }

    /// <summary>Returns the id of the computer that sends the request.</summary>
    internal string GetComputerId(ServiceRequest call)
    {
        Find(call);
        return Hash(call.Secret);
    }

    /// <exception cref="UnauthorizedRequestException">Another computer has signed this one out, and the player hasn't signed in here again.</exception>
    internal void ThrowIfSignedOut(ServiceRequest call)
    {
        if (Find(call).IsOut) throw new UnauthorizedRequestException(SignedOut);
    }

    internal static void SignIn(DocumentStore documents, string computer, string player) =>
        documents.Change<Known>(Key(computer), known => known! with { Of = player, IsOut = false });

    /// <summary>From now on the computer belongs to a new player, unless it has gone to another one by itself.</summary>
    internal static void SignOut(DocumentStore documents, string computer, string player)
    {
        if (documents.Get<Known>(Key(computer)) is { } known && known.Player == player)
            documents.Set(Key(computer), known with { Of = Random(IdBytes), IsOut = true });
    }

    private Known Find(ServiceRequest call)
    {
        if (call.Secret is not { Length: > 0 and <= 100 } secret) throw new UnauthorizedRequestException();
        // One call asks several times.
        if (call.CachedIdentity is not var (shown, who) || shown != secret)
            call.CachedIdentity = (secret, who = documents.Get<Known>(Key(Hash(secret))) ?? throw new UnauthorizedRequestException(UnknownSecret));
        return (Known)who;
    }

    /// <summary>Letters and digits, "-" and "_".</summary>
    private static string Random(int bytes) => Convert.ToBase64String(RandomNumberGenerator.GetBytes(bytes)).Replace('+', '-').Replace('/', '_').TrimEnd('=');

    /// <summary>The secret is long and drawn by chance, so that a plain hash can't be guessed back.</summary>
    private static string Hash(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    private static string Key(string computer) => $"secret/{computer}";

    /// <param name="Id">The computer's own.</param>
    /// <param name="Of">The player to whom it belongs, if that isn't the one who began on it.</param>
    /// <param name="IsOut">Whether it was signed out and hasn't signed in since.</param>
    /// <param name="Device">The one that it named, if nobody had before.</param>
    private sealed record Known(string Id, string? Of = null, bool IsOut = false, string? Device = null)
    {
        [JsonIgnore]
        public string Player => Of ?? Id;
    }
}

/// <summary>It isn't known who asks.</summary>
public sealed class UnauthorizedRequestException(string message = "Nobody knows who asks") : Exception(message);
