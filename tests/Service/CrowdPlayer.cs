/*
 * Plays one simulated game against the servers and keeps, beside its own progress, what the
 * service has confirmed. Start gets the secret and the friend code, Play calls Win after random
 * pauses, and Check compares the service's data with the player's once the outages are over. A
 * request that gets no answer gives null, and then the confirmed value stays behind the real one.
 * The service may or may not have handled such a request, so Check accepts a range for stars and
 * gifts, but an exact sum for points, which are told again first.
 */
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Tests.Service;

/// <summary>
/// One game in the crowd. It asks what real games ask, and remembers what was answered: that must never be lost. What wasn't answered
/// it tells again, and that must not count twice.
/// </summary>
internal sealed class CrowdPlayer(Servers servers, int number, int tournament, string cipher)
{
    private const int SecondsALevel = 60, PointsALevel = 60, FirstLevel = 60;

    /// <summary>
    /// The player's number is the seed, so a player draws the same sequence of random numbers in
    /// each run.
    /// </summary>
    private readonly Random chance = new(number);
    private readonly string device = $"crowd-{number}";
    private string secret = "";
    /// <summary>
    /// Four pairs: level, stars, points and gifts run ahead, while savedLevel, toldStars,
    /// toldPoints and sentGifts only follow when an answer arrives.
    /// </summary>
    private int level = FirstLevel, savedLevel, stars, toldStars, points, toldPoints, gifts, sentGifts;
    private int[] offers = [];
    private bool isKnown;

    public string Id { get; private set; } = "";
    public string Code { get; private set; } = "";
    /// <summary>Where the player sits in the tournament.</summary>
    public (int Room, string Place)? Seat { get; private set; }
    /// <summary>Whom the player has met.</summary>
    private CrowdPlayer? Friend { get; set; }

    public string Secret => secret;

    /// <summary>What a start asks, answered or not.</summary>
    public async Task Start(CrowdPlayer? friend)
    {
        while (secret == "") secret = $"{(await Post(PlayerEndpoints.SecretPath, "{}"))?["Secret"]}";
        foreach (var path in new[] { "checkCurTime", "getListWordInit", "getActivityInit?kinds=Level,Combo,Coin" }) await Look($"/api/glyphFair/{path}");
        foreach (var path in new[] { "initConfig", "taskInit", "pushInitConfig" }) await Form($"/api/glyphFair/{path}", ("ver", "20"));
        await ReadSegment();
        // If this wasn't answered, the service may not know the device, so Check doesn't insist on
        // it.
        isKnown = await Register() is not null;
        offers = await Offers();
        await Look("/TileConfig/tile_version.txt");
        await Look($"{RankingPaths.List}?deviceId={device}");
        // Repeats until an answer brings the code, because the next player needs Code to add this
        // one and Id to send gifts.
        while (Code == "")
        {
            var me = await Post(FriendPaths.SignIn, JsonConvert.SerializeObject(new SignInRequest($"Crowd {number}", "avatar_3", level)));
            (Id, Code) = ($"{me?["Id"]}", $"{me?["Code"]}");
        }
        // Friend stays null if the other player hasn't signed in yet or if no answer came. Win
        // then sends no gifts, and Check leaves out the part about friends.
        if (friend is { Code: not "" } && await Post(FriendPaths.AddFriend, JsonConvert.SerializeObject(new AddFriendRequest(friend.Code))) is not null) Friend = friend;
    }

    /// <summary>Wins one level after another.</summary>
    /// <param name="left">How much time there is.</param>
    public async Task Play(Func<TimeSpan> left)
    {
        while (true)
        {
            // Between 30 and 90 seconds. A level that wouldn't end in time isn't begun.
            var level = TimeSpan.FromSeconds(SecondsALevel * (0.5 + chance.NextDouble()));
            if (level > left()) return;
            await Task.Delay(level);
            await Win();
        }
    }

