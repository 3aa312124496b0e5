using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// The computers on which a player is signed in, and the hash of the player's passphrase. Players without a passphrase have no list. Stored as JSON, so
/// the keys in the JSON can't change.
/// </summary>
internal sealed record ComputerList([property: JsonProperty("Words")] string PassphraseHash, List<Computer> Computers)
{
    public static ComputerList? Find(DocumentStore documents, string playerId) => documents.Get<ComputerList>(Key(playerId));

    public void Save(DocumentStore documents, string playerId) => documents.Set(Key(playerId), this);

    /// <summary>
    /// Stores that a computer has just sent a save to <see cref="SavePaths.Sync"/>, even if the service doesn't keep that save. Returns null if the computer
    /// isn't in the player's list.
    /// </summary>
    public static Computer? RecordVisit(DocumentStore documents, string playerId, string computerId, DateTimeOffset now) =>
        UpdateComputer(documents, playerId, computerId, computer => computer with { LastRequestTime = now });

    /// <summary>Called when the player no longer has to choose between two saved games on this computer.</summary>
    public static void ClearPendingChoice(DocumentStore documents, string playerId, string computerId) =>
        UpdateComputer(documents, playerId, computerId, static computer => computer with { HasPendingChoice = false });

    private static Computer? UpdateComputer(DocumentStore documents, string playerId, string computerId, Func<Computer, Computer> change)
    {
        if (Find(documents, playerId) is not { } list) return null;
        if (list.Computers.Find(computer => computer.Id == computerId) is not { } current) return null;
        var changed = change(current);
        if (changed == current) return current;
        var others = list.Computers.Where(computer => computer != current);
        (list with { Computers = [.. others, changed] }).Save(documents, playerId);
        return changed;
    }

    private static string Key(string playerId) => $"computers/{playerId}";
}

/// <param name="LastRequestTime">When the computer last sent a save, or when it was added to the list.</param>
/// <param name="IsOverLimit">Whether another computer was signed out when this one signed in, because the player had too many.</param>
/// <param name="HasPendingChoice">Whether the player still has to choose between the saved game on this computer and the stored one.</param>
internal sealed record Computer(
    string Id,
    [property: JsonProperty("Seen")] DateTimeOffset LastRequestTime,
    [property: JsonProperty("IsOver")] bool IsOverLimit = false,
    [property: JsonProperty("HasJoined")] bool HasPendingChoice = false);
