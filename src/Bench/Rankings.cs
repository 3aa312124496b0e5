using System.Diagnostics;
using System.Net;
using System.Text;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Bench;

/// <summary>
/// How many uploads and lists of the weekly ranking the service manages in a second, with few players and with many; and what a frame
/// costs in which a short or a long list scrolls.
/// </summary>
internal static class Rankings
{
    private const int Asked = 500, Frames = 3000;
    private const float Speed = 40;

    public static void Measure()
    {
        foreach (var players in new[] { 1_000, 100_000 })
        {
            var data = Directory.CreateTempSubdirectory("quillet-bench-").FullName;
            var content = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../../content/service"));
            using (var service = new GameService(new() { ContentFolder = content, DataFolder = data }))
            {
                var chance = new Random(1);
                var secrets = new string[players];
                for (var i = 0; i < players; i++)
                {
                    secrets[i] = service.Players.RegisterComputer().Secret;
                    Upload(service, secrets[i], 0, chance.Next(1, 3000));
                }
                Say($"uploads, {players:N0} players", i => Upload(service, secrets[i * 7 % players], 5000 + i, 20));
                Say($"lists, {players:N0} players", i => Ask(service, secrets[i * 7 % players], new("GET", RankingPaths.List, "?deviceId=me")));
            }
            Directory.Delete(data, recursive: true);
        }
        HeadlessGame.RunNewGame(static () =>
        {
            // The first one lets the runtime compile.
            Scroll(30);
            foreach (var players in new[] { 30, 1_000 })
                Console.WriteLine($"scrolling {players,5:N0} players {Scroll(players):0.000} ms a frame besides drawing");
        });
    }

    /// <summary>To and fro, a new row every other frame.</summary>
    private static double Scroll(int players)
    {
        var rows = Enumerable.Range(0, players)
            .Select(i => new GloInfoCardModel { fbName = $"P{i}", score = $"{players - i}", headUrl = PlayerAppearance.GetPictureName(i) }).ToArray();
        var canvas = Stage.World.Add(new Canvas());
        var table = canvas.Add(new RankTable(static pinned => new RankGloInfoCard { IsPinned = pinned },
            (index, row) => ((RankGloInfoCard)row).Init(rows[index], index + 1)));
        table.Show(players, players / 2);
        var (time, way) = (0.0, Speed);
        for (var i = 0; i < Frames; i++)
        {
            if (table.List.ScrollProgress is <= 0 or >= 1) way = table.List.ScrollProgress <= 0 ? Speed : -Speed;
            table.List.Offset += (0, way);
            time += Map.MeasureFrame();
        }
        canvas.Destroy();
        return time / Frames;
    }

    private static void Upload(GameService service, string secret, int from, int gain) => Ask(service, secret, new("POST", RankingPaths.Upload, "",
        "row=" + WebUtility.UrlEncode(JsonConvert.SerializeObject(new ScoreUpload { tempName = "ID12345678", lastScore = $"{from}", score = $"{gain}" }))));

    private static void Ask(GameService service, string secret, ServiceRequest call)
    {
        var answer = service.Handle(call with { Authorization = ServiceRequest.BearerPrefix + secret }).Result;
        if (answer.Status != 200) throw new InvalidOperationException(Encoding.UTF8.GetString(answer.Bytes));
    }

    private static void Say(string name, Action<int> ask)
    {
        for (var i = 0; i < Asked; i++) ask(i);
        var start = Stopwatch.GetTimestamp();
        for (var i = Asked; i < 2 * Asked; i++) ask(i);
        Console.WriteLine($"{name,-26} {Asked / Stopwatch.GetElapsedTime(start).TotalSeconds:N0} a second");
    }
}