    /// <summary>
    /// Progress grows first and is told afterwards: 5 to 12 stars and 30 to 119 points a level, as
    /// the upper limit of Next is exclusive. Nothing is repeated here after a lost answer; the next
    /// win tells the new totals, which include what was missed.
    /// </summary>
    public async Task Win()
    {
        (level, stars, points) = (level + 1, stars + chance.Next(5, 13), points + chance.Next(PointsALevel / 2, PointsALevel * 2));
        await TellStars();
        await TellPoints();
        await Save();
        await Form("/words/insertbq/LevelPass", ("row", $$"""{"level":{{level}},"userid":"{{device}}"}"""));
        await Form("/orca/quillet/bq", ("row", $$"""{"table":"level","level":{{level}}}"""));
        await Offers();
        if (Friend is not null && gifts < 3)
        {
            // Counted before sending, so gifts is the most that can have arrived and sentGifts the
            // least. Lost attempts count towards the limit of three too.
            gifts++;
            if (await Post("/sendGift", JsonConvert.SerializeObject(new SendGiftRequest(Friend.Id))) is not null) sentGifts++;
        }
    }

    /// <summary>All that was answered is there, and once. Everything is in order by now, so that each question has its answer.</summary>
    public async Task Check()
    {
        // What wasn't answered before is told once more.
        await TellPoints();
        var ranking = (await Get($"{RankingPaths.List}?deviceId={device}"))!["data"]!["gloInfoList"]!;
        // The score must match exactly, since the call above has told whatever was still missing.
        Assert.Equal(points, (int)ranking.Single(row => $"{row["deviceId"]}" == device)["score"]!);
        if (isKnown) Assert.Equal(RepLoginPacket.Known, await Register());
        Assert.Equal(offers, await Offers());
        // Stars whose upload wasn't answered may be missing, but confirmed ones may not, and there
        // can't be more than the player won.
        if (tournament > 0 && Seat is not null) Assert.InRange(await Stars("/activeGetLists"), toldStars, stars);
        // Save itself asserts that the service holds no other progress. Without an answer it
        // returns 0, which is too low as soon as one save was confirmed.
        Assert.InRange(await Save(), savedLevel, level);
        if (Friend is null) return;
        var friends = (await Post(FriendPaths.List, "{}"))!["List"]!;
        Assert.Equal(Friend.Id, $"{Assert.Single(friends)["id"]}");
        // Asked with the friend's secret, because the gifts wait in the friend's record.
        var answer = await Friend.Post(FriendPaths.ReadRecord, JsonConvert.SerializeObject(new ReadRecordRequest($"androidGift/{Friend.Id}")));
        var waiting = JArray.Parse($"{answer!["Json"]}");
        Assert.InRange(waiting.Count, sentGifts, gifts);
    }

    private async Task TellStars()
    {
        // The upload contains the total, so the table must show exactly that total if an answer
        // came. A result of 0 leaves toldStars as it was.
        if (tournament > 0 && await Stars("/activeUpload") is > 0 and var known) Assert.Equal(stars, toldStars = known);
    }

    /// <summary>As many as the table shows; 0 if no answer came.</summary>
    private async Task<int> Stars(string path)
    {
        var row = new JObject { ["RankId"] = tournament, ["DeviceId"] = device, ["UserName"] = $"Crowd {number}", ["Star"] = stars };
        if (await Form(path, ("row", $"{row}")) is not { } answer) return 0;
        var seat = ((int)answer["RoomId"]!, $"{answer["RoomerIndex"]}");
        // The first answer sets the seat, and later ones must repeat it, whichever server replies.
        Assert.Equal(Seat ?? seat, seat);
        Seat = seat;
        // Expects exactly one row with a DeviceID, the player's own.
        return (int)answer["RankingList"]!.Single(static one => $"{one["DeviceID"]}" != "")["Star"]!;
    }

    /// <summary>
    /// Tells the points won since the last confirmed sum, together with that sum. With 100
    /// confirmed and 160 won, it sends lastScore 100 and score 60. If the answer is lost and the
    /// player reaches 220, it sends 100 and 120, and the service must end at 220 even if it had
    /// already counted the 60.
    /// </summary>
    private async Task TellPoints()
    {
        var (from, now) = (toldPoints, points);
        var row = new ScoreUpload { deviceId = device, tempName = "ID12345678", lastScore = $"{from}", score = $"{now - from}" };
        if (await Form(RankingPaths.Upload, ("row", JsonConvert.SerializeObject(row))) is not null) toldPoints = now;
    }

