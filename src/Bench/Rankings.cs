using System.Diagnostics;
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
        var secrets = RegisterPlayers(service, playerCount);
        MeasureRequests("uploads", service, secrets, static i => PlayerRequests.CreateScoreUpload(lastScore: 5000 + i, points: 20));
        MeasureRequests("lists", service, secrets, static _ => new("GET", RankingPaths.List, "?deviceId=me"));
    }

    /// <param name="secrets">The secrets of all players. Each request comes from another player than the one before.</param>
    private static void MeasureRequests(string name, GameService service, string[] secrets, Func<int, ServiceRequest> createRequest)
    {
        for (var i = 0; i < RequestCount; i++) SendRequest(i);
        // Only the second half of the requests is measured, when the runtime has compiled the code.
        var start = Stopwatch.GetTimestamp();
        for (var i = RequestCount; i < 2 * RequestCount; i++) SendRequest(i);
        var rate = RequestCount / Stopwatch.GetElapsedTime(start).TotalSeconds;
        var title = $"{name}, {secrets.Length:N0} players";
        Console.WriteLine($"{title,-26} {rate:N0} a second");

        void SendRequest(int i)
        {
            const int playerStep = 7;
            PlayerRequests.Send(service, secrets[i * playerStep % secrets.Length], createRequest(i));
        }
    }

    /// <summary>Registers players and gives them random scores. Returns their secrets.</summary>
    private static string[] RegisterPlayers(GameService service, int count)
    {
        var random = new Random(1);
        var secrets = new string[count];
        for (var i = 0; i < count; i++)
        {
            secrets[i] = service.Players.RegisterComputer().Secret;
            PlayerRequests.Send(service, secrets[i], PlayerRequests.CreateScoreUpload(lastScore: 0, points: random.Next(1, 3000)));
        }
        return secrets;
    }

    /// <summary>
    /// Scrolls the list up and down, and returns the average duration of a frame in milliseconds. A new row appears in every other frame.
    /// </summary>
    private static double MeasureScrolling(int playerCount)
    {
        var canvas = Stage.World.Add(new Canvas());
        var table = AddRankTable(canvas, playerCount);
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

    private static RankTable AddRankTable(Canvas canvas, int playerCount)
    {
        var players = Enumerable.Range(0, playerCount)
            .Select(i => new GloInfoCardModel { fbName = $"P{i}", score = $"{playerCount - i}", headUrl = PlayerAppearance.GetPictureName(i) })
            .ToArray();
        var table = canvas.Add(new RankTable(
            static isPinned => new RankGloInfoCard { IsPinned = isPinned },
            (index, row) => ((RankGloInfoCard)row).Init(players[index], index + 1)));
        table.Show(playerCount, playerCount / 2);
        return table;
    }
}
