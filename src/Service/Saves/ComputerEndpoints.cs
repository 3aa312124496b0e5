using System.Security.Cryptography;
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
        var knownHash = ComputerList.Find(service.Documents, playerId)?.PassphraseHash;
        return service.Documents.RunInTransaction(documents =>
        {
            // Join reads the passphrase before the player's list of computers. With another order here, the two could block each other.
            if (knownHash is not null) documents.Delete(PassphraseKey(knownHash));
            var previous = ComputerList.Find(documents, playerId);
            if (previous is not null)
            {
                // Another computer may have replaced the passphrase just before this transaction.
                if (previous.PassphraseHash != knownHash) documents.Delete(PassphraseKey(previous.PassphraseHash));
                foreach (var other in previous.Computers.Where(computer => computer.Id != computerId)) Players.SignOut(documents, other.Id, playerId);
            }
            // Keep what is stored about this computer: the player may still have to choose between two saved games here.
            var thisComputer = previous?.Computers.Find(computer => computer.Id == computerId) ?? new(computerId, service.Now);
            new ComputerList(hash, [thisComputer]).Save(documents, playerId);
            documents.Set(PassphraseKey(hash), new PassphraseOwner(playerId));
            return new Passphrase(text);
        });
    }

    /// <summary>Signs in this computer as the player who owns the passphrase.</summary>
    private JoinResponse Join(ServiceRequest request, Passphrase passphrase)
    {
        var previousId = service.Players.GetPlayerId(request);
        var computerId = service.Players.GetComputerId(request);
        var hash = Hash(passphrase.Normalized);
        return service.Documents.RunInTransaction(documents =>
        {
            if (documents.Get<PassphraseOwner>(PassphraseKey(hash)) is not { } owner) return new JoinResponse(Player: null);
            if (PlayerAccount.Find(documents, owner.Id) is not { } player) return new JoinResponse(Player: null);
            AddComputer(documents, owner.Id, computerId);
            Players.SignIn(documents, computerId, owner.Id);
            if (previousId != owner.Id) LeavePreviousPlayer(documents, previousId, computerId, player);
            return new JoinResponse(player.CreateProfile());
        });
    }

    /// <summary>Adds a computer to the player's list. If the player then has too many, those that were unused for longest are signed out.</summary>
    private void AddComputer(DocumentStore documents, string playerId, string computerId)
    {
        var list = ComputerList.Find(documents, playerId)!;
        var others = list.Computers.Where(computer => computer.Id != computerId).OrderBy(static computer => computer.LastRequestTime).ToList();
        var excessCount = Math.Max(0, others.Count + 1 - MaxComputers);
        foreach (var computer in others.Take(excessCount)) Players.SignOut(documents, computer.Id, playerId);
        var newComputer = new Computer(computerId, service.Now, IsOverLimit: excessCount > 0, HasPendingChoice: true);
        (list with { Computers = [.. others.Skip(excessCount), newComputer] }).Save(documents, playerId);
    }

    /// <summary>
    /// Removes the computer from the player who used it before. If that player has no passphrase, nobody can sign in as them any more, and their data
    /// moves to the new player.
    /// </summary>
    private void LeavePreviousPlayer(DocumentStore documents, string previousId, string computerId, PlayerAccount player)
    {
        // Always read a player's account before the player's list of computers. If transactions used different orders, they could block each other.
        var previousPlayer = PlayerAccount.Find(documents, previousId);
        if (ComputerList.Find(documents, previousId) is { } previousList)
        {
            // The previous player has a passphrase and can sign in again, so keep their data.
            var otherComputers = previousList.Computers.Where(computer => computer.Id != computerId);
            (previousList with { Computers = [.. otherComputers] }).Save(documents, previousId);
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

    private static string PassphraseKey(string hash) => $"words/{hash}";

    /// <summary>The player to whom a passphrase belongs. Stored as JSON, so the name of the parameter can't change.</summary>
    private sealed record PassphraseOwner(string Id);
}
