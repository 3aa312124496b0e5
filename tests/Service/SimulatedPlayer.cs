using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Tests.Service;

/// <summary>
/// Simulates one player for load tests, with the requests of a real game. Data that the server has confirmed must never be lost. Requests
/// without a response are repeated, and must not count twice.
/// </summary>
internal sealed class SimulatedPlayer(ServerPool servers, int number, int tournament, string cipher)
{
    private const int SecondsPerLevel = 60, PointsPerLevel = 60, FirstLevel = 60;

    private readonly Random chance = new(number);
    private readonly string device = $"crowd-{number}";
    private string secret = "";
    private int level = FirstLevel, stars, points, gifts;

    /// <summary>What the server has confirmed.</summary>
    private int savedLevel, savedStars, savedPoints, savedGifts;

    private int[] offers = [];
    private bool isKnown;

    public string Id { get; private set; } = "";
    public string Code { get; private set; } = "";

    /// <summary>The player's room and place in the tournament.</summary>
    public (int Room, string Place)? Seat { get; private set; }

    private SimulatedPlayer? Friend { get; set; }

    public string Secret => secret;

    /// <summary>Sends the requests of a game that starts. Registration and sign-in are repeated until they succeed.</summary>
    public async Task Start(SimulatedPlayer? friend)
    {
        while (secret == "") secret = $"{(await Post(PlayerEndpoints.SecretPath, "{}"))?["Secret"]}";
        foreach (var path in new[] { "checkCurTime", "getListWordInit", "getActivityInit?kinds=Level,Combo,Coin" }) await SendGet($"/api/glyphFair/{path}");
        foreach (var path in new[] { "initConfig", "taskInit", "pushInitConfig" }) await PostForm($"/api/glyphFair/{path}", ("ver", "20"));
        await ReadSegment();
        isKnown = await Register() is not null;
        offers = await RequestOffers();
        await SendGet("/TileConfig/tile_version.txt");
        await SendGet($"{RankingPaths.List}?deviceId={device}");
        while (Code == "")
        {
            var me = await Post(FriendPaths.SignIn, JsonConvert.SerializeObject(new SignInRequest($"Crowd {number}", "avatar_3", level)));
            (Id, Code) = ($"{me?["Id"]}", $"{me?["Code"]}");
        }
        if (friend is not { Code: not "" }) return;
        var added = await Post(FriendPaths.AddFriend, JsonConvert.SerializeObject(new AddFriendRequest(friend.Code)));
        if (added is not null) Friend = friend;
    }

    /// <summary>Wins one level after another.</summary>
    /// <param name="getTimeLeft">Returns how much time is left for the test.</param>
    public async Task Play(Func<TimeSpan> getTimeLeft)
    {
        while (true)
        {
            var duration = TimeSpan.FromSeconds(SecondsPerLevel * (0.5 + chance.NextDouble()));
            if (duration > getTimeLeft()) return;
            await Task.Delay(duration);
            await Win();
        }
    }

    public async Task Win()
    {
        level++;
        stars += chance.Next(5, 13);
        points += chance.Next(PointsPerLevel / 2, PointsPerLevel * 2);
        await UploadStars();
        await UploadPoints();
        await Save();
        await PostForm("/words/insertbq/LevelPass", ("row", $$"""{"level":{{level}},"userid":"{{device}}"}"""));
        await PostForm("/orca/quillet/bq", ("row", $$"""{"table":"level","level":{{level}}}"""));
        await RequestOffers();
        if (Friend is not null && gifts < 3)
        {
            gifts++;
            if (await Post("/sendGift", JsonConvert.SerializeObject(new SendGiftRequest(Friend.Id))) is not null) savedGifts++;
        }
    }

    /// <summary>Checks that all confirmed data is stored once. Call this while the servers work normally, since each request must succeed.</summary>
    public async Task Check()
    {
        // Repeats the latest upload if it wasn't confirmed.
        await UploadPoints();
        var ranking = (await Get($"{RankingPaths.List}?deviceId={device}"))!["data"]!["gloInfoList"]!;
        Assert.Equal(points, (int)ranking.Single(row => $"{row["deviceId"]}" == device)["score"]!);
        if (isKnown) Assert.Equal(RepLoginPacket.KnownPlayer, await Register());
        Assert.Equal(offers, await RequestOffers());
        if (tournament > 0 && Seat is not null) Assert.InRange(await RequestStars("/activeGetLists"), savedStars, stars);
        Assert.InRange(await Save(), savedLevel, level);
        if (Friend is null) return;
        var friends = (await Post(FriendPaths.GetFriends, "{}"))!["List"]!;
        Assert.Equal(Friend.Id, $"{Assert.Single(friends)["id"]}");
        var response = await Friend.Post(FriendPaths.ReadRecord, JsonConvert.SerializeObject(new ReadRecordRequest($"androidGift/{Friend.Id}")));
        var waiting = JArray.Parse($"{response!["Json"]}");
        Assert.InRange(waiting.Count, savedGifts, gifts);
    }

