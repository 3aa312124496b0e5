using System.Diagnostics;
using System.Net;
using System.Text;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Bench;

/// <summary>
/// Measures how many uploads and lists of the weekly ranking the service handles per second, with few and with many players, and a frame in
/// which a short or a long list scrolls.
/// </summary>
internal static class Rankings
{
    private const int Requests = 500, Frames = 3000;

    /// <summary>In units per frame.</summary>
    private const float ScrollSpeed = 40;

    public static void Measure()
    {
        foreach (var players in new[] { 1_000, 100_000 })
        {
            var data = Directory.CreateTempSubdirectory("quillet-bench-").FullName;
            var content = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../../content/service"));
            using (var service = new GameService(new() { ContentFolder = content, DataFolder = data }))
            {
                var random = new Random(1);
                var secrets = new string[players];
                for (var i = 0; i < players; i++)
                {
                    secrets[i] = service.Players.RegisterComputer().Secret;
                    Upload(service, secrets[i], 0, random.Next(1, 3000));
                }
                MeasureRequests($"uploads, {players:N0} players", i => Upload(service, secrets[i * 7 % players], 5000 + i, 20));
                MeasureRequests($"lists, {players:N0} players",
                    i => SendRequest(service, secrets[i * 7 % players], new("GET", RankingPaths.List, "?deviceId=me")));
            }
            Directory.Delete(data, recursive: true);
        }
        HeadlessGame.RunNewGame(static () =>
        {
            // Lets the runtime compile the code first.
            Scroll(30);
            foreach (var players in new[] { 30, 1_000 })
                Console.WriteLine($"scrolling {players,5:N0} players {Scroll(players):0.000} ms a frame besides drawing");
        });
    }

    /// <summary>Scrolls up and down, with a new row in every other frame, and returns the average milliseconds of a frame.</summary>
    private static double Scroll(int players)
    {
        var rows = Enumerable.Range(0, players)
            .Select(i => new GloInfoCardModel { fbName = $"P{i}", score = $"{players - i}", headUrl = PlayerAppearance.GetPictureName(i) }).ToArray();
        var canvas = Stage.World.Add(new Canvas());
        var table = canvas.Add(new RankTable(static pinned => new RankGloInfoCard { IsPinned = pinned },
            (index, row) => ((RankGloInfoCard)row).Init(rows[index], index + 1)));
        table.Show(players, players / 2);
        var time = 0.0;
        var speed = ScrollSpeed;
        for (var i = 0; i < Frames; i++)
        {
            if (table.List.ScrollProgress is <= 0 or >= 1) speed = table.List.ScrollProgress <= 0 ? ScrollSpeed : -ScrollSpeed;
            table.List.Offset += (0, speed);
            time += Map.MeasureFrame();
        }
        canvas.Destroy();
        return time / Frames;
    }

    private static void Upload(GameService service, string secret, int from, int points) => SendRequest(service, secret, new("POST", RankingPaths.Upload, "",
        "row=" + WebUtility.UrlEncode(JsonConvert.SerializeObject(new ScoreUpload { tempName = "ID12345678", lastScore = $"{from}", score = $"{points}" }))));

    private static void SendRequest(GameService service, string secret, ServiceRequest request)
    {
        var response = service.Handle(request with { Authorization = ServiceRequest.BearerPrefix + secret }).Result;
        if (response.Status != 200) throw new InvalidOperationException(Encoding.UTF8.GetString(response.Bytes));
    }

    private static void MeasureRequests(string name, Action<int> sendRequest)
    {
        for (var i = 0; i < Requests; i++) sendRequest(i);
        var start = Stopwatch.GetTimestamp();
        for (var i = Requests; i < 2 * Requests; i++) sendRequest(i);
        Console.WriteLine($"{name,-26} {Requests / Stopwatch.GetElapsedTime(start).TotalSeconds:N0} a second");
    }
}
