using System.Security.Cryptography;
using System.Text;

namespace Quillet.Service;

/// <summary>What a new player gets.</summary>
public sealed record Welcome(string Secret);

/// <summary>
/// Who asks. Each game has a long secret, of which only the hash is kept here, and shows it with its questions. A player's id is
/// seen by others and proves nothing.
/// </summary>
public sealed class Players(Documents documents)
{
    /// <summary>A game that hears this may forget its secret: this service has lost its store, or is another one.</summary>
    public const string UnknownSecret = "This service never gave out that secret";

    private const int SecretBytes = 32, IdBytes = 9;

    public Welcome Welcome()
    {
        var secret = Random(SecretBytes);
        documents.Set(Key(secret), new Known(Random(IdBytes)));
        return new(secret);
    }

    /// <summary>The id of the player who asks.</summary>
    /// <exception cref="StrangerException">The call shows no secret, or one that was never given out.</exception>
    public string Of(Call call)
    {
        if (call.Secret is not { Length: > 0 and <= 100 } secret) throw new StrangerException();
        return documents.Get<Known>(Key(secret))?.Id ?? throw new StrangerException(UnknownSecret);
    }

    /// <summary>The device that a call names, if it belongs to who asks. It belongs to the first one who comes with it.</summary>
    /// <exception cref="StrangerException">It belongs to somebody else, or nobody knows who asks.</exception>
    public string Device(Call call, string? id)
    {
        var (device, player) = (Call.Id(id), Of(call));
        var key = $"device/{device}";
        var owner = documents.Get<Known>(key) ?? documents.Change<Known>(key, known => known ?? new(player));
        return owner.Id == player ? device : throw new StrangerException();
    }

    /// <summary>Letters and digits, "-" and "_".</summary>
    private static string Random(int bytes) => Convert.ToBase64String(RandomNumberGenerator.GetBytes(bytes)).Replace('+', '-').Replace('/', '_').TrimEnd('=');

    /// <summary>The secret is long and drawn by chance, so that a plain hash can't be guessed back.</summary>
    private static string Key(string secret) => $"secret/{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)))}";

    private sealed record Known(string Id);
}

/// <summary>It isn't known who asks.</summary>
public sealed class StrangerException(string message = "Nobody knows who asks") : Exception(message);
