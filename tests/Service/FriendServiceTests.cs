/*
 * Tests friends, gifts, stored records and computer players by sending requests to a GameService
 * inside the test process. The service reads a small plan of computer players from a temporary
 * folder and takes its time from a field that the tests move forwards and backwards. SignUp
 * creates an account, and the other helpers send requests with that account's secret and fail on
 * any status but 200. Tests that expect a refusal therefore call PostJson themselves and compare
 * the status and text. One test sets up a second service on PostgreSQL, because it needs a
 * database trigger.
 */
using Newtonsoft.Json;
using Quillet.Server;
using Quillet.Service;

namespace Quillet.Tests.Service;

/// <summary>Friends and gifts, and attempts to get at those of others.</summary>
public sealed class FriendServiceTests : IDisposable
{
    /// <summary>
    /// Several tests depend on these numbers: 30 leads make 30 computer players, Near is the length
    /// of the list of computer players nearby, 5 gifts a day and 500 in the inbox are the limits
    /// that are tried out, and 30 friends with GiftDays 10 give three gifts a day. ChangeLastLeads
    /// searches for the text "13, 29]", so the leads must end with it.
    /// </summary>
    private const string SendGift = "/sendGift", Plan = """
        {
          "Near": 10,
          "Leads": [3, 9, 16, 24, 33, 42, 52, -4, -11, -20, 1, 6, 12, 18, 26, 36, 47, 64, 80, 110, -5, -11, -20, -34, -45, -60, -75, -90, 13, 29],
          "Mood": 2, "PointsALevel": 24, "GiftDays": 10, "GiftsADay": 5, "MostGifts": 500, "MostPointsALevel": 2000
        }
        """;

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-service-").FullName;
    private readonly GameService service;
    /// <summary>
    /// The clock of the service. A test that changes it affects the next request, because the
    /// service gets a function that reads this field and not a copy of its value.
    /// </summary>
    private DateTimeOffset now = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// Content and data share one temporary folder. The content lies in "content/service" below it,
    /// where ChangeLastLeads rewrites "friends.json".
    /// </summary>
    public FriendServiceTests() => service = new(new()
    {
        ContentFolder = TestContent.Create(folder, "friends.json", Plan,
            "config/names.json", "config/LevelLoopConfig_Sheet1.json", "service/words.txt", "service/tournament.json"),
        DataFolder = folder, Now = () => now,
    });

    /// <summary>
    /// Any status but 200 fails the test here, so setup steps written with this helper can't go
    /// wrong unnoticed.
    /// </summary>
    private T Get<T>(string secret, string path, object content)
    {
        var (status, text) = service.PostJson(secret, path, content);
        Assert.Equal(200, status);
        return JsonConvert.DeserializeObject<T>(text)!;
    }

    /// <summary>
    /// Each call registers a new computer and so makes a separate account, even if the name was
    /// used before. The tests of merged accounts rely on that.
    /// </summary>
    private Player SignUp(string name, int level = 42)
    {
        var secret = service.Players.RegisterComputer().Secret;
        return new(secret, Get<Profile>(secret, FriendPaths.SignIn, new SignInRequest(name, "avatar_3", level)));
    }

    /// <summary>
    /// A code that isn't accepted still gives status 200; the reason is in the result.
    /// </summary>
    private AddFriendStatus AddFriend(Player player, string code) =>
        Get<AddFriendResponse>(player.Secret, FriendPaths.AddFriend, new AddFriendRequest(code)).Result;
    private FBFriendItem[] GetFriends(Player player) => [.. Get<FriendListResponse>(player.Secret, FriendPaths.GetFriends, new { }).List];
    /// <summary>
    /// Null means that the service returned no record, be it missing or hidden from this player.
    /// </summary>
    private T? Read<T>(Player player, string path) where T : class
    {
        var json = Get<ReadRecordResponse>(player.Secret, FriendPaths.ReadRecord, new ReadRecordRequest(path)).Json;
        return json is null ? null : JsonConvert.DeserializeObject<T>(json);
    }
    /// <summary>
    /// Reads the player's own inbox with their own secret. The inbox of somebody else is refused,
    /// as KnownIdsGiveNoAccess checks.
    /// </summary>
    private Gift[] GetGifts(Player player) => Read<Gift[]>(player, $"androidGift/{player.Id}")!;
    private void Write(Player player, object values) =>
        Get<EmptyResponse>(player.Secret, FriendPaths.WriteRecord, new WriteRecordRequest($"androidUserInfo/{player.Id}", JsonConvert.SerializeObject(values)));

