using System.Security.Cryptography;
using Newtonsoft.Json;
using Quillet.Service.Endpoints;

namespace Quillet.Service;

/// <summary>
/// Lets a player sign in on several computers. To add a computer, the player enters their passphrase there. The passphrase is the only proof that the
/// computer belongs to the player. Before it is entered, the computer counts as a different player.
/// </summary>
internal sealed class ComputerEndpoints
{
    private const string WordsFile = "words.txt";
    private const int WordsPerPassphrase = 5, MaxComputers = 5, HashIterations = 20_000;

    /// <summary>The minimum number of words in the list. Passphrases from a shorter list would be too easy to guess.</summary>
    private const int MinWordCount = 1000;

    private readonly GameService service;
    private readonly PlayerAccounts accounts;
    private readonly TournamentEndpoints tournaments;
    private readonly Func<string[]> getWords;

    private ComputerEndpoints(GameService service, PlayerAccounts accounts, TournamentEndpoints tournaments)
    {
        this.service = service;
        this.accounts = accounts;
        this.tournaments = tournaments;
        getWords = service.Content.CacheUntilChanged(() => service.Content.Read(WordsFile, ParseWords), WordsFile);
    }

    public static void AddTo(GameService service, PlayerAccounts accounts, TournamentEndpoints tournaments)
    {
        var endpoints = new ComputerEndpoints(service, accounts, tournaments);
        service.AddEndpoint("POST", ComputerPaths.NewPassphrase, endpoints.CreatePassphrase);
        service.AddEndpoint("POST", ComputerPaths.Join, request => endpoints.Join(request, request.ReadBody<Passphrase>()));
    }

    /// <summary>
    /// Stores when a computer was last used. Returns whether another computer was signed out when this one signed in, and whether the player still has to
    /// choose which saved game to keep.
    /// </summary>
    public static (bool IsOverLimit, bool HasPendingChoice) RecordVisit(DocumentStore documents, string playerId, string computerId, DateTimeOffset now)
    {
        var computer = UpdateComputer(documents, playerId, computerId, current => current with { LastRequestTime = now });
        return computer is null ? default : (computer.IsOverLimit, computer.HasPendingChoice);
    }

    /// <summary>Called when the player no longer has to choose between two saved games on this computer.</summary>
    public static void ClearPendingChoice(DocumentStore documents, string playerId, string computerId) =>
        UpdateComputer(documents, playerId, computerId, static computer => computer with { HasPendingChoice = false });

    /// <summary>Changes the stored data of a computer. Returns null if the player isn't signed in on it with a passphrase.</summary>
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

    /// <summary>Parses the list of words from which passphrases are created.</summary>
    /// <exception cref="FormatException">The list has too few words.</exception>
    private static string[] ParseWords(string text)
    {
        var words = new Passphrase(text).Normalized.Split(' ').Distinct().ToArray();
        return words.Length >= MinWordCount
            ? words
            : throw new FormatException($"there have to be {MinWordCount:N0} different words, and there are {words.Length:N0}");
    }

    private Passphrase CreatePassphrase(ServiceRequest request)
    {
        var playerId = accounts.Get(request).Id;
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
    /// Signs in this computer as the player who owns the passphrase. If the player then has too many computers, those that were unused for longest are
    /// signed out.
    /// </summary>
    private JoinResponse Join(ServiceRequest request, Passphrase passphrase)
    {
        var previousId = service.Players.GetPlayerId(request);
        var computerId = service.Players.GetComputerId(request);
        var hash = Hash(passphrase.Normalized);
        return service.Documents.RunInTransaction(documents =>
        {
            if (documents.Get<PassphraseOwner>(PassphraseKey(hash)) is not { } owner) return new JoinResponse(Player: null);
            if (PlayerAccount.Find(documents, owner.Id) is not { } player) return new JoinResponse(Player: null);
            var computerList = documents.Get<ComputerList>(ComputerListKey(owner.Id))!;
            var others = computerList.Computers.Where(computer => computer.Id != computerId).OrderBy(static computer => computer.LastRequestTime).ToList();
            var excessCount = Math.Max(0, others.Count + 1 - MaxComputers);
            foreach (var computer in others.Take(excessCount)) Players.SignOut(documents, computer.Id, owner.Id);
            var newComputer = new Computer(computerId, service.Now, IsOverLimit: excessCount > 0, HasPendingChoice: true);
            documents.Set(ComputerListKey(owner.Id), computerList with { Computers = [.. others.Skip(excessCount), newComputer] });
            Players.SignIn(documents, computerId, owner.Id);
            if (previousId != owner.Id) LeavePreviousPlayer(documents, previousId, computerId, player);
            return new JoinResponse(player.CreateProfile());
        });
    }

    /// <summary>
    /// Removes the computer from the player who used it before. If that player has no passphrase, nobody can sign in as them any more, and their data
    /// moves to the new player.
    /// </summary>
    private void LeavePreviousPlayer(DocumentStore documents, string previousId, string computerId, PlayerAccount player)
    {
        // Always read a player's account before the player's list of computers. If transactions used different orders, they could block each other.
        var previousPlayer = PlayerAccount.Find(documents, previousId);
        if (documents.Get<ComputerList>(ComputerListKey(previousId)) is { } previousList)
        {
            // The previous player has a passphrase and can sign in again, so keep their data.
            var otherComputers = previousList.Computers.Where(computer => computer.Id != computerId);
            documents.Set(ComputerListKey(previousId), previousList with { Computers = [.. otherComputers] });
            return;
        }
        if (previousPlayer is not null) FriendEndpoints.MergePlayers(documents, previousPlayer, player);
        tournaments.MergePlayers(documents, previousId, player.Id);
    }

    /// <summary>
    /// Hashes a passphrase. The hash function is slow on purpose. A passphrase is much shorter than a secret, and somebody who has the stored data
    /// could otherwise find it by trying.
    /// </summary>
    private static string Hash(string text) =>
        Convert.ToHexStringLower(Rfc2898DeriveBytes.Pbkdf2(text, "five words"u8, HashIterations, HashAlgorithmName.SHA256, 32));

    private static string ComputerListKey(string playerId) => $"computers/{playerId}";
    private static string PassphraseKey(string hash) => $"words/{hash}";

    // These records are stored as JSON, so the names in their JSON can't change.

    /// <summary>The computers on which a player is signed in, and the hash of the player's passphrase.</summary>
    private sealed record ComputerList([property: JsonProperty("Words")] string PassphraseHash, List<Computer> Computers);

    /// <param name="IsOverLimit">Whether another computer was signed out when this one signed in, because the player had too many.</param>
    /// <param name="HasPendingChoice">Whether the player still has to choose between the saved game on this computer and the stored one.</param>
    private sealed record Computer(
        string Id,
        [property: JsonProperty("Seen")] DateTimeOffset LastRequestTime,
        [property: JsonProperty("IsOver")] bool IsOverLimit = false,
        [property: JsonProperty("HasJoined")] bool HasPendingChoice = false);

    private sealed record PassphraseOwner(string Id);
}
