using static Quillet.Game.Const.EventQuestType;

namespace Quillet.Tests.LiveOps;

/// <summary>Quests count, finish, pay once and make room for the next ones, also over restarts and changed clocks.</summary>
public sealed class QuestTests : DataTest
{
    private const string Level3 = """{"itemID":"#","itemType":1,"totalSubTaskCount":3,"reward":"0,20"}""";

    private EventQuestManager quests = null!;

    public QuestTests()
    {
        WriteContent("config/Quests.json", """
            [[{"itemID":"1","itemType":1,"totalSubTaskCount":10,"reward":"0,5"},{"itemID":"2","itemType":1,"totalSubTaskCount":20,"reward":""},
              {"itemID":"4","itemType":1,"totalSubTaskCount":25,"reward":""}],
             [{"itemID":"1","itemType":2,"ComboName":5,"totalSubTaskCount":2,"reward":""}]]
            """);
        WriteContent("config/DailyQuestEasy.json", $"[{string.Join(',', Enumerable.Range(1, 7).Select(static id => Level3.Replace("#", $"{id}")))}]");
        var events = new[] { 123, 124, 125 }.Select(static id => $"\"{id}\":{Level3.Replace("#", $"{id}").Replace("}", ",\"CD\":60}")}");
        WriteContent("config/EventEasy.json", $"{{{string.Join(',', events)}}}");
        Begin();
    }

    private int Coins => GameData.CurrencyData.CurrentBalance;
    private string Daily => string.Join(' ', quests.GetCurrentDailyQuest().Select(static quest => $"{quest.itemID}:{quest.CurrentSubTaskFinishCount}"));
    private string Chains => string.Join(' ', quests.GetDailyQuest().Select(static quest => $"{quest.itemID}:{quest.CurrentSubTaskFinishCount}"));
    private string Events =>
        string.Join(' ', quests.GetCurrentItem().Select(static slot => $"{slot.Key}-{slot.Value.itemID}:{slot.Value.CurrentSubTaskFinishCount}"));

    [Fact]
    public void DailyQuestsComeTwoADayAndWaitForAPlace()
    {
        Assert.Equal("1:0 2:0", Daily);
        Win(2);
        quests.GoToMapScene();
        Assert.Equal("1:2 2:2", Daily);

        Wait(days: 1);
        Win(1);
        var (first, coins) = (quests.GetCurrentDailyQuest()[0], Coins);
        Assert.True(first.ClickGetReward());
        Assert.Equal(("2:3 3:0", coins + 20), (Daily, Coins));
        // Five clicks pay once, and so does a game killed right after the first.
        for (var i = 0; i < 4; i++) Assert.False(first.ClickGetReward());
        Again();
        Assert.Equal(("2:3 3:0", coins + 20), (Daily, Coins));

        // Two wait at most, and none comes twice.
        for (var day = 0; day < 5; day++)
        {
            Wait(days: 1);
            Win(3);
            foreach (var quest in quests.GetCurrentDailyQuest().ToList()) quest.ClickGetReward();
        }
        Assert.Equal("", Daily);
        Assert.Equal(coins + 7 * 20, Coins + quests.GetCurrentDailyQuest().Count * 20);
    }

    [Fact]
    public void AClockSetBackBringsNothingNew()
    {
        Wait(days: -1);
        Win(3);
        quests.GetCurrentDailyQuest()[0].ClickGetReward();
        Assert.Equal("2:3", Daily);
        Wait(days: 1);
        Assert.Equal("2:3", Daily);
        Wait(days: 1);
        Assert.Equal("2:3 3:0", Daily);
    }

    [Fact]
    public void AChainGoesOnWhereItHasComeTo()
    {
        Win(12);
        Assert.Equal("1:10 1:0", Chains);
        Assert.True(quests.GetDailyQuest()[0].ClickGetReward());
        Assert.Equal("2:10 1:0", Chains);
        Win(10);
        Again();
        Assert.Equal("2:20 1:0", Chains);
        quests.GetDailyQuest()[0].ClickGetReward();
        Win(5);
        quests.GetDailyQuest()[0].ClickGetReward();
        Assert.Equal("1:0", Chains);

        foreach (var combo in new[] { -1, 0, 4, 5, 6 }) quests.AddItemNum(COMBO, combo);
        Assert.True(quests.HasQuestFinished());
        quests.GetDailyQuest()[0].ClickGetReward();
        Again();
        Assert.Equal("", Chains);
    }

    [Fact]
    public void ANewChainReachesWhoPlaysAlready()
    {
        WriteContent("config/Quests.json",
            """[[{"itemID":"1","itemType":1,"totalSubTaskCount":2,"reward":"0,5"}],[{"itemID":"1","itemType":4,"totalSubTaskCount":9,"reward":""}]]""");
        Again();
        Assert.Equal("1:0 1:0 1:0", Chains);
        quests.AddItemNum(BOUNS, 1);
        Again();
        Assert.Equal("1:0 1:0 1:1", Chains);
    }

    /// <summary>A new version puts one quest between those that are done, and one behind them.</summary>
    [Fact]
    public void AChainThatIsDoneGoesOnWithWhatIsNewInIt()
    {
        foreach (var wins in new[] { 10, 10, 5 })
        {
            Win(wins);
            quests.GetDailyQuest()[0].ClickGetReward();
        }
        Assert.Equal("1:0", Chains);
        var chain = new[] { 10, 20, 22, 25, 30 }
            .Select(static (aim, i) => $$"""{"itemID":"{{i + 1}}","itemType":1,"totalSubTaskCount":{{aim}},"reward":""}""");
        WriteContent("config/Quests.json", $"[[{string.Join(',', chain)}]]");
        Again();
        Assert.Equal("1:0 3:25", Chains);
        quests.GetDailyQuest()[1].ClickGetReward();
        Assert.Equal("1:0 5:25", Chains);
    }

    [Fact]
    public void EventsComeWithTheirLevelAndGoWithTheirTime()
    {
        Assert.Equal("", Events);
        (GameData.LevelData.UnlockedSubWorld, GameData.LevelData.UnlockedLevel) = (1, 2); // the fifteenth
        Win(1);
        Assert.Equal("0-123:0 1-124:0 2-125:0", Events);
        Win(2);
        Play(59 * 60, 10);
        Assert.Equal("0-123:2 1-124:2 2-125:2", Events);
        quests.GetCurrentItem()["1"].addSubTaskCount(1);
        Play(70, 1);
        Assert.Equal("0-124:0 1-124:3 2-123:0", Events);

        // Not even a clock that was set back lets a reward be taken twice.
        Wait(days: -1);
        var (done, coins) = (quests.GetCurrentItem()["1"], Coins);
        Assert.True(quests.ClaimEvent(done));
        Assert.False(quests.ClaimEvent(done));
        Assert.Equal(("0-124:0 1-125:0 2-123:0", coins + 20), (Events, Coins));
        Wait(days: 2);
        Play(2, 1);
        Assert.Equal("0-125:0 1-123:0 2-124:0", Events);
    }

    [Theory]
    [InlineData(true, "1:1 2:1", "1:1 1:0")]
    [InlineData(false, "1:0 2:0", "1:1 1:0")]
    public void TheServerSaysWhichKindsCount(bool daily, string dailyAfter, string chainsAfter)
    {
        GameData.SourceData!.DailyQuestShow = daily;
        quests.AddItemNum(LEVEL, 5);
        Assert.Equal((dailyAfter, chainsAfter), (Daily, Chains));
        GameData.SourceData = null;
        Win(1);
        Assert.Equal((dailyAfter, chainsAfter), (Daily, Chains));
    }

    private void Win(int levels)
    {
        for (var i = 0; i < levels; i++) quests.AddItemNum(LEVEL, 1);
    }

    private void Begin()
    {
        Stage.Persistent.Add(new Node()).Add<RewardUtils>();
        GameData.SourceData = new();
        quests = Stage.Persistent.Add(new Node()).Add<EventQuestManager>();
        PlayFrame();
    }

    private void Again()
    {
        RestartWithManagers();
        Begin();
    }

    /// <summary>The game is closed, and opened again so many days later.</summary>
    private void Wait(int days)
    {
        now = Stage.Clock.UtcNow.AddDays(days);
        Again();
    }

    private DateTimeOffset? now;

    protected override StageOptions Options => base.Options with { Now = now ?? base.Options.Now };

    private static void Play(float seconds, float step)
    {
        for (var left = seconds; left > 0; left -= step) PlayFrame(step);
    }
}
