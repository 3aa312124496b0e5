using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>The points that a player has gained this week and last week. Stored as JSON, so the names in the JSON can't change.</summary>
internal sealed record WeeklyGains(int Week)
{
    /// <summary>The maximum number of uploads, and of weeks, that are stored for a player. Games don't repeat uploads that are older.</summary>
    private const int MaxRemembered = 8;

    /// <summary>The name that the game has generated for a player who hasn't signed in.</summary>
    public string Name { get; init; } = "";

    public int Points { get; init; }

    [JsonProperty("LastPoints")]
    public int LastWeekPoints { get; init; }

    /// <summary>The player's latest uploads. They are stored to recognise an upload that the game repeats.</summary>
    [JsonProperty("Known")]
    public List<UploadedGain> RecentUploads { get; init; } = [];

    /// <summary>The player's points in other weeks. They are needed if the server's clock was wrong and returns to an earlier week.</summary>
    [JsonProperty("Others")]
    public List<PastWeek> OtherWeeks { get; init; } = [];

    public static string Key(string playerId) => $"gains/{playerId}";

    /// <summary>Returns a copy for another week. The points of the previous week are kept in <see cref="OtherWeeks"/>.</summary>
    public WeeklyGains ForWeek(RankingWeek week)
    {
        if (week.Number == Week) return this;
        var others = OtherWeeks.Where(other => other.Week != Week).Append(new(Week, Points))
            .Where(static other => other.Points > 0).TakeLast(MaxRemembered).ToList();
        return this with { Week = week.Number, Points = GetPoints(week.Number), LastWeekPoints = GetPoints(week.Previous.Number), OtherWeeks = others };

        int GetPoints(int weekNumber) => others.Find(other => other.Week == weekNumber)?.Points ?? 0;
    }

    /// <summary>Adds the points of an upload. If the game repeats an upload after a lost response, only additional points count.</summary>
    /// <param name="computerId">The computer that sends the upload. Each of the player's computers counts its own points.</param>
    /// <param name="previousTotal">The computer's total points before this gain. A repeated upload has the same total.</param>
    public WeeklyGains Add(string computerId, int previousTotal, int gain, int maxPoints)
    {
        var countedGain = RecentUploads.Find(IsSameUpload)?.Gain ?? 0;
        return this with
        {
            Points = Math.Min(maxPoints, Points + Math.Max(0, gain - countedGain)),
            RecentUploads =
            [
                .. RecentUploads.Where(upload => !IsSameUpload(upload)).TakeLast(MaxRemembered - 1),
                new(previousTotal, Math.Max(gain, countedGain), computerId),
            ],
        };

        // Uploads that older versions have stored don't have a computer's id.
        bool IsSameUpload(UploadedGain upload) => upload.PreviousTotal == previousTotal && (upload.ComputerId ?? computerId) == computerId;
    }

    internal sealed record PastWeek(int Week, int Points);

    /// <param name="PreviousTotal">The computer's total points before this gain.</param>
    internal sealed record UploadedGain(
        [property: JsonProperty("From")] int PreviousTotal, int Gain, [property: JsonProperty("By")] string? ComputerId = null);
}
