/*
 * Tests how GameService keeps one player's saved game, purchases, friends, rewards and tournament
 * seat together across several computers. The tests call the service in-process: RegisterComputer
 * or SignUp yields a Computer, GetPassphrase on one and Join on another make both the same player,
 * and Sync or SyncPurchases then upload saves through the encrypting SendSave. Documents are
 * sometimes set or read directly to prepare gifts or to check what was stored. The order of calls
 * within a test is part of the scenario, since requests change the stored state. xUnit creates a
 * new instance for each test, so service, clock and device counter aren't shared, only the content
 * path and the key.
 */
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests.Service;

/// <summary>Saved games of players with several computers, and attempts to get at the saved games of others.</summary>
public sealed class SaveServiceTests : IDisposable
{
    /// <summary>
    /// Must stay above the key, because static fields are initialized in textual order and the
    /// key's initializer reads this path.
    /// </summary>
    private static readonly string content = Path.Combine(Content.ContentTests.Root, "content", "service");
    /// <summary>
    /// The DES key for saved games, read from the same settings that the content folder belongs to.
    /// DES only accepts a key of 8 bytes, so another length makes SendSave throw.
    /// </summary>
    private static readonly byte[] key =
        Encoding.UTF8.GetBytes($"{JObject.Parse(File.ReadAllText(Path.Combine(content, "../config/settings.json")))["DesServerKey"]}");