    [Fact]
    public void EnteringACodeAddsAFriend()
    {
        var (ann, bob) = (SignUp("Ann"), SignUp("Bob"));
        // Bob tries four codes in this order. The third is Ann's with a space in front, four small
        // letters and a hyphen, and must still be recognised. The fourth is the same code as it
        // was issued, so it finds the friendship that the third has made.
        Assert.Equal([AddFriendStatus.NoSuchCode, AddFriendStatus.OwnCode, AddFriendStatus.Friends, AddFriendStatus.AlreadyFriends],
            new[] { "ABCD", bob.Code, $" {ann.Code[..4].ToLowerInvariant()}-{ann.Code[4..]}", ann.Code }.Select(code => AddFriend(bob, code)));
        Write(bob, new { world = "1", subWorld = "0", level = "5", score = "700" });
        var friend = Assert.Single(GetFriends(ann));
        Assert.Equal(("Bob", "1", "0", "5", "700"), (friend.name, friend.world, friend.subWorld, friend.level, friend.score));
        // The invitation counts for the owner of the code, not for the one who enters it: Ann's
        // record lists Bob, and Bob's stays empty.
        Assert.Equal([bob.Id], Read<Dictionary<string, string>>(ann, $"androidUserInfo/{ann.Id}/sentInvited")!.Keys);
        Assert.Empty(Read<Dictionary<string, string>>(bob, $"androidUserInfo/{bob.Id}/sentInvited")!);

        // Bob alone ends the friendship, but it must disappear from both lists and from Ann's
        // invitations, and gifts between the two must be refused afterwards.
        Get<EmptyResponse>(bob.Secret, FriendPaths.RemoveFriend, new RemoveFriendRequest(ann.Id));
        Assert.Empty(GetFriends(ann).Concat(GetFriends(bob)));
        Assert.Empty(Read<Dictionary<string, string>>(ann, $"androidUserInfo/{ann.Id}/sentInvited")!);
        Assert.Equal((400, nameof(GiftStatus.NotFriends)), service.PostJson(bob.Secret, SendGift, new SendGiftRequest(ann.Id)));
    }

    /// <summary>Computer players that are ahead of the player on the map must also have more points, at any level.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(30)]
    [InlineData(3000)]
    public void ComputerFriendsAreAheadInLevelsAndPointsAlike(int level)
    {
        // Level is the one to be played next, so the number of levels won is one less: level 30
        // means 29 won and, at 41 points each, a score of 1189.
        var (ann, won) = (SignUp("Ann", level), level - 1);
        Write(ann, new { score = $"{won * 41}" });
        // CompareTo gives -1, 0 or 1 for these integers, so the two comparisons are equal only if
        // a friend is behind, level or ahead in both respects. In the case of level 30, a friend
        // with an index above 29 needs more than 1189 points, and one below it needs fewer.
        Assert.All(Get<FriendListResponse>(ann.Secret, FriendPaths.GetInvitablePlayers, new { }).List, friend =>
            Assert.Equal(new LevelPosition(int.Parse(friend.world!), int.Parse(friend.subWorld!), int.Parse(friend.level!)).Index.CompareTo(won),
                int.Parse(friend.score!).CompareTo(won * 41)));
    }

    [Fact]
    public void APlayerCanHaveAHundredFriends()
    {
        var ann = SignUp("Ann");
        // Each of 101 new players enters Ann's code. The first hundred succeed and the last one
        // finds her list full.
        Assert.Equal([.. Enumerable.Repeat(AddFriendStatus.Friends, 100), AddFriendStatus.TooManyFriends],
            Enumerable.Range(0, 101).Select(i => AddFriend(SignUp($"P{i}"), ann.Code)));
        // Computer friends take places too. With none left, the invitation succeeds but returns no
        // ids.
        Assert.Equal("", Get<InviteResponse>(ann.Secret, FriendPaths.Invite, new InviteRequest([ComputerFriend.GetInvitableId(3)])).FriendIds);
    }

