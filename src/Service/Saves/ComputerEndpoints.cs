using System.Security.Cryptography;
using Newtonsoft.Json;
using Quillet.Service.Endpoints;

namespace Quillet.Service;

/// <summary>The endpoints that let a player sign in on several computers.</summary>
public static class ComputerPaths
{
    /// <summary>Creates a new passphrase. This signs out all other computers of the player.</summary>
    public const string NewPassphrase = "/api/computers/words";

    /// <summary>Signs in the computer that sends the request, with the passphrase from another one.</summary>
    public const string Join = "/api/computers/join";
}

/// <param name="Text">Five plain words, separated by blanks. The service only stores their hash.</param>
public sealed record Passphrase(string? Text)
{
    /// <summary>The words in lower case with single blanks, however the player has typed them.</summary>
    [JsonIgnore]
    public string Normalized =>
        string.Join(' ', string.Concat((Text ?? "").Select(static letter => char.IsAsciiLetter(letter) ? char.ToLowerInvariant(letter) : ' '))
            .Split(' ', StringSplitOptions.RemoveEmptyEntries));
}

/// <param name="Player">Null if the passphrase is wrong.</param>
public sealed record JoinResponse([property: JsonProperty("Me")] Profile? Player);

/// <summary>
/// The computers on which a player is signed in. A passphrase of five words is the only proof that another computer belongs to the player. Until the
/// player enters it there, that computer counts as a different player.
/// </summary>
internal sealed class ComputerEndpoints
{
    private const string WordsFile = "words.txt";
    private const int WordsPerPassphrase = 5, MaxComputers = 5, HashIterations = 20_000;

    /// <summary>With fewer words to choose from, a passphrase could be guessed by trying.</summary>
    private const int MinWordCount = 1000;

    private readonly GameService service;
    private readonly FriendEndpoints friends;
    private readonly TournamentEndpoints tournaments;
    private readonly Func<string[]> getWords;

    private ComputerEndpoints(GameService service, FriendEndpoints friends, TournamentEndpoints tournaments)
    {
        this.service = service;
        this.friends = friends;
        this.tournaments = tournaments;
        getWords = service.CacheUntilChanged(() => service.Read(WordsFile, ParseWords), WordsFile);
    }

    public static void AddTo(GameService service, FriendEndpoints friends, TournamentEndpoints tournaments)
    {
        var endpoints = new ComputerEndpoints(service, friends, tournaments);
        service.AddEndpoint("POST", ComputerPaths.NewPassphrase, endpoints.CreatePassphrase);
        service.AddEndpoint("POST", ComputerPaths.Join, request => endpoints.Join(request, request.ReadBody<Passphrase>()));
    }

    /// <summary>
    /// Stores that a computer has sent a request. Returns whether another computer was signed out for it, and whether the player still has to choose
    /// which game to keep after signing in on this computer.
    /// </summary>
    public static (bool IsOverLimit, bool HasPendingChoice) RecordVisit(DocumentStore documents, string playerId, string computerId, DateTimeOffset now)
    {
        var computer = UpdateComputer(documents, playerId, computerId, current => current with { LastRequestTime = now });
        return computer is null ? default : (computer.IsOverLimit, computer.HasPendingChoice);
    }

    /// <summary>Called when the player has chosen which game to keep, or there is nothing to choose.</summary>
    public static void ClearPendingChoice(DocumentStore documents, string playerId, string computerId) =>
        UpdateComputer(documents, playerId, computerId, static computer => computer with { HasPendingChoice = false });

    /// <summary>Changes what is stored about a computer. Returns null if the player has no passphrase, or has signed out this computer.</summary>
    private static Computer? UpdateComputer(DocumentStore documents, string playerId, string computerId, Func<Computer, Computer> change)
    {
        if (documents.Get<ComputerList>(ComputerListKey(playerId)) is not { } computerList) return null;
        if (computerList.Computers.Find(computer => computer.Id == computerId) is not { } current) return null;
        var changed = change(current);
        if (changed == current) return current;
        var others = computerList.Computers.Where(computer => computer != current);
        documents.Set(ComputerListKey(playerId), computerList with { Computers = [.. others, changed] });
        return changed;
    }

    /// <summary>Returns the words in the form that <see cref="Passphrase.Normalized"/> has.</summary>
    private static string[] ParseWords(string text)
    {
        var words = new Passphrase(text).Normalized.Split(' ').Distinct().ToArray();
        return words.Length >= MinWordCount
            ? words
            : throw new FormatException($"there have to be {MinWordCount:N0} different words, and there are {words.Length:N0}");
    }