    /// <summary>How far the service knows the player to be.</summary>
    private async Task<int> Save()
    {
        // A place has 18 levels and a world five places, so level 100 is world 1, place 0, level
        // 10.
        var (world, place) = (level / 18 / 5, level / 18 % 5);
        var record = new SyncData
        {
            DeviceId = device, UnLockedWorld = world, UnlockedSubWorld = place, UnlockedLevel = level % 18, UserScore = points, Coin = points,
        };
        var message = Cipher.Encrypt(cipher, JsonConvert.SerializeObject(record), System.Security.Cryptography.PaddingMode.PKCS7);
        // Sent without Json or Form, because the answer is encrypted text that Read couldn't
        // parse.
        if (await servers.Send(HttpMethod.Post, SavePaths.Sync, new FormUrlEncodedContent([new("msg", message)]), secret, number) is not { } answer) return 0;
        // Nobody else plays for this player.
        Assert.Null(JsonConvert.DeserializeObject<SyncResponse>(Cipher.Decrypt(cipher, answer))!.web_data);
        return savedLevel = level;
    }

    private async Task<int?> Register() =>
        (int?)(await Json(HttpMethod.Put, "/quilletRegister", JsonConvert.SerializeObject(new ReqLoginData { DeviceId = device })))?["code"];

    /// <summary>The offers that the player has bought: all that there are.</summary>
    private async Task<int[]> Offers()
    {
        // Reports the offers known so far as bought. The list is empty at the first call, and an
        // unanswered call can be repeated without harm because it sends the whole list.
        var answer = await Json(HttpMethod.Put, "/quilletABusiness", JsonConvert.SerializeObject(new ReqGiftData { DeviceId = device, Bought = offers }));
        var there = answer?["data"]!.Select(static offer => (Id: (int)offer["GiftId"]!, IsBought: (bool)offer["BuyStatus"]!)).ToArray() ?? [];
        // An offer reported earlier must still be listed as bought. If no offers came back, there
        // is nothing to compare, and the old list is kept.
        foreach (var id in offers.Where(id => there.Length > 0 && !there.Contains((id, true)))) Assert.Fail($"Player {number} has bought {id}");
        return there.Length > 0 ? [.. there.Select(static offer => offer.Id)] : offers;
    }

    /// <summary>The configuration of a segment. Its address is good at every server.</summary>
    private async Task ReadSegment()
    {
        var list = await Form("/api/glyphFair/initConfigV4", ("ver", "21"), ("groupid", "1"));
        if (list is null) return;
        // Only the path is used, so the host in the address doesn't matter. The request also goes
        // out under the next number instead of the player's own.
        var address = new Uri(servers.Decipher($"{list["data"]!["records"]![0]!["initUrl"]}"));
        await servers.Send(HttpMethod.Get, address.AbsolutePath, null, "", number + 1);
    }

    private Task Look(string path) => servers.Send(HttpMethod.Get, path, null, secret, number);
    private Task<JObject?> Get(string path) => Json(HttpMethod.Get, path, null);
    private Task<JObject?> Post(string path, string body) => Json(HttpMethod.Post, path, body);
    private async Task<JObject?> Json(HttpMethod method, string path, string? body) =>
        Read(await servers.Send(method, path, body is null ? null : new StringContent(body, Encoding.UTF8, "application/json"), secret, number));
    private async Task<JObject?> Form(string path, params (string Name, string Value)[] fields) =>
        Read(await servers.Send(HttpMethod.Post, path,
            new FormUrlEncodedContent(fields.Select(static field => KeyValuePair.Create(field.Name, field.Value))), secret, number));

    /// <summary>
    /// Null means that no answer came. A plain "ok" isn't JSON and becomes an empty object, so that
    /// callers still see it as answered.
    /// </summary>
    private static JObject? Read(string? answer) => answer is null ? null : answer == "ok" ? [] : JObject.Parse(answer);
}