    [Fact]
    public void GiftsStayInTheInboxUntilTheyAreTaken()
    {
        var (ann, bob) = (SignUp("Ann"), SignUp("Bob"));
        AddFriend(ann, bob.Code);
        // Five gifts use up GiftsADay for Bob, so the sixth is refused.
        for (var i = 0; i < 5; i++) Get<EmptyResponse>(ann.Secret, SendGift, new SendGiftRequest(bob.Id, bob.Id));
        Assert.Equal((400, nameof(GiftStatus.EnoughToday)), service.PostJson(ann.Secret, SendGift, new SendGiftRequest(bob.Id)));
        // The limit applies to each friend.
        var eve = SignUp("Eve");
        AddFriend(ann, eve.Code);
        Get<EmptyResponse>(ann.Secret, SendGift, new SendGiftRequest(eve.Id));
        // These five ids are remembered before the next day's gift arrives, so that Bob can take
        // exactly these and leave the new one.
        var gifts = GetGifts(bob);
        Assert.Equal(Enumerable.Repeat((ann.Id, "Ann", "1"), 5), gifts.Select(static gift => (gift.fromfbid!, gift.fromfbName!, gift.type!)));
        now += TimeSpan.FromDays(1);
        Get<EmptyResponse>(ann.Secret, SendGift, new SendGiftRequest(bob.Id));
        Get<EmptyResponse>(bob.Secret, FriendPaths.TakeGifts, new GiftIds([.. gifts.Select(static gift => gift.id!)]));
        // Only the gift of the second day is left: taking gifts by id must not empty the whole
        // inbox.
        Assert.Single(GetGifts(bob));
        // Written directly to the store, since requests would hit the daily limit long before.
        // With the gift that is left, the inbox holds 501. Ann has sent Bob only one gift on this
        // day, so the refusal can't come from the daily limit.
        for (var i = 0; i < 500; i++) service.Documents.Set($"gift/{bob.Id}/{i}", new Gift());
        Assert.Equal((400, nameof(GiftStatus.InboxFull)), service.PostJson(ann.Secret, SendGift, new SendGiftRequest(bob.Id)));
    }

    /// <summary>
    /// Ann starts on a new computer as another player, and enters her passphrase there later. The reward for invitations needs those of both accounts.
    /// </summary>
    [Fact]
    public void InvitationsAreKeptWhenThePassphraseIsEnteredLater()
    {
        // Ann and other have the same name but are two accounts until the passphrase is entered.
        var (ann, other, bob, cat, dan) = (SignUp("Ann"), SignUp("Ann"), SignUp("Bob"), SignUp("Cat"), SignUp("Dan"));
        // Bob is invited by Ann and Cat by the other account, while the other account is itself
        // invited by Dan. The merge has to carry over both directions.
        AddFriend(bob, ann.Code);
        AddFriend(cat, other.Code);
        AddFriend(other, dan.Code);
        var passphrase = Get<Passphrase>(ann.Secret, ComputerPaths.NewPassphrase, new { });
        // The other account enters Ann's passphrase, so Ann's is the one that remains.
        Get<JoinResponse>(other.Secret, ComputerPaths.Join, passphrase);
        // Ann's list gains Cat, and Dan's list names Ann in place of the account that is gone.
        Assert.Equal([bob.Id, cat.Id], GetInvitedIds(ann));
        Assert.Equal([ann.Id], GetInvitedIds(dan));

        IEnumerable<string> GetInvitedIds(Player player) => Read<Dictionary<string, string>>(player, $"androidUserInfo/{player.Id}/sentInvited")!.Keys;
    }

