using System.Globalization;

namespace Quillet.Service;

/// <summary>
/// Creates and reads the ids of computer players who can become friends, such as "npc-07". Until the player has invited a computer player, the id
/// also has a suffix.
/// </summary>
public static class ComputerFriend
{
    private const string Prefix = "npc-", InvitableSuffix = "-who-waits-for-an-invitation";

    public static string GetId(int number) => $"{Prefix}{number:D2}";
    public static string GetInvitableId(int number) => GetId(number) + InvitableSuffix;

    /// <summary>Removes the suffix that the id of a computer player has before the invitation. Ids of real players are returned unchanged.</summary>
    public static string ToFriendId(string id) => FindNumber(id) is { } number ? GetId(number) : id;

    /// <summary>Returns the number in the id of a computer player; null if the id belongs to a real player.</summary>
    public static int? FindNumber(string? id)
    {
        var friendId = id?.EndsWith(InvitableSuffix, StringComparison.Ordinal) == true ? id[..^InvitableSuffix.Length] : id;
        return friendId is { Length: 6 } && friendId.StartsWith(Prefix, StringComparison.Ordinal)
            && int.TryParse(friendId.AsSpan(Prefix.Length), NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;
    }
}
