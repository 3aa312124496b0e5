namespace Quillet.Service;

/// <summary>Computes the levels and scores of the computer players whom a player can see. Their levels stay close to the player's.</summary>
internal sealed class ComputerFriendLevels(ComputerFriendPlan plan, PlayerAccount account)
{
    /// <summary>Returns the current level of a computer player.</summary>
    public int GetLevel(int number, DateTime now)
    {
        if (IsNew(number)) return GetFirstLevel(number);
        var startLevel = account.ComputerLevels[number];
        // The levels of all computer players rise evenly from midnight to midnight, so that no gaps open between them.
        var levelsToday = GetLevelAtMidnight(number) - startLevel;
        return startLevel + (int)(levelsToday * now.TimeOfDay.TotalDays);
    }

    /// <summary>
    /// Returns the score of a computer player with this level. Computer players get as many points per level as the real player. A higher level therefore
    /// always means a higher score.
    /// </summary>
    public int GetScore(int level)
    {
        if (account.Score <= 0 || account.Level <= 0) return level * plan.PointsPerLevel;
        return (int)((long)account.Score * level / account.Level);
    }

    /// <summary>Returns the level at which each computer player starts the next day.</summary>
    public int[] GetNextStartLevels() => [.. Enumerable.Range(0, plan.Leads.Length).Select(GetNextStartLevel)];

    private int GetNextStartLevel(int number) => IsNew(number) ? GetFirstLevel(number) : GetLevelAtMidnight(number);

    /// <summary>
    /// Whether the account has no level for this computer player yet. The account is new then, or "friends.json" has got more computer players since the
    /// account's day started.
    /// </summary>
    private bool IsNew(int number) => number >= account.ComputerLevels.Length;

    private int GetFirstLevel(int number) => ClampLevel(account.Level + plan.Leads[number]);

    /// <summary>Returns the level that a computer player reaches by the end of the account's day. It is never lower than at the beginning.</summary>
    private int GetLevelAtMidnight(int number)
    {
        var random = new Random(unchecked(account.Day * 100 + number));
        var variation = random.Next(-plan.LeadVariation, plan.LeadVariation + 1);
        var level = ClampLevel(account.MorningLevel + plan.Leads[number] + variation);
        return Math.Max(account.ComputerLevels[number], level);
    }

    private int ClampLevel(int level) => Math.Clamp(level, 0, plan.LevelCount - 1);
}