    /// <summary>Ann has used three computers as different players, each with a hundred friends. Not all of them fit into her merged account.</summary>
    [Fact]
    public void FriendsWithoutAPlaceDontKeepADeletedAccount()
    {
        var (ann, second, third, shared) = (SignUp("Ann"), SignUp("Ann"), SignUp("Ann"), SignUp("Bob"));
        // The shared friend enters all three codes and so has three friends, which must become one
        // after the merges.
        foreach (var account in new[] { ann, second, third }) AddFriend(shared, account.Code);
        // With 99 new friends and the shared one, each account reaches the limit of a hundred.
        // ToArray makes all these friendships before the accounts are merged.
        var others = new[] { ann, second, third }.SelectMany(account => Enumerable.Range(0, 99).Select(i => AddNewFriend(account, i))).ToArray();
        var passphrase = Get<Passphrase>(ann.Secret, ComputerPaths.NewPassphrase, new { });
        foreach (var account in new[] { second, third }) Get<JoinResponse>(account.Secret, ComputerPaths.Join, passphrase);
        var friendIds = GetFriends(ann).Select(static friend => friend.id).ToHashSet();
        // The shared friend counts once, so 1 + 3 * 99 = 298 different friends compete for places.
        // A merged account may exceed the hundred that codes allow, but only up to 200.
        Assert.Equal(200, friendIds.Count);
        Assert.Equal([ann.Id], GetFriends(shared).Select(static friend => friend.id));
        // A friend who got a place must list Ann and nobody else. One who didn't must have an
        // empty list, not the id of a deleted account.
        Assert.All(others, other => Assert.Equal(friendIds.Contains(other.Id) ? [ann.Id] : [], GetFriends(other).Select(static friend => friend.id)));

        // The new friend enters the account's code, so the place is taken on both sides.
        Player AddNewFriend(Player account, int number)
        {
            var friend = SignUp($"P{number}");
            Assert.Equal(AddFriendStatus.Friends, AddFriend(friend, account.Code));
            return friend;
        }
    }

    /// <summary>If a gift can't be stored, it must not count towards the sender's daily limit.</summary>
    [Fact]
    public void AGiftThatCantBeStoredDoesntCount()
    {
        Assert.SkipUnless(TestDatabase.Shared is not null, "PostgreSQL isn't installed here");
        var connection = TestDatabase.Shared!.CreateDatabase();
        using var documents = new PostgresDocumentStore(connection);
        // Declared after the store, so it is disposed of first, while the store is still open. The
        // helpers of this class use the other service, which is why this test calls PostJson
        // directly.
        using var other = new GameService(new()
        {
            ContentFolder = Path.Combine(Content.ContentTests.Root, "content", "service"), Documents = documents, Now = () => now,
        });
        var (ann, bob) = (other.Players.RegisterComputer().Secret, other.Players.RegisterComputer().Secret);
        other.PostJson(ann, FriendPaths.SignIn, new SignInRequest("Ann", "avatar_3"));
        var friend = JsonConvert.DeserializeObject<Profile>(other.PostJson(bob, FriendPaths.SignIn, new SignInRequest("Bob", "avatar_3")).Text)!;
        other.PostJson(ann, FriendPaths.AddFriend, new AddFriendRequest(friend.Code));
        // The trigger makes PostgreSQL refuse new documents whose key starts with "gift/". Other
        // writes still work, so a daily count stored apart from the gift could survive the
        // failure.
        TestDatabase.Execute(connection, """
            CREATE FUNCTION refuse() RETURNS trigger AS $$ BEGIN RAISE 'no gifts'; END $$ LANGUAGE plpgsql;
            CREATE TRIGGER refuse BEFORE INSERT ON document FOR EACH ROW WHEN (NEW.key LIKE 'gift/%') EXECUTE FUNCTION refuse();
            """);
        // Five failures are as many as GiftsADay allows. If they counted, the gift after the
        // trigger is dropped would get 400 instead of 200.
        for (var i = 0; i < 5; i++) Assert.Equal(500, other.PostJson(ann, SendGift, new SendGiftRequest(friend.Id)).Status);
        TestDatabase.Execute(connection, "DROP TRIGGER refuse ON document");
        Assert.Equal(200, other.PostJson(ann, SendGift, new SendGiftRequest(friend.Id)).Status);
    }