    private Passphrase CreatePassphrase(ServiceRequest request)
    {
        var playerId = friends.GetAccount(request).Id;
        var computerId = service.Players.GetComputerId(request);
        var text = string.Join(' ', RandomNumberGenerator.GetItems<string>(getWords(), WordsPerPassphrase));
        var hash = Hash(text);
        return service.Documents.RunInTransaction(documents =>
        {
            if (documents.Get<ComputerList>(ComputerListKey(playerId)) is { } previous)
            {
                documents.Delete(PassphraseKey(previous.PassphraseHash));
                foreach (var other in previous.Computers.Where(computer => computer.Id != computerId)) Players.SignOut(documents, other.Id, playerId);
            }
            documents.Set(ComputerListKey(playerId), new ComputerList(hash, [new(computerId, service.Now)]));
            documents.Set(PassphraseKey(hash), new PassphraseOwner(playerId));
            return new Passphrase(text);
        });
    }

    /// <summary>
    /// Signs in this computer as the player who owns the passphrase. If that player has too many computers, those that weren't used for the
    /// longest time are signed out.
    /// </summary>
    private JoinResponse Join(ServiceRequest request, Passphrase passphrase)
    {
        var previousId = service.Players.GetPlayerId(request);
        var computerId = service.Players.GetComputerId(request);
        var hash = Hash(passphrase.Normalized);
        return service.Documents.RunInTransaction(documents =>
        {
            if (documents.Get<PassphraseOwner>(PassphraseKey(hash)) is not { } owner) return new JoinResponse(Player: null);
            if (documents.Get<PlayerAccount>(PlayerAccount.Key(owner.Id)) is not { } player) return new JoinResponse(Player: null);
            var computerList = documents.Get<ComputerList>(ComputerListKey(owner.Id))!;
            var others = computerList.Computers.Where(computer => computer.Id != computerId).OrderBy(static computer => computer.LastRequestTime).ToList();
            var excessCount = Math.Max(0, others.Count + 1 - MaxComputers);
            foreach (var computer in others.Take(excessCount)) Players.SignOut(documents, computer.Id, owner.Id);
            var newComputer = new Computer(computerId, service.Now, IsOverLimit: excessCount > 0, HasPendingChoice: true);
            documents.Set(ComputerListKey(owner.Id), computerList with { Computers = [.. others.Skip(excessCount), newComputer] });
            Players.SignIn(documents, computerId, owner.Id);
            if (previousId != owner.Id) LeavePreviousPlayer(documents, previousId, computerId, player);
            return new JoinResponse(FriendEndpoints.CreateProfile(player));
        });
    }

    /// <summary>Removes the computer from the player to whom it belonged before. If nobody can sign in as that player any more, the two are merged.</summary>
    private void LeavePreviousPlayer(DocumentStore documents, string previousId, string computerId, PlayerAccount player)
    {
        // Every transaction reads the player's document before the document with the player's computers. Another order could cause deadlocks.
        var previousPlayer = documents.Get<PlayerAccount>(PlayerAccount.Key(previousId));
        if (documents.Get<ComputerList>(ComputerListKey(previousId)) is { } previousList)
        {
            // This player has a passphrase and can sign in again with it.
            var otherComputers = previousList.Computers.Where(computer => computer.Id != computerId);
            documents.Set(ComputerListKey(previousId), previousList with { Computers = [.. otherComputers] });
            return;
        }
        if (previousPlayer is not null) FriendEndpoints.MergePlayers(documents, previousPlayer, player);
        tournaments.MergePlayers(documents, previousId, player.Id);
    }

    /// <summary>A passphrase is much shorter than a secret. The slow hash makes guessing expensive, even for somebody who has the documents.</summary>
    private static string Hash(string text) =>
        Convert.ToHexStringLower(Rfc2898DeriveBytes.Pbkdf2(text, "five words"u8, HashIterations, HashAlgorithmName.SHA256, 32));

    private static string ComputerListKey(string playerId) => $"computers/{playerId}";
    private static string PassphraseKey(string hash) => $"words/{hash}";

    // Documents in the store. The names in their JSON can't change.

    /// <summary>The computers on which a player is signed in, ordered by their latest request.</summary>
    private sealed record ComputerList([property: JsonProperty("Words")] string PassphraseHash, List<Computer> Computers);

    /// <param name="IsOverLimit">Whether another computer was signed out when this one joined.</param>
    /// <param name="HasPendingChoice">Whether the player still has to choose between the game on this computer and their own.</param>
    private sealed record Computer(
        string Id,
        [property: JsonProperty("Seen")] DateTimeOffset LastRequestTime,
        [property: JsonProperty("IsOver")] bool IsOverLimit = false,
        [property: JsonProperty("HasJoined")] bool HasPendingChoice = false);

    private sealed record PassphraseOwner(string Id);
}
