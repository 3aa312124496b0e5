namespace Quillet.Service;

/// <summary>Numbers the days of the service, for example to limit something per day. A day begins at midnight UTC.</summary>
internal static class ServiceDay
{
    /// <summary>Returns the number of the day, counted from 1970.</summary>
    public static int GetNumber(DateTime utcNow) => (int)(utcNow - DateTime.UnixEpoch).TotalDays;

    /// <summary>
    /// Returns whether a stored day is the current one. This is also true for the next day: several servers can share the documents, and their clocks
    /// differ a little, so another server may already have stored that day around midnight.
    /// </summary>
    public static bool IsCurrent(int storedDay, int today) => storedDay == today || storedDay == today + 1;
}
