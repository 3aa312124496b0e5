using System.Globalization;

namespace Quillet.Service;

/// <summary>The ids of people whom the service makes up. Those who wait to be invited have a long one, and as friends a short one.</summary>
public static class ComputerFriend
{
    private const string Start = "npc-", Waiting = "-who-waits-for-an-invitation";

    public static string Id(int number) => $"{Start}{number:D2}";
    public static string InvitableId(int number) => Id(number) + Waiting;

    /// <summary>The one that stays; that of anybody else as it is.</summary>
    public static string ToFriendId(string id) => FindNumber(id) is { } number ? Id(number) : id;

    /// <summary>None for anybody else.</summary>
    public static int? FindNumber(string? id)
    {
        var known = id?.EndsWith(Waiting, StringComparison.Ordinal) == true ? id[..^Waiting.Length] : id;
        return known is { Length: 6 } && known.StartsWith(Start, StringComparison.Ordinal)
            && int.TryParse(known.AsSpan(Start.Length), NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;
    }
}
