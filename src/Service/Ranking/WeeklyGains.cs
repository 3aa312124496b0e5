using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// The points that a player has gained in a week and in the one before. This is a document in the store, so the names in its JSON can't change.
/// </summary>
internal sealed record WeeklyGains(int Week)
{
    /// <summary>How many uploads and weeks are remembered. A game doesn't repeat uploads that are older.</summary>
    private const int MaxRemembered = 8;

    /// <summary>The generated name of a player who hasn't signed in.</summary>
    public string Name { get; init; } = "";

    public int Points { get; init; }

    [JsonProperty("LastPoints")]
    public int LastWeekPoints { get; init; }

    /// <summary>The latest uploads, to recognise those that are repeated.</summary>
    [JsonProperty("Known")]
    public List<UploadedGain> RecentUploads { get; init; } = [];

    /// <summary>
    /// Other weeks in which the player has gained points. If the service's clock was wrong for a while, the points of the right week are still here.
    /// </summary>
    [JsonProperty("Others")]
    public List<PastWeek> OtherWeeks { get; init; } = [];

    public static string Key(string playerId) => $"gains/{playerId}";

    /// <summary>Returns the same gains with the given week as the current one. The points of the previous one move to <see cref="OtherWeeks"/>.</summary>
    public WeeklyGains ForWeek(RankingWeek week)
    {
        if (week.Number == Week) return this;
        var others = OtherWeeks.Where(other => other.Week != Week).Append(new(Week, Points))
            .Where(static other => other.Points > 0).TakeLast(MaxRemembered).ToList();
        return this with { Week = week.Number, Points = GetPoints(week.Number), LastWeekPoints = GetPoints(week.Previous.Number), OtherWeeks = others };

        int GetPoints(int weekNumber) => others.Find(other => other.Week == weekNumber)?.Points ?? 0;
    }

    /// <summary>
    /// Adds the gain of an upload. If the game repeats an upload because the response was lost, only the points that are new in it count.
    /// </summary>
    /// <param name="computerId">Each computer of a player counts its own gains, so two of them can upload from the same total.</param>
    /// <param name="previousTotal">The total points before the gain. An upload with the same total is a repetition.</param>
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

        // Uploads that were stored by older versions have no computer.
        bool IsSameUpload(UploadedGain upload) => upload.PreviousTotal == previousTotal && (upload.ComputerId ?? computerId) == computerId;
    }

    internal sealed record PastWeek(int Week, int Points);

    /// <param name="PreviousTotal">The total points before the gain.</param>
    internal sealed record UploadedGain(
        [property: JsonProperty("From")] int PreviousTotal, int Gain, [property: JsonProperty("By")] string? ComputerId = null);
}