    private async Task UploadStars()
    {
        if (tournament == 0) return;
        var confirmed = await RequestStars("/activeUpload");
        if (confirmed == 0) return;
        savedStars = confirmed;
        Assert.Equal(stars, savedStars);
    }

    /// <summary>Returns the player's stars in the tournament's table, or 0 without a response.</summary>
    private async Task<int> RequestStars(string path)
    {
        var row = new JObject { ["RankId"] = tournament, ["DeviceId"] = device, ["UserName"] = $"Crowd {number}", ["Star"] = stars };
        if (await PostForm(path, ("row", $"{row}")) is not { } response) return 0;
        var seat = ((int)response["RoomId"]!, $"{response["RoomerIndex"]}");
        Assert.Equal(Seat ?? seat, seat);
        Seat = seat;
        return (int)response["RankingList"]!.Single(static row => $"{row["DeviceID"]}" != "")["Star"]!;
    }

    private async Task UploadPoints()
    {
        var (from, now) = (savedPoints, points);
        var row = new ScoreUpload { deviceId = device, tempName = "ID12345678", lastScore = $"{from}", score = $"{now - from}" };
        if (await PostForm(RankingPaths.Upload, ("row", JsonConvert.SerializeObject(row))) is not null) savedPoints = now;
    }

    /// <summary>Saves the game. Returns the saved level, or 0 without a response.</summary>
    private async Task<int> Save()
    {
        var (world, place) = (level / 18 / 5, level / 18 % 5);
        var record = new SyncData
        {
            DeviceId = device, UnLockedWorld = world, UnlockedSubWorld = place, UnlockedLevel = level % 18, UserScore = points, Coin = points,
        };
        var message = Cipher.Encrypt(cipher, JsonConvert.SerializeObject(record), System.Security.Cryptography.PaddingMode.PKCS7);
        if (await servers.Send(HttpMethod.Post, SavePaths.Sync, new FormUrlEncodedContent([new("msg", message)]), secret, number) is not { } response) return 0;
        // This player has no other computer, so the service can't have a different saved game.
        Assert.Null(JsonConvert.DeserializeObject<SyncResponse>(Cipher.Decrypt(cipher, response))!.web_data);
        savedLevel = level;
        return savedLevel;
    }

    private async Task<int?> Register() =>
        (int?)(await SendJson(HttpMethod.Put, "/quilletRegister", JsonConvert.SerializeObject(new ReqLoginData { DeviceId = device })))?["code"];

    /// <summary>Requests the current offers. The player buys all of them. Returns their ids.</summary>
    private async Task<int[]> RequestOffers()
    {
        var response = await SendJson(HttpMethod.Put, "/quilletABusiness", JsonConvert.SerializeObject(new ReqGiftData { DeviceId = device, Bought = offers }));
        var current = response?["data"]!.Select(static offer => (Id: (int)offer["GiftId"]!, IsBought: (bool)offer["BuyStatus"]!)).ToArray() ?? [];
        foreach (var id in offers.Where(id => current.Length > 0 && !current.Contains((id, true)))) Assert.Fail($"Player {number} has bought {id}");
        return current.Length > 0 ? [.. current.Select(static offer => offer.Id)] : offers;
    }

    /// <summary>Reads the configuration of a segment. The second request goes to the other server, where the address must work, too.</summary>
    private async Task ReadSegment()
    {
        var list = await PostForm("/api/glyphFair/initConfigV4", ("ver", "21"), ("groupid", "1"));
        if (list is null) return;
        var address = new Uri(servers.Decipher($"{list["data"]!["records"]![0]!["initUrl"]}"));
        await servers.Send(HttpMethod.Get, address.AbsolutePath, null, "", number + 1);
    }

    private Task SendGet(string path) => servers.Send(HttpMethod.Get, path, null, secret, number);
    private Task<JObject?> Get(string path) => SendJson(HttpMethod.Get, path, null);
    private Task<JObject?> Post(string path, string body) => SendJson(HttpMethod.Post, path, body);
    private async Task<JObject?> SendJson(HttpMethod method, string path, string? body) =>
        Parse(await servers.Send(method, path, body is null ? null : new StringContent(body, Encoding.UTF8, "application/json"), secret, number));
    private async Task<JObject?> PostForm(string path, params (string Name, string Value)[] fields) =>
        Parse(await servers.Send(HttpMethod.Post, path,
            new FormUrlEncodedContent(fields.Select(static field => KeyValuePair.Create(field.Name, field.Value))), secret, number));

    private static JObject? Parse(string? response) => response is null ? null : response == "ok" ? [] : JObject.Parse(response);
}