    /// <summary>Eve knows the ids of two friends, and all requests of the game.</summary>
    [Fact]
    public void KnownIdsGiveNoAccess()
    {
        var (ann, bob, eve) = (SignUp("Ann"), SignUp("Bob"), SignUp("Eve"));
        AddFriend(ann, bob.Code);
        Get<EmptyResponse>(ann.Secret, SendGift, new SendGiftRequest(bob.Id));
        // Taken after the friendship and the gift exist, so the comparison at the end would reveal
        // a change to either friend list or inbox.
        var before = Serialize();
        var record = $"androidUserInfo/{bob.Id}";
        var gifts = $"androidGift/{bob.Id}";
        (string Path, object Body, int Status)[] requests =
        [
            (SendGift, new SendGiftRequest(bob.Id, ann.Id), 400),
            (SendGift, new SendGiftRequest(eve.Id, ann.Id), 400),
            (FriendPaths.ReadRecord, new ReadRecordRequest($"{record}/sentInvited"), 400),
            (FriendPaths.ReadRecord, new ReadRecordRequest($"{record}/../{eve.Id}"), 400),
            (FriendPaths.ReadRecord, new ReadRecordRequest("../service.db"), 400),
            (FriendPaths.ReadRecord, new ReadRecordRequest("androidUserInfo"), 400),
            (FriendPaths.ReadRecord, new ReadRecordRequest(gifts), 400),
            (FriendPaths.WriteRecord, new WriteRecordRequest(record, """{"score":"1"}"""), 400),
            (FriendPaths.WriteRecord, new WriteRecordRequest(gifts, "{}"), 400),
            (FriendPaths.WriteRecord, new WriteRecordRequest($"androidUserInfo/{eve.Id}", """{"score":"2000000000"}"""), 400),
            (FriendPaths.WriteRecord, new WriteRecordRequest($"androidUserInfo/{eve.Id}", """{"world":"-1"}"""), 400),
            (FriendPaths.WriteRecord, new WriteRecordRequest($"androidUserInfo/{eve.Id}/sentInvited", $$"""{"{{bob.Id}}":"sendSuccess"}"""), 400),
            (FriendPaths.TakeGifts, new GiftIds([$"../{bob.Id}/{GetGifts(bob)[0].id}"]), 400),
            (FriendPaths.TakeGifts, new GiftIds([GetGifts(bob)[0].id!]), 200),
            (FriendPaths.RemoveFriend, new RemoveFriendRequest(bob.Id), 200),
            (FriendPaths.SignIn, new SignInRequest("", "avatar_1"), 400),
        ];
        // Two of Eve's requests get 200 although they name Bob's gift and Bob himself: she has
        // neither in her own account, so nothing happens, as the later comparison confirms. The
        // path is part of the compared value only to show in a failure which request it was.
        foreach (var (path, body, status) in requests)
            Assert.Equal((path, status), (path, service.PostJson(eve.Secret, path, body).Status));
        // Records of others look as if they didn't exist.
        Assert.Null(Read<FBFriendItem>(eve, record));
        // An id is visible to friends, so it must not work in place of the secret.
        Assert.Equal(401, service.PostJson(bob.Id, FriendPaths.GetProfile, new { }).Status);
        Assert.Equal(before, Serialize());

        // The angle brackets are dropped and the rest is cut to ten characters: "size=99" has
        // seven, which leaves room for three of the thousand letters. A picture given as a web
        // address is replaced by "avatar_0".
        var renamed = Get<Profile>(eve.Secret, FriendPaths.SignIn, new SignInRequest("<size=99>" + new string('E', 1000), "http://eve.invalid/me.png"));
        Assert.Equal(("size=99EEE", "avatar_0"), (renamed.Name, renamed.Picture));

        // Each list is read with its owner's secret, so it shows the real state and not what Eve
        // may see.
        string Serialize() => JsonConvert.SerializeObject(new object[] { GetFriends(ann), GetFriends(bob), GetGifts(ann), GetGifts(bob) });
    }

    /// <summary>Other players only see whether any progress is stored.</summary>
    [Fact]
    public void ProgressIsPrivate()
    {
        var (ann, bob) = (SignUp("Ann"), SignUp("Bob"));
        // Null before anybody has stored progress. After Ann has, Bob reads just the value true at
        // the same path.
        Assert.Null(Read<object>(ann, "UserData"));
        Get<EmptyResponse>(ann.Secret, FriendPaths.WriteRecord, new WriteRecordRequest("UserData/device", """{"level":7}"""));
        Assert.Equal(true, Read<object>(bob, "UserData"));
        // Both players use the same path, but each reads only their own progress there, so Bob
        // finds nothing.
        Assert.Null(Read<object>(bob, "UserData/device"));
        Assert.NotNull(Read<object>(ann, "UserData/device"));

        // A request may change single values, or values at several paths. If one of them is invalid, none is changed.
        var invalid = new WriteRecordRequest("", """{"UserData/device/level":9,"androidGift/x/y":1}""", true);
        // The first path alone would be valid. That the level is still 7 at the end shows that it
        // wasn't applied.
        Assert.Equal(400, service.PostJson(ann.Secret, FriendPaths.WriteRecord, invalid).Status);
        // With true as the last argument, the values are merged into the record: the stars are
        // added and the level stays.
        Get<EmptyResponse>(ann.Secret, FriendPaths.WriteRecord, new WriteRecordRequest("UserData/device", """{"stars":2}""", true));
        // Bob's id in the path doesn't lead to Bob's progress. The coins end up in Ann's own
        // record, and Bob still has none.
        Get<EmptyResponse>(ann.Secret, FriendPaths.WriteRecord, new WriteRecordRequest("", $$"""{"UserData/{{bob.Id}}/coins":3}""", true));
        Assert.Equal("""{"level":7,"stars":2,"coins":3}""", JsonConvert.SerializeObject(Read<object>(ann, "UserData/device")));
        Assert.Null(Read<object>(bob, "UserData/device"));
    }

