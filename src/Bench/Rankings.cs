using System.Diagnostics;
using System.Net;
using System.Text;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Bench;

/// <summary>
/// Measures the weekly ranking, with few and with many players: how many requests the service handles per second, and how long a frame takes while
/// the list scrolls.
/// </summary>
internal static class Rankings
{
    private const int RequestCount = 500, FrameCount = 3000;

    /// <summary>How far the list scrolls in each frame.</summary>
    private const float ScrollSpeed = 40;

    public static void Measure()
    {
        foreach (var playerCount in new[] { 1_000, 100_000 }) MeasureService(playerCount);
        HeadlessGame.RunNewGame(static () =>
        {
            // Run this once before the measurement, so that the runtime has compiled the code.
            MeasureScrolling(30);
            foreach (var playerCount in new[] { 30, 1_000 })
                Console.WriteLine($"scrolling {playerCount,5:N0} players {MeasureScrolling(playerCount):0.000} ms a frame besides drawing");
        });
    }

    private static void MeasureService(int playerCount)
    {
        using var dataFolder = new TemporaryFolder();
        using var service = new GameService(new() { ContentFolder = ServiceContent.Folder, DataFolder = dataFolder.Path });
        var random = new Random(1);
        var secrets = new string[playerCount];
        for (var i = 0; i < playerCount; i++)
        {
            secrets[i] = service.Players.RegisterComputer().Secret;
            Upload(service, secrets[i], lastScore: 0, points: random.Next(1, 3000));
        }
        MeasureRequests($"uploads, {playerCount:N0} players", i => Upload(service, GetSecret(i), lastScore: 5000 + i, points: 20));
        MeasureRequests($"lists, {playerCount:N0} players", i => SendRequest(service, GetSecret(i), new("GET", RankingPaths.List, "?deviceId=me")));

        string GetSecret(int request) => secrets[request * 7 % playerCount];
    }

    /// <summary>
    /// Scrolls the list up and down, and returns the average duration of a frame in milliseconds. A new row appears in every other frame.
    /// </summary>
    private static double MeasureScrolling(int playerCount)
    {
        var rows = Enumerable.Range(0, playerCount)
            .Select(i => new GloInfoCardModel { fbName = $"P{i}", score = $"{playerCount - i}", headUrl = PlayerAppearance.GetPictureName(i) }).ToArray();
        var canvas = Stage.World.Add(new Canvas());
        var table = canvas.Add(new RankTable(static pinned => new RankGloInfoCard { IsPinned = pinned },
            (index, row) => ((RankGloInfoCard)row).Init(rows[index], index + 1)));
        table.Show(playerCount, playerCount / 2);
        var time = 0.0;
        var speed = ScrollSpeed;
        for (var i = 0; i < FrameCount; i++)
        {
            if (table.List.ScrollProgress <= 0) speed = ScrollSpeed;
            else if (table.List.ScrollProgress >= 1) speed = -ScrollSpeed;
            table.List.Offset += (0, speed);
            time += HeadlessGame.MeasureFrame();
        }
        canvas.Destroy();
        return time / FrameCount;
    }

    private static void Upload(GameService service, string secret, int lastScore, int points)
    {
        var upload = JsonConvert.SerializeObject(new ScoreUpload { tempName = "ID12345678", lastScore = $"{lastScore}", score = $"{points}" });
        SendRequest(service, secret, new("POST", RankingPaths.Upload, "", "row=" + WebUtility.UrlEncode(upload)));
    }

    private static void SendRequest(GameService service, string secret, ServiceRequest request)
    {
        var response = service.Handle(request with { Authorization = ServiceRequest.BearerPrefix + secret }).Result;
        if (response.Status != 200) throw new InvalidOperationException(Encoding.UTF8.GetString(response.Bytes));
    }

    private static void MeasureRequests(string name, Action<int> sendRequest)
    {
        for (var i = 0; i < RequestCount; i++) sendRequest(i);
        var start = Stopwatch.GetTimestamp();
        for (var i = RequestCount; i < 2 * RequestCount; i++) sendRequest(i);
        Console.WriteLine($"{name,-26} {RequestCount / Stopwatch.GetElapsedTime(start).TotalSeconds:N0} a second");
    }
}
