using System.Security.Cryptography;
using Newtonsoft.Json;
using Quillet.Service.Endpoints;

namespace Quillet.Service;

/// <summary>Where somebody who is signed in lets other computers in.</summary>
public static class ComputerPaths
{
    /// <summary>Draws new words, which signs all other computers out.</summary>
    public const string NewPassphrase = "/api/computers/words";
    public const string Join = "/api/computers/join";
}

/// <param name="Text">Five plain words with blanks between. The service keeps only their hash.</param>
public sealed record Passphrase(string? Text)
{
    /// <summary>However they were typed.</summary>
    [JsonIgnore]
    public string Normalized =>
        string.Join(' ', string.Concat((Text ?? "").Select(static letter => char.IsAsciiLetter(letter) ? char.ToLowerInvariant(letter) : ' '))
            .Split(' ', StringSplitOptions.RemoveEmptyEntries));
}

/// <param name="Me">None if nobody has those words.</param>
public sealed record JoinResponse(Profile? Me);

/// <summary>
/// The computers on which a player is signed in. One more comes in with five words, which are all that proves whose it is. Up to
/// then it is a player of its own.
/// </summary>
internal sealed class ComputerEndpoints
{
    private const string Source = "words.txt";
    private const int Length = 5, Most = 5, Rounds = 20_000;
    /// <summary>Five out of fewer words could be found by trying.</summary>
    private const int FewestWords = 1000;

    private readonly GameService service;
    private readonly FriendEndpoints friends;
    private readonly TournamentEndpoints tournaments;
    private readonly Func<string[]> words;

    private ComputerEndpoints(GameService service, FriendEndpoints friends, TournamentEndpoints tournaments)
    {
        (this.service, this.friends, this.tournaments) = (service, friends, tournaments);
        words = service.CacheUntilChanged(() => service.Read(Source, Read), Source);
    }

    public static void AddTo(GameService service, FriendEndpoints friends, TournamentEndpoints tournaments)
    {
        var computers = new ComputerEndpoints(service, friends, tournaments);
        service.Add("POST", ComputerPaths.NewPassphrase, call => ServiceResponse.Json(computers.Draw(call)));
        service.Add("POST", ComputerPaths.Join, call => ServiceResponse.Json(computers.Join(call, call.ReadBody<Passphrase>())));
    }

    /// <summary>
    /// Notes that a computer has sent a request. Returns whether another one had to be signed out for it, and whether the player still has to
    /// choose which game to keep since they entered the five words there.
    /// </summary>
    public static (bool IsOverLimit, bool HasPendingChoice) RecordVisit(DocumentStore documents, string player, string computer, DateTimeOffset now) =>
        Change(documents, player, computer, known => known with { Seen = now }) is { } met ? (met.IsOver, met.HasJoined) : default;

    /// <summary>Called when the player has chosen which game to keep, or there is nothing to choose.</summary>
    public static void ClearPendingChoice(DocumentStore documents, string player, string computer) =>
        Change(documents, player, computer, static known => known with { HasJoined = false });

    private static Computer? Change(DocumentStore documents, string player, string computer, Func<Computer, Computer> change)
    {
        if (documents.Get<Account>(Key(player)) is not { } account || account.Computers.Find(one => one.Id == computer) is not { } known) return null;
        var changed = change(known);
        if (changed != known) documents.Set(Key(player), account with { Computers = [.. account.Computers.Where(one => one != known), changed] });
        return changed;
    }

    /// <summary>However the file writes them, they are such as a player can enter.</summary>
    private static string[] Read(string text)
    {
        var words = new Passphrase(text).Normalized.Split(' ').Distinct().ToArray();
        return words.Length >= FewestWords
            ? words
            : throw new FormatException($"there have to be {FewestWords:N0} different words, and there are {words.Length:N0}");
    }

    private Passphrase Draw(ServiceRequest call)
    {
        var (player, computer) = (friends.GetAccount(call).Id, service.Players.GetComputerId(call));
        var text = string.Join(' ', RandomNumberGenerator.GetItems<string>(words(), Length));
        var hash = Hash(text);
        return service.Documents.RunInTransaction(documents =>
        {
            if (documents.Get<Account>(Key(player)) is { } before)
            {
                documents.Delete(WordsKey(before.Words));
                foreach (var other in before.Computers.Where(one => one.Id != computer)) Players.SignOut(documents, other.Id, player);
            }
            documents.Set(Key(player), new Account(hash, [new(computer, service.Now)]));
            documents.Set(WordsKey(hash), new Owner(player));
            return new Passphrase(text);
        });
    }

    private JoinResponse Join(ServiceRequest call, Passphrase said)
    {
        var (before, computer, hash) = (service.Players.GetPlayerId(call), service.Players.GetComputerId(call), Hash(said.Normalized));
        return service.Documents.RunInTransaction(documents =>
        {
            if (documents.Get<Owner>(WordsKey(hash)) is not { } owner || documents.Get<PlayerAccount>(PlayerAccount.Key(owner.Id)) is not { } person) return new JoinResponse(null);
            var account = documents.Get<Account>(Key(owner.Id))!;
            var others = account.Computers.Where(one => one.Id != computer).OrderBy(static one => one.Seen).ToList();
            var isOver = others.Count >= Most;
            foreach (var gone in others.Take(others.Count - Most + 1)) Players.SignOut(documents, gone.Id, owner.Id);
            documents.Set(Key(owner.Id), account with
            {
                Computers = [.. others.Skip(others.Count - Most + 1), new(computer, service.Now, isOver, HasJoined: true)],
            });
            Players.SignIn(documents, computer, owner.Id);
            if (before == owner.Id) return new JoinResponse(FriendEndpoints.CreateProfile(person));
            // A player comes before their computers, here as elsewhere, or two would wait for each other.
            var other = documents.Get<PlayerAccount>(PlayerAccount.Key(before));
            // Who has words of their own can come back with them, and stays a player.
            if (documents.Get<Account>(Key(before)) is { } left)
                documents.Set(Key(before), left with { Computers = [.. left.Computers.Where(one => one.Id != computer)] });
            else
            {
                if (other is not null) FriendEndpoints.MergePlayers(documents, other, person);
                tournaments.MergePlayers(documents, before, owner.Id);
            }
            return new JoinResponse(FriendEndpoints.CreateProfile(person));
        });
    }

    /// <summary>Words are shorter than a secret, so that trying them out must cost something even for who has the documents.</summary>
    private static string Hash(string text) => Convert.ToHexStringLower(Rfc2898DeriveBytes.Pbkdf2(text, "five words"u8, Rounds, HashAlgorithmName.SHA256, 32));

    private static string Key(string player) => $"computers/{player}";
    private static string WordsKey(string hash) => $"words/{hash}";

    /// <param name="Words">Their hash.</param>
    /// <param name="Computers">From the one that was seen longest ago on.</param>
    private sealed record Account(string Words, List<Computer> Computers);

    /// <param name="IsOver">Whether another one had to go when it came.</param>
    /// <param name="HasJoined">Whether its own game and that of the player still wait for a choice.</param>
    private sealed record Computer(string Id, DateTimeOffset Seen, bool IsOver = false, bool HasJoined = false);

    private sealed record Owner(string Id);
}
