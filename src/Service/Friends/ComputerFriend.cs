using System.Globalization;

namespace Quillet.Service;

/// <summary>
/// The ids of computer players who can be friends, such as "npc-07". A computer player who hasn't been invited has a suffix on the id.
/// </summary>
public static class ComputerFriend
{
    private const string Prefix = "npc-", InvitableSuffix = "-who-waits-for-an-invitation";

    public static string GetId(int number) => $"{Prefix}{number:D2}";
    public static string GetInvitableId(int number) => GetId(number) + InvitableSuffix;

    /// <summary>Returns the id that a computer player has as a friend. Ids of real players are returned unchanged.</summary>
    public static string ToFriendId(string id) => FindNumber(id) is { } number ? GetId(number) : id;

    /// <summary>Returns the number of a computer player; null for real players.</summary>
    public static int? FindNumber(string? id)
    {
        var friendId = id?.EndsWith(InvitableSuffix, StringComparison.Ordinal) == true ? id[..^InvitableSuffix.Length] : id;
        return friendId is { Length: 6 } && friendId.StartsWith(Prefix, StringComparison.Ordinal)
            && int.TryParse(friendId.AsSpan(Prefix.Length), NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;
    }
}
