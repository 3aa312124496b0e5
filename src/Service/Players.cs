using System.Security.Cryptography;
using System.Text;

namespace Quillet.Service;

/// <summary>The response to a newly registered computer. It contains the secret that the computer sends with all later requests.</summary>
public sealed record SecretResponse(string Secret);

/// <summary>
/// Authenticates players. Each computer receives a long random secret and sends it with every request. The service only stores the hash of the secret.
/// Player ids can't be used for this, because other players see them.
/// </summary>
public sealed class Players(DocumentStore documents)
{
    /// <summary>
    /// The error message for a secret that isn't in the store, for example because the store was replaced. Games recognise the error by this text.
    /// </summary>
    public const string UnknownSecret = "This service never gave out that secret";

    /// <summary>The error message for a computer that was signed out from another computer of the player. Games recognise the error by this text.</summary>
    public const string SignedOut = "This computer was signed out";

    private const int SecretBytes = 32, IdBytes = 9;

    /// <summary>The length of a player's id, in Base64 characters.</summary>
    private const int IdLength = IdBytes * 4 / 3;

    public SecretResponse RegisterComputer()
    {
        var secret = CreateRandomText(SecretBytes);
        documents.Set(ComputerKey(Hash(secret)), new RegisteredComputer(CreateRandomText(IdBytes)));
        return new(secret);
    }

    /// <summary>
    /// Returns the id of the player who sends the request. A player can use several computers. The first requests of a new game, and those of a load
    /// balancer, have no secret.
    /// </summary>
    /// <exception cref="UnauthorizedRequestException">The request has no secret, or an unknown one.</exception>
    public string GetPlayerId(ServiceRequest request) => GetComputer(request).PlayerId;

    /// <summary>
    /// Returns whether a device id belongs to the computer that sends the request. Only that computer may use the data that is stored under the id. An id
    /// belongs to the first computer that sends it.
    /// </summary>
    internal bool TryClaimDevice(ServiceRequest request, string deviceId)
    {
        // Reject player ids, which are shorter than device ids. Friends know each other's player ids, and could otherwise use one to claim another
        // player's data.
        if (deviceId.Length == IdLength) return false;
        var computer = GetComputer(request);
        var computerId = GetComputerId(request);
        var owner = documents.Get<RegisteredComputer>(DeviceKey(deviceId))
            ?? documents.RunInTransaction(transaction => ClaimDevice(transaction, deviceId, computerId));
        return owner?.FirstPlayerId == computer.FirstPlayerId;
    }

    /// <summary>
    /// Assigns a device id to a computer, unless another computer has just claimed the id. Returns the owner of the id. Returns null if the computer
    /// already has another id: with any number of ids, a client could fill the store.
    /// </summary>
    private static RegisteredComputer? ClaimDevice(DocumentStore documents, string deviceId, string computerId)
    {
        if (documents.Get<RegisteredComputer>(DeviceKey(deviceId)) is { } owner) return owner;
        var computer = documents.Get<RegisteredComputer>(ComputerKey(computerId))!;
        if (computer.DeviceId is not null) return null;
        documents.Set(ComputerKey(computerId), computer with { DeviceId = deviceId });
        var newOwner = new RegisteredComputer(computer.FirstPlayerId);
        documents.Set(DeviceKey(deviceId), newOwner);
        return newOwner;
    }

    /// <summary>Returns the id of the computer that sends the request.</summary>
    internal string GetComputerId(ServiceRequest request)
    {
        GetComputer(request);
        return Hash(request.Secret);
    }

    /// <exception cref="UnauthorizedRequestException">The computer was signed out, and the player hasn't signed in on it again.</exception>
    internal void ThrowIfSignedOut(ServiceRequest request)
    {
        if (GetComputer(request).IsSignedOut) throw new UnauthorizedRequestException(SignedOut);
    }

    internal static void SignIn(DocumentStore documents, string computerId, string playerId) =>
        documents.Update<RegisteredComputer>(ComputerKey(computerId), computer => computer! with { OwnerId = playerId, IsSignedOut = false });

    /// <summary>Signs out a player's computer by assigning it to a new player. Does nothing if the computer already belongs to another player.</summary>
    internal static void SignOut(DocumentStore documents, string computerId, string playerId)
    {
        if (documents.Get<RegisteredComputer>(ComputerKey(computerId)) is { } computer && computer.PlayerId == playerId)
            documents.Set(ComputerKey(computerId), computer with { OwnerId = CreateRandomText(IdBytes), IsSignedOut = true });
    }

    private RegisteredComputer GetComputer(ServiceRequest request)
    {
        if (request.Secret is not { Length: > 0 and <= 100 } secret) throw new UnauthorizedRequestException();
        // Most endpoints need the player several times per request, so the result is cached.
        if (request.CachedIdentity is { } cached && cached.Secret == secret) return cached.Computer;
        var computer = documents.Get<RegisteredComputer>(ComputerKey(Hash(secret))) ?? throw new UnauthorizedRequestException(UnknownSecret);
        request.CachedIdentity = (secret, computer);
        return computer;
    }

    /// <summary>Returns random text in Base64. "+" and "/" are replaced by "-" and "_", because the text becomes part of a key.</summary>
    private static string CreateRandomText(int bytes) =>
        Convert.ToBase64String(RandomNumberGenerator.GetBytes(bytes)).Replace('+', '-').Replace('/', '_').TrimEnd('=');

    /// <summary>Returns the hash of a secret. It needs no salt, because secrets are long and random.</summary>
    private static string Hash(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    private static string ComputerKey(string computerId) => $"secret/{computerId}";
    private static string DeviceKey(string deviceId) => $"device/{deviceId}";
}