    /// <summary>At any pace of the player, some computer player is a little ahead, and none ever loses levels.</summary>
    [Theory]
    [InlineData(0, 20)]
    [InlineData(8, 20)]
    [InlineData(25, 20)]
    [InlineData(25, 800)]
    [InlineData(8, 3000)]
    public void AComputerPlayerIsAlwaysALittleAhead(int levelsADay, int from)
    {
        var ann = SignUp("Ann", from);
        var before = new Dictionary<string, int>();
        // Covers 92 steps of eight hours. The division drops the remainder: 8 levels a day become
        // 2 a step, and 25 become 8.
        for (var level = from; now < new DateTimeOffset(2026, 4, 4, 0, 0, 0, TimeSpan.Zero); now += TimeSpan.FromHours(8), level += levelsADay / 3)
        {
            var place = Place(level - 1);
            Write(ann, new { world = $"{place.World}", subWorld = $"{place.SubWorld}", level = $"{place.Level}" });
            var near = Read<FBFriendItem[]>(ann, $"androidUserInfo/{ann.Id}/playerAi")!;
            Assert.Equal(10, near.Length);
            // Computer players nearby have ids of more than 30 characters, unlike those that can
            // be invited, whose ids are shorter.
            Assert.All(near, static friend => Assert.True(friend.id.Length > 30));
            // Positions are turned into single level numbers so that they can be compared across
            // worlds. ToDictionary also fails if an id appears twice.
            var levels = near.ToDictionary(static friend => friend.id,
                static friend => Game.LevelPositions.ToNumber(int.Parse(friend.world), int.Parse(friend.subWorld), int.Parse(friend.level)));
            // A player who wasn't in the previous list is compared with 0 and passes. Only players
            // in two successive lists are checked for lost levels.
            Assert.All(levels, level => Assert.True(level.Value >= before.GetValueOrDefault(level.Key)));
            // At least one of the ten must be between 1 and 16 levels ahead; the others may be
            // anywhere.
            Assert.Contains(levels.Values, other => other - level is > 0 and <= 16);
            before = levels;
        }

        // The index counts from 0 and FromNumber from 1, so Place(level - 1) gives the position of
        // that very level.
        static (int World, int SubWorld, int Level) Place(int index) => Game.LevelPositions.FromNumber(index + 1);
    }

    [Fact]
    public void InvitedComputerFriendsJoinTheNextDay()
    {
        var ann = SignUp("Ann");
        var ids = Get<FriendListResponse>(ann.Secret, FriendPaths.GetInvitablePlayers, new { }).List.Select(static friend => friend.id).ToArray();
        // The unknown id "somebody" must be ignored without spoiling the rest of the invitation.
        var invited = Get<InviteResponse>(ann.Secret, FriendPaths.Invite, new InviteRequest([.. ids, "somebody"])).FriendIds.Split(',').Distinct();
        // Counts the short ids in the response. "somebody" is short as well and would make it 31
        // if it were accepted.
        Assert.Equal(30, invited.Count(static id => id.Length < 30));
        Assert.Empty(GetFriends(ann));
        now += TimeSpan.FromDays(1);
        Assert.Equal(30, GetFriends(ann).Length);
        // Thirty friends who each send a gift every ten days make three gifts a day.
        Assert.Equal(3, GetGifts(ann).Length);
        // Their gifts don't accumulate for ever.
        now += TimeSpan.FromDays(100);
        GetFriends(ann);
        // Of the hundred days without a visit, only seven add gifts: 7 * 3 = 21, besides the three
        // that are still in the inbox.
        Assert.Equal(3 + 7 * 3, GetGifts(ann).Length);
        // Each of the friends sends a gift every ten days. Gifts that the player has taken don't come back.
        var senders = new List<string>();
        for (var day = 0; day < 10; day++)
        {
            // The inbox is emptied before each new day, so what is read afterwards are that day's
            // gifts alone. A gift that came back would appear twice among the senders.
            Get<EmptyResponse>(ann.Secret, FriendPaths.TakeGifts, new GiftIds([.. GetGifts(ann).Select(static gift => gift.id!)]));
            now += TimeSpan.FromDays(1);
            senders.AddRange(GetGifts(ann).Select(static gift => gift.fromfbid!));
        }
        // Sorted, because the order in which friends send is of no interest. Equal lists mean that
        // each friend has sent exactly one gift in the ten days.
        Assert.Equal(GetFriends(ann).Select(static friend => friend.id).Order(), senders.Order());
    }

