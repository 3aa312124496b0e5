/*
 * Fills the in-process service with invented players, then compares the ranking table on the map
 * with the data behind it. Play signs in first, because the invented friends need the player's
 * friend code, and then handles the world list, the friends list and a gift in turn. For each list
 * it builds an array of expected names and points in display order, which DragThrough passes down
 * to CheckRow, where row i must match element i. The table is looked up again at each use, so it
 * must be open before any of the checks run.
 */
using System.Net;
using System.Text;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Tests long lists with a thousand players and a hundred friends. It drags each list to its end and back, and checks every row that becomes visible.
/// </summary>
internal sealed class ListsRobot : SocialRobot
{
    private const int Level = 72;
    private const int PlayerCount = 1000;
    private const int FriendCount = 100;

    /// <summary>
    /// Counts row checks, not distinct rows: a row that stays in view is counted again at each
    /// check.
    /// </summary>
    private int checkedRows;

    private static RankTable Table => GetActiveNodes<RankTable>(Stage.World).First();

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(StartAtLevel(Level));
        SkipMapTutorials();
        // Starting from zero, 1,500 points would fall between friend 37 with 1,469 and friend 38
        // with 1,506, so away from both ends of the list.
        Player.ScoreData.All_PlayerScore += 1500;
        yield return Wait.For(GoToMap());
        yield return Wait.For(SignIn(pictureNumber: 7));
        yield return Wait.For(Press(Key.Escape, pause: 1));
        RegisterPlayers();
        // The friends were added directly at the service, so the game has to fetch them before the
        // friends tab can be checked.
        FBGraph.GetFriends();
        yield return Wait.For(Expect("the friends", static () => Social.Friends.Count == FriendCount));

        yield return Wait.For(OpenTab("Ranking", "world"));
        ScoreRankDataList? ranking = null;
        // The robot makes its own request to get the expected rows. The wait below needs both this
        // answer and a filled table, since either may come first.
        Player.RankData.RequestRanking(answer => ranking = answer);
        yield return Wait.For(Expect("the ranking", () => ranking is not null && Table.List.Count > 0));
        yield return Wait.For(DragThrough([.. ranking!.gloInfoList!.Select(static row => (row!.Name, RankData.GetPoints(row)))]));