    private readonly GameService service;
    /// <summary>
    /// The service reads this field through a lambda each time it asks for the time, so a test
    /// moves the clock by changing it.
    /// </summary>
    private DateTimeOffset now = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);
    private int devices;

    /// <summary>
    /// The lambda captures the instance rather than the current value, so later changes of the
    /// field reach the service.
    /// </summary>
    public SaveServiceTests() => service = new(new() { ContentFolder = content, Now = () => now });

    /// <summary>
    /// Insists on status 200, so a refused request fails the test here. Requests that should be
    /// refused go through service.Post or SendSave instead.
    /// </summary>
    private T Get<T>(Computer computer, string path, object request)
    {
        var (status, text) = service.PostJson(computer.Secret, path, request);
        Assert.Equal(200, status);
        return JsonConvert.DeserializeObject<T>(text)!;
    }

    /// <summary>
    /// Creates a computer without a profile. The secret comes from the service, while the device
    /// name is only counted up here: device1, device2 and so on.
    /// </summary>
    private Computer RegisterComputer() => new(service.Players.RegisterComputer().Secret, $"device{++devices}");

    private Computer SignUp(string name)
    {
        var computer = RegisterComputer();
        Get<Profile>(computer, FriendPaths.SignIn, new SignInRequest(name, "avatar_3"));
        return computer;
    }

    /// <summary>
    /// Has side effects: the words given before stop working, and the player's other computers are
    /// signed out. Tests therefore call it once and reuse the words, unless they are about this
    /// effect.
    /// </summary>
    private string GetPassphrase(Computer computer) => Get<Passphrase>(computer, ComputerPaths.NewPassphrase, new { }).Text!;
    private Profile GetProfile(Computer computer) => Get<Profile>(computer, FriendPaths.GetProfile, new { });
    /// <summary>
    /// Null means that the words weren't accepted. The request itself still succeeds with status
    /// 200.
    /// </summary>
    private Profile? Join(Computer computer, string words) => Get<JoinResponse>(computer, ComputerPaths.Join, new Passphrase(words)).Player;

    /// <summary>
    /// Sends a saved game as the game does: encrypted, in Base64, as a form field. The list of
    /// purchases travels next to it in a field of its own, unencrypted. The status is returned
    /// rather than asserted, since some tests expect a refusal.
    /// </summary>
    private int SendSave(Computer computer, string path, string record, out string response, string purchases = "")
    {
        using var cipher = DES.Create();
        cipher.Key = key;
        var message = Convert.ToBase64String(cipher.EncryptEcb(Encoding.UTF8.GetBytes(record), PaddingMode.PKCS7));
        // Base64 can contain plus signs, which a form would turn into spaces, so both values must
        // be URL-encoded.
        var (status, text) = service.Post(computer.Secret, path,
            $"msg={WebUtility.UrlEncode(message)}&platform=android&{SavePaths.Purchases}={WebUtility.UrlEncode(purchases)}");
        // Only a successful response is encrypted. The text of an error is passed on as it is,
        // since decrypting it would throw.
        response = status == 200 ? Encoding.UTF8.GetString(cipher.DecryptEcb(Convert.FromBase64String(text), PaddingMode.PKCS7)) : text;
        return status;
    }

    /// <summary>
    /// Uploads a save without a purchase list and returns the decrypted answer. In the answer,
    /// web_data is the saved game if the service offers one, and null if the uploaded game stands.
    /// </summary>
    private SyncResponse Sync(Computer computer, int level, int score = 0, string path = SavePaths.Sync)
    {
        Assert.Equal(200, SendSave(computer, path, JsonConvert.SerializeObject(CreateSave(computer, level, score)), out var response));
        return JsonConvert.DeserializeObject<SyncResponse>(response)!;
    }

    /// <summary>
    /// The level counts from 0 within sub-world 1 of the first world, so level 8 is number 21 over
    /// all worlds (12 levels before it, then the ninth).
    /// </summary>
    private static SyncData CreateSave(Computer computer, int level, int score = 0) =>
        new() { DeviceId = computer.Device, UnlockedSubWorld = 1, UnlockedLevel = level, UserScore = score };

    /// <summary>
    /// The first sub-world has 12 levels and the others have 18, so the first world has 84 levels
    /// and the next one 90. World 2, sub-world 3, level 4 is therefore 84 + 90 + 3 * 18 + 4 + 1 =
    /// 233.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 1)]
    [InlineData(0, 0, 11, 12)]
    [InlineData(0, 1, 0, 13)]
    [InlineData(1, 0, 0, 85)]
    [InlineData(2, 3, 4, 233)]
    public void LevelsAreNumberedOverAllWorlds(int world, int subWorld, int level, int number) =>
        Assert.Equal(number, new SyncData { UnLockedWorld = world, UnlockedSubWorld = subWorld, UnlockedLevel = level }.ClassicAbsUnlockedLevel());

    [Fact]
    public void AComputerThatIsBehindGetsTheSavedGame()
    {
        var desk = SignUp("Ann");
        // Nothing is saved yet, so there is nothing to offer. The second upload equals the first
        // and is no reason for an offer either.
        Assert.Null(Sync(desk, 8, 500).web_data);
        Assert.Equal(1, Sync(desk, 8, 500).is_first_fb_bind);

        var laptop = RegisterComputer();
        // Before it joins, the laptop is a player of its own, so it doesn't see the game of the
        // desktop computer.
        Assert.Null(Sync(laptop, 3).web_data);
        Assert.Equal("Ann", Join(laptop, GetPassphrase(desk))!.Name);
        // Syncing twice shows that an upload that is behind doesn't overwrite the saved game:
        // level 8 is offered both times.
        Assert.Equal((8, 0), (Sync(laptop, 3).web_data!.UnlockedLevel, Sync(laptop, 3).is_first_fb_bind));
        // At the same level the score decides: 499 is behind 500, while an equal score in the next
        // line gets no offer.
        Assert.Equal(500, Sync(laptop, 8, 499).web_data!.UserScore);
        Assert.Null(Sync(laptop, 8, 500).web_data);

        // A replaced game counts, even if the player had got further.
        Sync(laptop, 4, 0, SavePaths.Replace);
        // Without the replacement, level 8 would still be saved and would be offered here.
        Assert.Null(Sync(laptop, 4).web_data);
        Assert.Null(Sync(desk, 9).web_data);
        // The desktop computer's level 9 was ahead of the replaced game and became the saved one,
        // so the laptop is behind again.
        Assert.Equal(9, Sync(laptop, 5).web_data!.UnlockedLevel);
    }

    /// <summary>
    /// Purchases from both computers are merged, whichever saved game the player keeps. Each counts once, without the coins that were spent.
    /// </summary>
    [Theory]
    [InlineData(SavePaths.Replace)]
    [InlineData(SavePaths.Sync)]
    public void PurchasesOfBothComputersAreMerged(string path)
    {
        // The laptop buys its pack while it has a game of its own, so its first sync after joining
        // has to merge two histories.
        var (desk, laptop) = (SignUp("Ann"), RegisterComputer());
        SyncPurchases(desk, 20, 750, SavePaths.Sync, new("a", "noads"), new("b", "coins") { Coins = 100 });
        Join(laptop, GetPassphrase(desk));
        SavedPurchase newPurchase = new("c", "coins") { Coins = 11_000, Hint1 = 2 };
        var shown = SyncPurchases(laptop, 1, 11_200, SavePaths.Sync, newPurchase);
        // The saved 750 coins plus the 11,000 of the new pack make 11,750. The other 200 coins of
        // the laptop belong to its own game and aren't added. The count of 2 covers packs b and c.
        Assert.Equal((1, 11_750, 2, 2), (shown.must_choose, shown.web_data!.Coin, shown.web_data.Hint1, shown.web_data.PurchaseRecord!["coins"]));
        Assert.Equal(["a", "b", "c"], shown.purchases!.Select(static purchase => purchase.Id));

        // The laptop keeps its game or takes the saved one. The desktop computer is ahead and gets the new purchase with its next sync.
        if (path == SavePaths.Replace) SyncPurchases(laptop, 1, 11_300, path, [.. shown.purchases!]);
        // Level 21 is ahead, so no game is offered, and the new pack can only arrive through the
        // list of purchases.
        var next = SyncPurchases(desk, 21, 800, SavePaths.Sync, new("a", "noads"), new("b", "coins"));
        Assert.Equal((null, 11_000), (next.web_data, next.purchases!.Single(static purchase => purchase.Id == "c").Coins));
        // The desktop computer's 800 coins plus 11,000 make 11,800 on both paths. A pack added
        // twice would give 22,800, and a lost one 800.
        Assert.Equal(11_800, SyncPurchases(laptop, 1, 11_300, SavePaths.Sync, [.. shown.purchases!]).web_data!.Coin);
    }

    /// <summary>The player buys a pack on one computer before choosing a saved game on the other. The pack is added to the chosen game.</summary>
    [Fact]
    public void APurchaseDuringTheChoiceIsKept()
    {
        // The laptop's request to replace doesn't list the second pack, because that was bought
        // after the laptop was asked to choose.
        var (desk, laptop) = (SignUp("Ann"), RegisterComputer());
        SavedPurchase coins = new("a", "coins") { Coins = 100 }, noAds = new("b", "noads");
        SyncPurchases(desk, 20, 750, SavePaths.Sync, coins);
        Join(laptop, GetPassphrase(desk));
        Assert.Equal(1, SyncPurchases(laptop, 1, 200, SavePaths.Sync).must_choose);
        SyncPurchases(desk, 20, 750, SavePaths.Sync, coins, noAds);
        // Replacing the game doesn't replace the purchases: the answer also lists the pack that
        // this upload lacks. The next line checks that a later sync without it still gets it.
        Assert.Equal([coins, noAds], SyncPurchases(laptop, 1, 300, SavePaths.Replace, coins).purchases!);
        Assert.Equal([coins, noAds], SyncPurchases(laptop, 2, 300, SavePaths.Sync, coins).purchases!);
    }

    /// <summary>
    /// The player bought 100 coins and 100 of each hint, and later 200. Players spend what they bought first, and their other computers get the rest.
    /// </summary>
    [Theory]
    [InlineData(1000, 100, 200)]
    [InlineData(250, 50, 200)]
    [InlineData(150, 0, 150)]
    [InlineData(0, 0, 0)]
    public void OnlyWhatIsLeftOfAPurchaseGoesToOtherComputers(int left, int leftOfFirst, int leftOfSecond) =>
        Assert.Equal([CreatePack("a", leftOfFirst), CreatePack("b", leftOfSecond)],
            SavedPurchase.GetUnspent([CreatePack("a", 100), CreatePack("b", 200)], left, left, left, left));

    /// <summary>
    /// Uses one number for coins and all three hints, so each case checks four amounts at once.
    /// With 250 left of 300, the 50 that were spent come from the first pack, which leaves 50 and
    /// 200.
    /// </summary>
    private static SavedPurchase CreatePack(string id, int count) => new(id, "coins") { Coins = count, Hint1 = count, Hint2 = count, Hint3 = count };

    /// <summary>A player gets each reward on one computer only. This computer may repeat its request, since the response can be lost.</summary>
    [Fact]
    public void RewardsGoToOneComputerOnly()
    {
        var (desk, laptop) = (SignUp("Ann"), RegisterComputer());
        Join(laptop, GetPassphrase(desk));
        var id = service.Players.GetPlayerId(CreateRequest(desk));
        // Puts a gift straight into the player's inbox. The key consists of the player's id and
        // the gift's id.
        service.Documents.Set($"gift/{id}/7", new Gift { id = "7" });
        // The laptop takes the gift, the desktop computer gets nothing, and the laptop gets the
        // same answer when it repeats the request.
        foreach (var (computer, ids) in new[] { (laptop, new[] { "7" }), (desk, []), (laptop, ["7"]) })
            Assert.Equal(ids, Get<GiftIds>(computer, FriendPaths.TakeGifts, new GiftIds(["7"])).Ids);
        // A full inbox, which both computers have loaded.
        var inbox = Enumerable.Range(0, 500).Select(static i => $"20000-{i:D32}").ToArray();
        // The same three steps with 500 ids in one request. None of them has a gift document here,
        // so the answer depends on who claimed an id first.
        foreach (var (computer, ids) in new[] { (laptop, inbox), (desk, []), (laptop, inbox) })
            Assert.Equal(ids, Get<GiftIds>(computer, FriendPaths.TakeGifts, new GiftIds(inbox)).Ids);
        // Steps are claimed separately: the laptop loses step 1 but gets step 2, and the desktop
        // computer may still repeat its claim of step 1.
        foreach (var (computer, step, isYours) in new[] { (desk, "1", true), (laptop, "1", false), (laptop, "2", true), (desk, "1", true) })
        {
            var request = new ClaimRewardRequest(ClaimRewardRequest.LadderKind, step);
            Assert.Equal(isYours, Get<ClaimRewardResponse>(computer, ClaimRewardRequest.Path, request).IsYours);
        }

        // In the tournament both play for the same seat. The first computer that asks after its end gets the prize.
        var running = GetCurrentTournament(desk);
        Assert.Equal((5, false), Play(desk, 5));
        Assert.Equal((9, false), Play(laptop, 9));
        now += TimeSpan.FromDays(60);
        // IsPaid tells a computer that the prize went to another one. The laptop asks first and
        // sees false, the desktop computer sees true, and the laptop's repeated request sees false
        // again. Uploading 0 stars doesn't lower the 9 of the seat.
        Assert.Equal([(9, false), (9, true), (9, false)], new[] { laptop, desk, laptop }.Select(computer => Play(computer, 0)));

        (int, bool) Play(Computer computer, int stars)
        {
            var response = UploadStars(computer, running, stars);
            // The shared seat is listed under the device that asks. Single also fails if the seat
            // is listed twice.
            var own = response["RankingList"]!.Single(row => $"{row["DeviceID"]}" == computer.Device);
            return ((int)own["Star"]!, (bool)response["IsPaid"]!);
        }
    }

    private int GetCurrentTournament(Computer computer)
    {
        var invitation = JObject.Parse(service.Post(computer.Secret, "/api/glyphFair/getActivityInit", "Level=61").Text);
        return (int)invitation["WeekendRank"]!["RankId"]!;
    }

    /// <summary>
    /// Uses the device as the user name, so that a test can tell from a ranking whose seat a row
    /// is.
    /// </summary>
    private JObject UploadStars(Computer computer, int tournament, int stars) =>
        JObject.Parse(service.Post(computer.Secret, "/activeUpload",
            $$"""row={"RankId":{{tournament}},"DeviceId":"{{computer.Device}}","UserName":"{{computer.Device}}","Star":{{stars}}}""").Text);

    /// <summary>Old versions of the game only send the number of purchases. Two computers may have counted the same ones.</summary>
    [Fact]
    public void PurchaseCountsOfOldVersionsAreNotSummed()
    {
        var desk = SignUp("Ann");
        var (first, second) = (CreateSave(desk, 3), CreateSave(desk, 8));
        first.PurchaseRecord = new() { ["coins"] = 2, ["noads"] = 1 };
        second.PurchaseRecord = new() { ["coins"] = 3 };
        foreach (var record in new[] { first, second }) Assert.Equal(200, SendSave(desk, SavePaths.Sync, JsonConvert.SerializeObject(record), out _));
        // The higher count of each product wins: 2 and 3 coin packs give 3 rather than 5, and the
        // single noads stays although the later save doesn't list it. Level 3 is behind level 8,
        // so the merged game is offered.
        Assert.Equal([("coins", 3), ("noads", 1)], Sync(desk, 3).web_data!.PurchaseRecord!.Select(static item => (item.Key, item.Value)));
    }

    /// <summary>An old and a new version of the game take turns with the same saved game. The old one buys a pack, too.</summary>
    [Fact]
    public void AnOldVersionDoesntDuplicatePurchases()
    {
        var desk = SignUp("Ann");
        SyncPurchases(desk, 20, 1700, SavePaths.Sync, new SavedPurchase("a", "coins") { Coins = 1000 });
        var seen = new List<(int, int)>();
        // The old version uploads levels 9, 11 and 13 of the sub-world and is thus ahead each
        // time. The new version always sends level 20, which is level 8 there, so it's offered the
        // old version's game.
        for (var level = 21; level < 26; level += 2)
        {
            var old = CreateSave(desk, level - 12);
            old.Coin = 1700;
            // Only in the last round, at level 25, does the old version report a second pack.
            old.PurchaseRecord = new() { ["coins"] = level < 25 ? 1 : 2 };
            Assert.Equal(200, SendSave(desk, SavePaths.Sync, JsonConvert.SerializeObject(old), out _));
            var shown = SyncPurchases(desk, 20, 1700, SavePaths.Sync, new SavedPurchase("a", "coins") { Coins = 1000 });
            seen.Add((shown.web_data!.Coin, shown.web_data.PurchaseRecord!["coins"]));
        }
        // The coins stay at 1700. If pack a were taken for a new purchase after each upload of the
        // old version, 1000 would be added again and again.
        Assert.Equal([(1700, 1), (1700, 1), (1700, 2)], seen);
    }

    /// <summary>
    /// Three computers buy packs and sync at random. One clock is ahead and one is behind, and there are far more purchases than a game lists.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void EachOfManyPurchasesIsMergedOnce(int seed)
    {
        // The seed makes a failing run repeatable. The counter also serves as the unique part of
        // the purchase ids.
        var (chance, bought, desk) = (new Random(seed), 0, SignUp("Ann"));
        var words = GetPassphrase(desk);
        var computers = new[] { desk, RegisterComputer(), RegisterComputer() };
        foreach (var computer in computers[1..]) Join(computer, words);
        // All of them have the purchases of an old version.
        var games = computers.Select(static _ => new SyncData
        {
            Coin = 200, PurchaseRecord = new() { ["coins"] = 200 }, Purchases = SavedPurchase.FromCounts(new Dictionary<string, int> { ["coins"] = 200 }),
        }).ToArray();
        for (var i = 0; i < 1500; i++)
        {
            var index = chance.Next(games.Length);
            if (chance.Next(3) == 0) SyncGame(index);
            else Buy(index);
        }
        // Two rounds without losses or new purchases: in the first the service collects what each
        // computer still has, and in the second each one receives what the others delivered after
        // its turn.
        for (var i = 0; i < 2 * games.Length; i++) SyncGame(i % games.Length, isQuiet: true);

        // Makes sure that the run bought several times more than a list can hold. The upper limit
        // holds because a step of the loop buys at most one pack.
        Assert.InRange(bought, 3 * SavedPurchase.MaxCount, 1500);
        // Each pack is worth one coin, so a lost or doubled purchase shows up as a wrong total.
        Assert.All(games, game => Assert.Equal((200 + bought, 200 + bought), (game.Coin, game.PurchaseRecord!["coins"])));
        Assert.Equal(200 + bought, SyncPurchases(desk, 1, 0, SavePaths.Sync, [.. games[0].Purchases]).web_data!.Coin);

        void Buy(int index)
        {
            var game = games[index];
            // The computers' clocks are a year behind, right and a year ahead. The random start of
            // the id keeps the order of ids from matching the order of purchases.
            game.Purchases = SavedPurchase.Add(game.Purchases, new($"{chance.Next():x}.{bought++}", "coins") { Coins = 1 }, now.AddYears(index - 1));
            game.Coin++;
            game.AddPurchaseRecord("coins", 1);
        }

        void SyncGame(int index, bool isQuiet = false)
        {
            var response = SyncPurchases(computers[index], 20, games[index].Coin, SavePaths.Sync, [.. games[index].Purchases]);
            // The player may buy something before the response arrives, or the response may be lost.
            if (!isQuiet && chance.Next(4) == 0) Buy(index);
            // Drops one of four responses. The service has handled the upload by then, so the next
            // sync sends known purchases again. Merging, rather than taking over the list, keeps a
            // pack that was bought in the meantime.
            if (isQuiet || chance.Next(4) > 0) games[index].MergePurchases(response.purchases!);
        }
    }

    /// <summary>
    /// Like Sync, but with coins and purchases, and with a level that counts across the first two
    /// sub-worlds: 1 to 12 lie in the first one, and 20 is level 8 of the second one.
    /// </summary>
    private SyncResponse SyncPurchases(Computer computer, int level, int coins, string path, params SavedPurchase[] purchases)
    {
        var record = CreateSave(computer, Math.Max(level - 12, 0));
        if (level <= 12)
        {
            record.UnlockedSubWorld = 0;
            record.UnlockedLevel = level - 1;
        }
        record.Coin = coins;
        // Keeps the counts in step with the list, as each pack counts once for its product.
        foreach (var pack in purchases) record.AddPurchaseRecord(pack.Product, 1);
        Assert.Equal(200, SendSave(computer, path, JsonConvert.SerializeObject(record), out var response, JsonConvert.SerializeObject(purchases)));
        return JsonConvert.DeserializeObject<SyncResponse>(response)!;
    }

    [Fact]
    public void APassphraseAddsAComputer()
    {
        var (desk, laptop) = (SignUp("Ann"), SignUp("Bob"));
        var words = GetPassphrase(desk);
        Assert.Equal(5, words.Split(' ').Length);
        // Five words from a list of more than 2000 allow over 10^16 combinations. A shorter list
        // would make passphrases easier to guess.
        Assert.True(File.ReadAllText(Path.Combine(content, "words.txt")).Split().Distinct().Count() > 2000);
        // An empty prefix matches all documents, so this checks that the words aren't stored as
        // plain text anywhere.
        Assert.All(service.Documents.GetByPrefix<object>(""), document => Assert.DoesNotContain(words, $"{document}"));

        Assert.Null(Join(laptop, words[..^1]));
        Assert.Null(Join(laptop, ""));
        var me = GetProfile(desk);
        // Case, commas, the final period and spaces around the words don't matter when a player
        // types them.
        Assert.Equal(me, Join(laptop, $" {words.ToUpperInvariant().Replace(" ", ", ")}. "));
        Assert.Equal(me, GetProfile(laptop));

        // The points of both computers count, even if they start from the same total.
        foreach (var computer in new[] { desk, laptop, laptop })
            Assert.Equal(200, service.Post(computer.Secret, RankingPaths.Upload,
                "row=" + WebUtility.UrlEncode(JsonConvert.SerializeObject(new ScoreUpload { lastScore = "100", score = "7" }))).Status);
        // Each computer's first upload adds 7. The laptop's second upload is identical and counts
        // as a repetition, so the total is 14 rather than 21.
        Assert.Equal(14, (int)service.Documents.Get<JObject>($"gains/{me.Id}")!["Points"]!);
    }

    /// <summary>A player who starts on a new computer as somebody else, and enters the passphrase later, keeps the new friends and gifts.</summary>
    [Fact]
    public void FriendsAreKeptWhenThePassphraseIsEnteredLater()
    {
        // The laptop's player never gets a passphrase of its own. That is why joining merges it
        // instead of leaving it behind.
        var (desk, laptop, ben) = (SignUp("Ann"), SignUp("Ann"), SignUp("Ben"));
        var (me, other, his) = (GetProfile(desk), GetProfile(laptop), GetProfile(ben));
        Get<AddFriendResponse>(ben, FriendPaths.AddFriend, new AddFriendRequest(other.Code));
        Get<AddFriendResponse>(desk, FriendPaths.AddFriend, new AddFriendRequest(other.Code));
        service.Documents.Set($"gift/{other.Id}/7", new Gift { id = "7" });
        Join(laptop, GetPassphrase(desk));
        // The desktop computer had befriended the laptop's player, who is now the same person, so
        // only Ben may remain in the list.
        Assert.Equal([his.Id], GetFriendIds(desk));
        Assert.Equal([me.Id], GetFriendIds(ben));
        // The code of the merged player still works and leads to the player who remains.
        Assert.Equal(AddFriendStatus.AlreadyFriends, Get<AddFriendResponse>(ben, FriendPaths.AddFriend, new AddFriendRequest(other.Code)).Result);
        Assert.Single(service.Documents.GetByPrefix<Gift>($"gift/{me.Id}/"));

        IEnumerable<string> GetFriendIds(Computer computer) =>
            Get<FriendListResponse>(computer, FriendPaths.GetFriends, new { }).List.Select(static friend => friend.id);
    }

    /// <summary>When two players are merged, only one of their seats stays. A player with an own passphrase can come back, and keeps the seat.</summary>
    [Fact]
    public void MergedPlayersKeepOneTournamentSeat()
    {
        var (desk, others) = (SignUp("Ann"), new[] { RegisterComputer(), SignUp("Ann"), SignUp("Ben") });
        var running = GetCurrentTournament(desk);
        foreach (var computer in others) UploadStars(computer, running, 9);
        // The words aren't needed. Having a passphrase is what keeps Ben from being merged when he
        // joins below.
        GetPassphrase(others[2]);
        var words = GetPassphrase(desk);
        foreach (var computer in others) Join(computer, words);
        var people = UploadStars(desk, running, 10)["RankingList"]!.Where(static row => !(bool)row["IsComputer"]!);
        // The unnamed computer and the second Ann have lost their seats. The desktop computer
        // comes first with 10 stars, before Ben's 9.
        Assert.Equal([desk.Device, others[2].Device], people.Select(static row => $"{row["UserName"]}"));
    }

    /// <summary>Ben enters his passphrase on Ann's computer, and confirms by mistake that her game is his.</summary>
    [Fact]
    public void PlayersWithAPassphraseAreNotMerged()
    {
        var (anns, bens, friend) = (SignUp("Ann"), SignUp("Ben"), SignUp("Cat"));
        var (ann, ben, cat) = (GetProfile(anns), GetProfile(bens), GetProfile(friend));
        Get<AddFriendResponse>(anns, FriendPaths.AddFriend, new AddFriendRequest(cat.Code));
        Sync(anns, 8);
        service.Documents.Set($"gift/{ann.Id}/7", new Gift { id = "7" });
        // Must come before Ann's computer joins Ben, because a player without a passphrase would
        // be merged into his.
        var words = GetPassphrase(anns);
        var laptop = RegisterComputer();
        Join(laptop, words);

        // Ann's computer now acts as Ben, but her friend and her gift haven't moved to him, as the
        // next two checks show.
        Assert.Equal(ben, Join(anns, GetPassphrase(bens)));
        Assert.Empty(Get<FriendListResponse>(anns, FriendPaths.GetFriends, new { }).List);
        Assert.Empty(service.Documents.GetByPrefix<Gift>($"gift/{ben.Id}/"));
        // Both a new computer and the one that changed to Ben get Ann's friends and saved game
        // back with her words.
        foreach (var computer in new[] { RegisterComputer(), anns })
        {
            Assert.Equal(ann, Join(computer, words));
            Assert.Equal([cat.Id], Get<FriendListResponse>(computer, FriendPaths.GetFriends, new { }).List.Select(static friend => friend.id));
            Assert.Equal(8, Sync(computer, 3).web_data!.UnlockedLevel);
        }
        Assert.Single(service.Documents.GetByPrefix<Gift>($"gift/{ann.Id}/"));
        // Her laptop is still one of her computers, so that she can sign it out.
        GetPassphrase(anns);
        Assert.Equal(401, service.Post(laptop.Secret, FriendPaths.GetProfile, "{}").Status);
    }

    [Fact]
    public void ANewPassphraseSignsOutOtherComputers()
    {
        var (desk, laptop) = (SignUp("Ann"), RegisterComputer());
        var old = GetPassphrase(desk);
        Join(laptop, old);
        Sync(laptop, 8);
        var id = service.Players.GetPlayerId(CreateRequest(desk));
        var next = GetPassphrase(laptop);

        // The signed-out computer is told so with status 401. After that its secret is accepted
        // again, but for a different player, which is why the calls below succeed.
        Assert.Equal((401, Players.SignedOut), service.Post(desk.Secret, FriendPaths.GetProfile, "{}"));
        Assert.NotEqual(id, service.Players.GetPlayerId(CreateRequest(desk)));
        Assert.Null(Join(desk, old));
        // This sync goes to the new player, who has no saved game, so level 8 isn't offered until
        // the computer joins again.
        Assert.Null(Sync(desk, 3).web_data);
        Assert.Equal(id, Join(desk, next)!.Id);
        Assert.Equal(8, Sync(desk, 3).web_data!.UnlockedLevel);
    }

    /// <summary>If the choice were forgotten, the next upload would replace the other computer's game without a question.</summary>
    [Fact]
    public void ANewPassphraseKeepsTheChoiceBetweenSaves()
    {
        var (desk, laptop) = (SignUp("Ann"), RegisterComputer());
        Sync(desk, 3);
        Join(laptop, GetPassphrase(desk));
        // The laptop has to choose although it's ahead, level 8 against 3, because its game didn't
        // grow out of the saved one.
        Assert.Equal(1, Sync(laptop, 8).must_choose);
        GetPassphrase(laptop);
        Assert.Equal(1, Sync(laptop, 8).must_choose);
    }

    [Fact]
    public void APlayerCanUseFiveComputers()
    {
        var desk = SignUp("Ann");
        var words = GetPassphrase(desk);
        var others = Enumerable.Range(0, 4).Select(_ => RegisterComputer()).ToArray();
        foreach (var computer in others)
        {
            // A day between the computers gives each a different time of last use.
            now += TimeSpan.FromDays(1);
            Join(computer, words);
            Assert.Equal(0, Sync(computer, 3).is_fb_bind_full);
        }
        // Makes the first computer the one used most recently, so that it isn't the one to give
        // way to a sixth.
        Sync(desk, 3);
        var sixth = RegisterComputer();
        Join(sixth, words);
        Assert.Equal(1, Sync(sixth, 3).is_fb_bind_full);
        var all = new List<Computer> { desk }.Concat(others).Append(sixth);
        // The second in the list has gone unused for longest and is signed out when the sixth
        // joins.
        Assert.Equal([200, 401, 200, 200, 200, 200], all.Select(computer => service.Post(computer.Secret, FriendPaths.GetProfile, "{}").Status));
    }

    /// <summary>An attacker who knows all ids of a player, but neither secret nor passphrase, only changes their own saved game.</summary>
    [Fact]
    public void KnownIdsGiveNoAccess()
    {
        var (desk, stranger) = (SignUp("Ann"), SignUp("Eve"));
        Sync(desk, 8, 500);
        var id = service.Players.GetPlayerId(CreateRequest(desk));
        var before = JsonConvert.SerializeObject(service.Documents.GetByPrefix<object>($"save/{id}"));

        // Names the other player's device and id inside the save. The upload is accepted, but it
        // counts for the player whose secret was sent.
        var forged = CreateSave(desk, 9);
        forged.FbUserId = id;
        foreach (var path in new[] { SavePaths.Sync, SavePaths.Replace })
        {
            Assert.Equal(200, SendSave(stranger, path, JsonConvert.SerializeObject(forged), out _));
            Assert.Equal(401, SendSave(stranger with { Secret = id }, path, JsonConvert.SerializeObject(forged), out _));
            Assert.Equal(401, SendSave(stranger with { Secret = "" }, path, JsonConvert.SerializeObject(forged), out _));
        }
        // The forged level 9 ended up in the sender's own saved game. The comparison at the end
        // shows that the other one is unchanged.
        Assert.Equal(9, Sync(stranger, 1).web_data!.UnlockedLevel);
        Assert.Null(Join(stranger, id));
        Assert.Equal(before, JsonConvert.SerializeObject(service.Documents.GetByPrefix<object>($"save/{id}")));
    }

    [Fact]
    public void IncompleteSavedGamesAreRejected()
    {
        var desk = RegisterComputer();
        var complete = JObject.FromObject(CreateSave(desk, 8));
        // Pins the number of fields, so that whoever adds one to SyncData has to decide whether
        // uploads must contain it.
        Assert.Equal(26, complete.Count);
        foreach (var missing in complete.Properties().Select(static property => property.Name).ToArray())
        {
            var incomplete = (JObject)complete.DeepClone();
            incomplete.Remove(missing);
            Assert.Equal(400, SendSave(desk, SavePaths.Replace, $"{incomplete}", out _));
        }
        // Each value breaks one limit: levels of a sub-world end at 17, and positions and coins
        // can't be negative.
        foreach (var (name, value) in new[] { ("UnlockedLevel", 18), ("UnlockedSubWorld", -1), ("UnLockedWorld", int.MaxValue), ("Coin", -5) })
            Assert.Equal(400, SendSave(desk, SavePaths.Sync, $"{new JObject(complete) { [name] = value }}", out _));
        Assert.Equal(400, service.Post(desk.Secret, SavePaths.Sync, "msg=garbage").Status);
        // Checks that none of the refused uploads left a partial save behind.
        Assert.Empty(service.Documents.GetByPrefix<object>("save/"));
    }

    /// <summary>The secret identifies the player, whatever the form says. The code leads to the totals that were uploaded last.</summary>
    [Fact]
    public void TransferIsOnlyForListedDevices()
    {
        var folder = Directory.CreateTempSubdirectory("quillet-content-").FullName;
        var (desk, stranger) = (RegisterComputer(), RegisterComputer());
        foreach (var file in Directory.GetFiles(content))
            File.Copy(file, Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "service")).FullName, Path.GetFileName(file)));
        // Lists only the desktop computer. The file goes into a copy of the content folder, so
        // other tests don't see it.
        File.WriteAllText(Path.Combine(folder, "service", "transfer.json"), $"{{\"{desk.Device}\":{{\"ConfigId\":3,\"PopUp\":1}}}}");
        // Shares the documents with the first service, since the secrets of both computers were
        // registered there.
        using var other = new GameService(new() { ContentFolder = Path.Combine(folder, "service"), Documents = service.Documents, Now = () => now });

        Assert.Equal("""{"code":200,"ConfigId":3,"PopUp":1}""", PostForm(desk, TransferPaths.State, $"DeviceId={desk.Device}").Text);
        Assert.Equal("""{"code":200,"ConfigId":0,"PopUp":0}""", PostForm(stranger, TransferPaths.State, $"DeviceId={stranger.Device}").Text);
        Assert.Equal("""{"code":200,"ConfigId":0,"PopUp":0}""", PostForm(stranger, TransferPaths.State, $"DeviceId={desk.Device}").Text);
        var code = JsonConvert.DeserializeObject<TransferCode>(PostForm(desk, TransferPaths.Upload, Totals(5)).Text)!;
        Assert.Equal((200, 12), (code.code, code.ChangeCode.Length));
        // A second upload keeps the code and only updates the totals, so a code that the player
        // has written down stays valid.
        Assert.Equal(code, JsonConvert.DeserializeObject<TransferCode>(PostForm(desk, TransferPaths.Upload, Totals(6)).Text));
        var refused = PostForm(stranger, TransferPaths.Upload, Totals(900) + $"&ChangeCode={code.ChangeCode}");
        Assert.Equal(403, JsonConvert.DeserializeObject<TransferCode>(refused.Text)!.code);
        Assert.Equal(400, PostForm(desk, TransferPaths.Upload, Totals(-1)).Status);
        // Only one document exists, with the totals of the second upload. Neither the refused
        // computer nor the negative amount changed anything.
        Assert.Equal("6", $"{Assert.Single(service.Documents.GetByPrefix<JObject>("transfer/")).Value["Totals"]!["Coin"]}");
        Directory.Delete(folder, recursive: true);

        (int Status, string Text) PostForm(Computer computer, string path, string form) => other.Post(computer.Secret, path, form);

        static string Totals(int coins) => $"Coin={coins}&Hint1=0&Hint2=0&Hint3=0&Word=0&SubWord=1&Level=3&Score=40&Pay=5&PlayerTag=campaign&Star=0";
    }

    private static ServiceRequest CreateRequest(Computer computer) => new("GET", "/") { Authorization = ServiceRequest.BearerPrefix + computer.Secret };

    public void Dispose() => service.Dispose();

    /// <summary>
    /// The secret is what the service recognizes a computer by, while the device is just a name
    /// inside its uploads. As a record it can be copied with another secret.
    /// </summary>
    private sealed record Computer(string Secret, string Device);
}