    /// <summary>"friends.json" can change on a day on which the player has already used the service.</summary>
    [Fact]
    public void ComputerPlayersCanBeAddedAndRemoved()
    {
        var ann = SignUp("Ann");
        Assert.Equal(30, GetInvitableIds().Length);
        // A third value after the replaced two makes 31 leads, and so one more computer player.
        ChangeLastLeads("13, 29, 7]", new DateTime(2030, 1, 1));
        Assert.Equal(31, GetInvitableIds().Length);
        Get<InviteResponse>(ann.Secret, FriendPaths.Invite, new InviteRequest(GetInvitableIds()));
        now += TimeSpan.FromDays(1);
        Assert.DoesNotContain("", GetFriends(ann).Select(static friend => friend.name));
        // Games keep what they know about friends without a name.
        ChangeLastLeads("13]", new DateTime(2031, 1, 1));
        // Without the last two leads, 29 players remain. Numbers start at 0, so "npc-29" and
        // "npc-30" are the removed ones. They stay in the list as friends, but with an empty name.
        Assert.Equal(["npc-29", "npc-30"], GetFriends(ann).Where(static friend => friend.name == "").Select(static friend => friend.id));

        string[] GetInvitableIds() =>
            [.. Get<FriendListResponse>(ann.Secret, FriendPaths.GetInvitablePlayers, new { }).List.Select(static player => player.id)];

        // Starts from the constant and not from the current file, so changes don't add up. The
        // write time is set to a different year at each call, so the file visibly differs however
        // quickly the test runs.
        void ChangeLastLeads(string leads, DateTime time)
        {
            var file = Path.Combine(folder, "content", "service", "friends.json");
            File.WriteAllText(file, Plan.Replace("13, 29]", leads));
            File.SetLastWriteTimeUtc(file, time);
        }
    }

    /// <summary>A service inside the game uses the player's clock, which may jump.</summary>
    [Fact]
    public void ComputerFriendsContinueAfterAWrongClock()
    {
        var ann = SignUp("Ann");
        now += TimeSpan.FromDays(400);
        // The invitation is made while the clock is 400 days ahead, so its date lies in the future
        // once the clock is right again.
        Get<InviteResponse>(ann.Secret, FriendPaths.Invite, new InviteRequest([ComputerFriend.GetInvitableId(3)]));
        now -= TimeSpan.FromDays(400);
        Assert.Empty(GetFriends(ann));
        // One day by the corrected clock must be enough for the friend to join, not 401.
        now += TimeSpan.FromDays(1);
        var before = Assert.Single(GetFriends(ann));
        Write(ann, new { world = "1", subWorld = "0", level = "5" });
        now += TimeSpan.FromDays(2);
        // After two more days the friend must have moved on, so the wrong date hasn't stopped its
        // progress either.
        Assert.NotEqual((before.world, before.level), (GetFriends(ann)[0].world, GetFriends(ann)[0].level));
    }

    /// <summary>
    /// The service is closed before its data folder is deleted.
    /// </summary>
    public void Dispose()
    {
        service.Dispose();
        Directory.Delete(folder, true);
    }

    /// <summary>
    /// The secret goes with each request, while the id and code are what others may know. The
    /// profile is the one received at sign-up and isn't updated by later changes.
    /// </summary>
    private sealed record Player(string Secret, Profile Profile)
    {
        public string Id => Profile.Id;
        public string Code => Profile.Code;
    }
}