        yield return Wait.For(Tap(Stage.World.FindDeep("Tabs")!.FindDeep("Friends")!));
        yield return Wait.For(TakeDelayedScreenshot("friends"));
        // The list includes the player, so it has one entry more than there are friends. It is
        // reversed because row 0 of the table corresponds to the last entry of this order.
        var friends = CUtils.GetOrderedFriendsIncludeSelf().Select(static friend => (friend.name, friend.GetScore())).Reverse().ToArray();
        yield return Wait.For(DragThrough(friends));
        yield return Wait.For(SendGiftAndScroll());
    }

    /// <summary>Registers invented players at the service, and makes some of them friends of the player.</summary>
    private static void RegisterPlayers()
    {
        for (var i = 0; i < PlayerCount; i++)
        {
            // The secret identifies the new player in the requests that follow, so each request
            // acts on behalf of that player and not of the one signed in.
            var secret = ServiceConnection.LocalService!.Players.RegisterComputer().Secret;
            if (i < FriendCount) AddFriend(secret, i);
            // Scores rise by 3 per player, from 5 for the first to 5 + 999 * 3 = 3,002 for the
            // last, so no two invented players tie here.
            var upload = JsonConvert.SerializeObject(new ScoreUpload { tempName = $"Player {i}", lastScore = "0", score = $"{5 + i * 3}" });
            Send<EmptyResponse>(secret, RankingPaths.Upload, $"row={WebUtility.UrlEncode(upload)}");
        }
    }

    private static void AddFriend(string secret, int number)
    {
        // Signing in comes first because its answer contains the ID under which the score is
        // written. Friend 99 gets 100 + 99 * 37 = 3,763 points.
        var profile = SendJson<Profile>(secret, FriendPaths.SignIn,
            new SignInRequest($"Friend {number}", Service.PlayerAppearance.GetPictureName(number), Level + number));
        var score = JsonConvert.SerializeObject(new Dictionary<string, string> { [FireBaseConfig.Score] = $"{100 + number * 37}" });
        SendJson<EmptyResponse>(secret, FriendPaths.WriteRecord, new WriteRecordRequest($"{FireBaseConfig.UserInfo}/{profile.Id}", score));
        SendJson<AddFriendResponse>(secret, FriendPaths.AddFriend, new AddFriendRequest(Social.FriendCode));
    }

    private static T SendJson<T>(string secret, string path, object request) => Send<T>(secret, path, JsonConvert.SerializeObject(request));

    private static T Send<T>(string secret, string path, string body)
    {
        var request = new ServiceRequest("POST", path, "", body) { Authorization = ServiceRequest.BearerPrefix + secret };
        // Blocks until the service has answered, so the requests run strictly one after another
        // and no frame passes in between.
        var response = ServiceConnection.LocalService!.Handle(request).Result;
        return JsonConvert.DeserializeObject<T>(Encoding.UTF8.GetString(response.Bytes))!;
    }

    /// <summary>Drags the list to its end and back, and checks the rows that become visible.</summary>
    private IEnumerator<Wait> DragThrough((string Name, int Points)[] players)
    {
        var list = Table.List;
        // Rows and players are matched by index, so a different count would make the comparisons
        // below meaningless.
        if (list.Count != players.Length) Fail($"the list has {list.Count} rows for {players.Length} players");
        // Progress runs from 0 at the start of the list to 1 at its end. The loops stop just short
        // of these values, so that rounding can't keep them dragging forever.
        checkedRows = 0;
        while (list.ScrollProgress < 0.9999f) yield return Wait.For(DragOnce(isUpwards: true, players));
        yield return Wait.For(TakeDelayedScreenshot("end"));
        while (list.ScrollProgress > 0.0001f) yield return Wait.For(DragOnce(isUpwards: false, players));
        yield return Wait.For(TakeDelayedScreenshot("start"));
        Print($"{players.Length} players, {checkedRows} rows looked at, own place {Table.PlayerIndex + 1}");
    }

    private IEnumerator<Wait> DragOnce(bool isUpwards, (string Name, int Points)[] players)
    {
        // Y grows upwards here. The two points lie 150 below and 250 above the middle, so each
        // drag covers 400 units of the list's own space.
        var middle = Table.List.Rect.Center;
        var lowerPoint = Picking.LocalToScreen(Table.List, middle - (0, 150));
        var upperPoint = Picking.LocalToScreen(Table.List, middle + (0, 250));
        yield return Wait.For(Swipe(isUpwards ? [lowerPoint, upperPoint] : [upperPoint, lowerPoint], framesBetween: 3));
        // Checks four times over 0.6 seconds, so that rows are also compared while the list may
        // still be moving after the swipe.
        for (var moment = 0; moment < 4; moment++)
        {
            yield return Wait.Seconds(0.15f);
            CheckRows(players);
        }
    }

    private void CheckRows((string Name, int Points)[] players)
    {
        for (var i = 0; i < players.Length; i++)
        {
            // The list only has nodes for some of its rows at a time; the others give null and are
            // skipped.
            if (Table.List.FindItem(i) is not { } row) continue;
            checkedRows++;
            CheckRow(row, i, players[i]);
        }
        var isOwnRowPinned = Table.Find("Self")!.Active;
        var shouldBePinned = !IsOwnRowVisible();
        if (isOwnRowPinned != shouldBePinned) Fail("the player's row must be pinned if, and only if, it isn't visible in the list");
    }

    private void CheckRow(Node row, int index, (string Name, int Points) player)
    {
        var isPlayer = index == Table.PlayerIndex;
        var hasMedal = index < 3;
        // Index 1 with 2,999 points must show place 2, the grouped number and a medal, which only
        // the first three rows have. The player's own row shows "You" instead of the name.
        var expected = (isPlayer ? "You" : player.Name, $"{player.Points:N0}", $"{index + 1:N0}", hasMedal);
        var shown = (GetText(row, "Name"), GetText(row, "Score"), GetText(row, "Place"), row.FindDeep("Medal") is not null);
        if (shown != expected) Fail($"row {index + 1} shows {shown}, not {expected}");

        // The player can share the own place. The rows of friends may have a button for gifts instead.
        var buttons = GetActiveNodes<Button>(row).Select(static button => button.Name).ToArray();
        var canShare = buttons.Contains("Share");
        // The own row must have exactly one button, "Share". Any other row may have one button at
        // most, and not that one.
        if (canShare != isPlayer || buttons.Length > 1) Fail($"row {index + 1} has the buttons {string.Join(", ", buttons)}");
    }

    /// <summary>Whether the player's own row is completely inside the visible part of the list.</summary>
    private static bool IsOwnRowVisible()
    {
        // Without a node, the row is outside the visible part, so the pinned copy is expected.
        if (Table.List.FindItem(Table.PlayerIndex) is not { } row) return false;
        var visibleArea = Table.List.Rect;
        // This is the row's centre, so half a row height is added on either side. A row cut off at
        // an edge counts as not visible.
        var y = Table.List.ToLocal(row.WorldPosition).Y;
        return y - RankRow.RowHeight / 2 >= visibleArea.Y && y + RankRow.RowHeight / 2 <= visibleArea.Max.Y;
    }

    /// <summary>
    /// Sends a gift to the first friend and scrolls away. The list then reuses the row for another friend, whose button must not change when the
    /// service answers.
    /// </summary>
    private IEnumerator<Wait> SendGiftAndScroll()
    {
        // Remembers the name for the failure message, since the row's node may show somebody else
        // after scrolling.
        var friend = GetText(Table.List.FindItem(0)!, "Name");
        yield return Wait.For(Tap(Table.List.FindItem(0)!.FindDeep("Send")!));
        // Jumps straight to the end. Row 0 is then out of view, so any "Sent" button found there
        // belongs to the wrong friend.
        Table.List.ScrollProgress = 1;
        yield return Wait.For(TakeScreenshot("gift-sent-from-above", delay: 1));
        if (GetSentButtons().Length > 0) Fail("the row of another friend shows that the gift was sent");
        Table.List.ScrollProgress = 0;
        yield return Wait.Frame;
        var sentButtons = GetSentButtons();
        // Exactly one button may say "Sent", and it must be the one in the first row.
        if (sentButtons.Length != 1 || sentButtons[0] != Table.List.FindItem(0)!.FindDeep("Sent"))
            Fail($"the row of {friend} doesn't show that the gift was sent");
        yield return Wait.For(Expect("the service's answer", static () => SentGifts.RecipientIds.Count > 0));
        yield return Wait.For(Tap(sentButtons[0]));
        // While there is no toast, the chain gives null, and the comparison with true turns that
        // into false, so the wait goes on.
        yield return Wait.For(Expect("the message about the next gift", static () =>
            Toast.Instance?.currentAToast?.Text.StartsWith("You can send coins again") == true));
        yield return Wait.For(TakeScreenshot("second-gift", delay: 0.5f));

        static Button[] GetSentButtons() => [.. GetActiveNodes<Button>(Table).Where(static button => button.Name == "Sent")];
    }

    private static string GetText(Node row, string label) => ((Label)row.FindDeep(label)!).Text;
}
