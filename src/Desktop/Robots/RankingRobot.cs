namespace Quillet.Desktop.Robots;

/// <summary>Does all that the ranking's window offers, and comes back after the week has ended for its reward.</summary>
internal sealed class RankingRobot : SocialRobot
{
    private const int Level = 72, Points = 480, Days = 8, Passed = 2;

    private int day;

    public override bool ComesBack => day < Days;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(GoIn());
        if (++day == 1)
        {
            TestLevel.Open($"{Level}");
            yield return Wait.Seconds(1);
        }
        Player.PlayerData.LastDailySignClaimDate = Stage.Clock.Now.Date;
        KnowTheMap();
        if (day is > 1 and < Days) yield break;
        yield return Wait.For(ToMap());
        yield return Wait.For(day == 1 ? LookAround() : Collect());
    }

    private IEnumerator<Wait> LookAround()
    {
        Player.ScoreData.All_PlayerScore += Points;
        yield return Wait.For(Open("Ranking", "world"));
        if (Text("Self", "Score") != $"{Points}") Fail($"the list knows {Text("Self", "Score")} points");
        yield return Wait.For(TapOn("LastWeek"));
        yield return Wait.For(Look("last-week"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(1);
        yield return Wait.For(TapOn("Rewards"));
        yield return Wait.For(Look("rewards"));
        yield return Wait.For(TapOn("Close"));
        yield return Wait.Seconds(1);
        yield return Wait.For(Tap(Stage.World.FindDeep("Tabs")!.FindDeep("Friends")!));
        yield return Wait.For(Look("friends-alone"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(1);

        yield return Wait.For(SignIn(7));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(1);
        yield return Wait.For(Open("Ranking", "world-signed-in"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Tabs")!.FindDeep("Friends")!));
        yield return Wait.For(Look("friends"));
        yield return Wait.For(TapOn("Invite"));
        yield return Wait.For(Look("invited"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Self")!.FindDeep("Share")!));
        yield return Wait.For(Look("your-place"));
        yield return Wait.For(TapOn("Share"));
        yield return Wait.For(Look("shared"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(1);
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(1);
        yield return Wait.For(TapOn("Close"));
        yield return Wait.Seconds(1);
        yield return Wait.For(PassFriends());
    }

    /// <summary>Wins a level that brings as many points as some friends are ahead.</summary>
    private IEnumerator<Wait> PassFriends()
    {
        var ahead = CUtils.GetOrderedFriends().ConvertAll(static friend => friend.GetScore()).FindAll(static score => score > Player.ScoreData.All_PlayerScore);
        yield return Wait.For(Open(Level + 1));
        Player.ScoreData.PlayerScore += ahead[Passed - 1] - Player.ScoreData.All_PlayerScore + 1;
        yield return Wait.For(Win());
        for (var moment = 0; moment < 10; moment++)
        {
            yield return Wait.Seconds(0.3f);
            yield return Wait.For(Shoot("passing"));
        }
        yield return Wait.Seconds(1);
        foreach (var button in new[] { "ShareFriends", "Share" })
        {
            yield return Wait.For(Tap(Next!.Parent!.FindDeep(button)!));
            yield return Wait.For(Look("share"));
            yield return Wait.For(TapOn("Share"));
            yield return Wait.For(Look("shared"));
            yield return Wait.For(TapOn("Close"));
            yield return Wait.Seconds(1);
            yield return Wait.For(TapOn("Close"));
            yield return Wait.Seconds(1);
        }
        yield return Wait.For(Tap(Next!));
        yield return Wait.Seconds(1);
    }

    private IEnumerator<Wait> Collect()
    {
        if (Social.giftList.Count != 1) Fail($"{Social.giftList.Count} rewards wait in the inbox");
        yield return Wait.For(Open("Inbox", "reward"));
        Say($"the week brought {Social.giftList[0].RankRewardGifts}");
        yield return Wait.For(TapOn("InboxRankPanelItem"));
    }

    private static string? Text(string row, string label) => (Stage.World.FindDeep(row)?.FindDeep(label) as Label)?.Text;
}
