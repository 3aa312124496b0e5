/*
 * Runs the quest manager without panels, on small quest files that the constructor writes. Three
 * kinds of quests are kept apart: daily quests, of which two are active at a time, chains, in
 * which each claimed quest makes room for the next, and events in slots, which expire. Most tests
 * raise progress with AddItemNum, claim, restart and then compare the lists as short strings of
 * ids and progress. A restart creates a new manager, so what is still there afterwards must have
 * been stored. RestartAfter also moves the clock through the now field, which Options reads.
 */
using static Quillet.Game.Const.EventQuestType;

namespace Quillet.Tests.LiveOps;

/// <summary>Daily quests, chains of quests, and events: progress, rewards and successors, also with restarts and changed clocks.</summary>
public sealed class QuestTests : DataTest
{
    /// <summary>A quest to win three levels. Its id has to be inserted in place of the #.</summary>
    private const string WinThreeLevels = """{"itemID":"#","itemType":1,"totalSubTaskCount":3,"reward":"0,20"}""";

    /// <summary>
    /// AddManagers sets this anew at each restart. Quests taken from the earlier manager shouldn't
    /// be used after that.
    /// </summary>
    private EventQuestManager quests = null!;

    public QuestTests()
    {
        // There are two chains: one for 10, 20 and 25 won levels, and one for two combos with
        // ComboName 5. The ids leave out 3, which a later test fills in.
        WriteContent("config/Quests.json", """
            [[{"itemID":"1","itemType":1,"totalSubTaskCount":10,"reward":"0,5"},{"itemID":"2","itemType":1,"totalSubTaskCount":20,"reward":""},
              {"itemID":"4","itemType":1,"totalSubTaskCount":25,"reward":""}],
             [{"itemID":"1","itemType":2,"ComboName":5,"totalSubTaskCount":2,"reward":""}]]
            """);
        WriteContent("config/DailyQuestEasy.json", $"[{string.Join(',', Enumerable.Range(1, 7).Select(static id => WinThreeLevels.Replace("#", $"{id}")))}]");
        // The template has a single closing brace, so replacing it appends the CD to the object.
        // The CD is in minutes: 60 lets an event last an hour.
        var events = new[] { 123, 124, 125 }.Select(static id => $"\"{id}\":{WinThreeLevels.Replace("#", $"{id}").Replace("}", ",\"CD\":60}")}");
        WriteContent("config/EventEasy.json", $"{{{string.Join(',', events)}}}");
        AddManagers();
    }

    private int Coins => Player.CurrencyData.CurrentBalance;

    /// <summary>The active daily quests, each as "id:progress".</summary>
    private string Daily => Describe(quests.GetCurrentDailyQuest());

    /// <summary>The active quest of each chain, as "id:progress".</summary>
    private string Chains => Describe(quests.GetDailyQuest());

    /// <summary>The active events, each as "slot-id:progress".</summary>
    private string Events =>
        string.Join(' ', quests.GetCurrentItem().Select(static slot => $"{slot.Key}-{slot.Value.itemID}:{slot.Value.CurrentSubTaskFinishCount}"));

    [Fact]
    public void AtMostTwoDailyQuestsAreActiveAndEachIsPaidOnce()
    {
        Assert.Equal("1:0 2:0", Daily);
        WinLevels(2);
        // A visit of the map on the same day adds nothing.
        quests.GoToMapScene();
        Assert.Equal("1:2 2:2", Daily);

        RestartAfter(days: 1);
        // The new quests wait until there is room on the list, also after another restart.
        RestartGame();
        WinLevels(1);
        var first = quests.GetCurrentDailyQuest()[0];
        var coins = Coins;
        Assert.True(first.ClickGetReward());
        // Claiming quest 1 frees a place, and quest 3 of the new day moves up into it with no
        // progress.
        Assert.Equal("2:3 3:0", Daily);
        Assert.Equal(coins + 20, Coins);

        // More clicks pay nothing, and a restart doesn't bring the quest back.
        for (var i = 0; i < 4; i++) Assert.False(first.ClickGetReward());
        RestartGame();
        Assert.Equal("2:3 3:0", Daily);
        Assert.Equal(coins + 20, Coins);

        // There are two daily quests at most, and none of them twice.
        for (var day = 0; day < 5; day++)
        {
            RestartAfter(days: 1);
            WinLevels(3);
            foreach (var quest in quests.GetCurrentDailyQuest().ToList()) quest.ClickGetReward();
        }
        Assert.Equal("", Daily);
        // The list is empty by now, so the last term is 0 and the balance has grown by 7 * 20 =
        // 140: each of the seven quests was paid once.
        Assert.Equal(coins + 7 * 20, Coins + quests.GetCurrentDailyQuest().Count * 20);
    }

    [Fact]
    public void SettingTheClockBackAddsNoQuests()
    {
        RestartAfter(days: -1);
        WinLevels(3);
        quests.GetCurrentDailyQuest()[0].ClickGetReward();
        Assert.Equal("2:3", Daily);
        // This is the day of the first start again, whose quests were already given out. Only the
        // day after brings quest 3.
        RestartAfter(days: 1);
        Assert.Equal("2:3", Daily);
        RestartAfter(days: 1);
        Assert.Equal("2:3 3:0", Daily);
    }

    [Fact]
    public void ClockThatWasAYearAheadDelaysNewQuestsByADay()
    {
        RestartAfter(days: 365);
        // The jump ahead has brought quests 3 and 4. They are completed below with the first two,
        // so the next day continues with 5 and 6 and doesn't wait for a year.
        RestartAfter(days: -365);
        CompleteDailyQuests();
        RestartAfter(days: 1);
        Assert.Equal("5:0 6:0", Daily);
    }

    [Fact]
    public void NewQuestsComeWithTheFirstVisitOfTheMapOnTheNextDay()
    {
        CompleteDailyQuests();
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        quests.GoToMapScene();
        Assert.Equal("3:0 4:0", Daily);
    }

    [Fact]
    public void NextQuestOfAChainKeepsTheProgress()
    {
        WinLevels(12);
        // Progress stops at the target: 12 wins count as 10, and the next quest starts from 10
        // too.
        Assert.Equal("1:10 1:0", Chains);
        Assert.True(quests.GetDailyQuest()[0].ClickGetReward());
        Assert.Equal("2:10 1:0", Chains);

        WinLevels(10);
        RestartGame();
        Assert.Equal("2:20 1:0", Chains);
        quests.GetDailyQuest()[0].ClickGetReward();
        WinLevels(5);
        quests.GetDailyQuest()[0].ClickGetReward();
        // The quest for 25 wins was the last of its chain, so only the chain of combos is left.
        Assert.Equal("1:0", Chains);

        foreach (var combo in new[] { -1, 0, 4, 5, 6 }) quests.AddItemNum(COMBO, combo);
        Assert.True(quests.HasQuestFinished());
        quests.GetDailyQuest()[0].ClickGetReward();
        RestartGame();
        Assert.Equal("", Chains);
    }

    [Fact]
    public void NewChainsAreAddedForExistingPlayers()
    {
        WriteContent("config/Quests.json",
            """[[{"itemID":"1","itemType":1,"totalSubTaskCount":2,"reward":"0,5"}],[{"itemID":"1","itemType":4,"totalSubTaskCount":9,"reward":""}]]""");
        RestartGame();
        // The file's second chain has another item type than the stored second one. It is added as
        // a third, and the stored quest of combos stays although the file no longer has it.
        Assert.Equal("1:0 1:0 1:0", Chains);
        quests.AddItemNum(BOUNS, 1);
        RestartGame();
        Assert.Equal("1:0 1:0 1:1", Chains);
    }

    /// <summary>The player does one half of everything, restarts the game, and does the other half.</summary>
    [Fact]
    public void EachQuestCountsItsActionAndPaysItsReward()
    {
        // The player already has a quest of the first chain, but it was stored without a reward.
        WriteContent("config/Quests.json", """
            [[{"itemID":"1","itemType":2,"ComboName":5,"totalSubTaskCount":2,"reward":"0,5"}],
             [{"itemID":"1","itemType":2,"ComboName":0,"totalSubTaskCount":2,"reward":"0,10"}],
             [{"itemID":"1","itemType":3,"totalSubTaskCount":90,"reward":"0,20|6,1"}],
             [{"itemID":"1","itemType":4,"totalSubTaskCount":2,"reward":"0,30"}],
             [{"itemID":"1","itemType":0,"totalSubTaskCount":80,"reward":"0,40"}],
             [{"itemID":"1","itemType":5,"totalSubTaskCount":2,"reward":"0,50"}]]
            """);
        WriteContent("config/EventEasy.json", """
            {"123":{"itemID":"123","itemType":0,"totalSubTaskCount":80,"CD":60,"reward":"0,60"},
             "124":{"itemID":"124","itemType":4,"totalSubTaskCount":2,"CD":60,"reward":"0,70|1,1"},
             "125":{"itemID":"125","itemType":5,"totalSubTaskCount":6,"CD":60,"reward":"0,80"}}
            """);
        // Events start at level 15.
        Player.LevelData.UnlockedSubWorld = 1;
        Player.LevelData.UnlockedLevel = 5;
        RestartGame();
        DoHalf();
        Assert.False(quests.HasQuestFinished());
        RestartGame();
        DoHalf();

        // The balance is read after both halves, so the coins credited in DoHalf don't count as
        // rewards.
        var coins = Coins;
        foreach (var quest in quests.GetDailyQuest().ToList()) quest.ClickGetReward();
        foreach (var quest in quests.GetCurrentItem().Values.ToList()) quests.ClaimEvent(quest);
        RestartGame();
        Assert.Equal(coins + 5 + 10 + 20 + 30 + 40 + 50 + 60 + 70 + 80, Coins);
        // The entries "6,1" and "1,1" each give one hint, of different kinds.
        Assert.Equal((1, 1), (Player.SkillData.NormalHintRemainCount, Player.SkillData.SpecificHintRemainCount));

        void DoHalf()
        {
            quests.AddItemNum(COMBO, 0);
            quests.AddItemNum(COMBO, 5);
            // The amounts are halves of the targets: 45 of 90 for the score, 40 of 80 for coins,
            // and 3 of 6 for the event of invited friends.
            quests.AddItemNum(SCORE, 45);
            quests.AddItemNum(BOUNS, 1);
            Player.CurrencyData.CreditBalance(40);
            quests.AddItemNum(INVITEDFRIENDS, 3);
        }
    }

    /// <summary>A new version inserts a quest between the completed ones of a chain, and adds one at its end.</summary>
    [Fact]
    public void CompletedChainContinuesWithNewQuests()
    {
        foreach (var wins in new[] { 10, 10, 5 })
        {
            WinLevels(wins);
            quests.GetDailyQuest()[0].ClickGetReward();
        }
        Assert.Equal("1:0", Chains);
        // The ids are numbered anew from 1 to 5. The new quest for 22 wins gets id 3, the old one
        // for 25 keeps id 4, and the one for 30 is added as 5.
        var chain = new[] { 10, 20, 22, 25, 30 }
            .Select(static (target, i) => $$"""{"itemID":"{{i + 1}}","itemType":1,"totalSubTaskCount":{{target}},"reward":""}""");
        WriteContent("config/Quests.json", $"[[{string.Join(',', chain)}]]");
        RestartGame();
        // The chain comes back behind the other one, with all 25 wins, though quest 3 needs just
        // 22.
        Assert.Equal("1:0 3:25", Chains);
        quests.GetDailyQuest()[1].ClickGetReward();
        // Quest 4 was claimed before the update, so it's skipped.
        Assert.Equal("1:0 5:25", Chains);
    }

    [Fact]
    public void EventsStartWithTheirLevelAndExpire()
    {
        Assert.Equal("", Events);
        // Events start at level 15.
        Player.LevelData.UnlockedSubWorld = 1;
        Player.LevelData.UnlockedLevel = 2;
        WinLevels(1);
        // The win that makes the events appear doesn't count for them yet.
        Assert.Equal("0-123:0 1-124:0 2-125:0", Events);

        WinLevels(2);
        Play(59 * 60, 10);
        Assert.Equal("0-123:2 1-124:2 2-125:2", Events);
        quests.GetCurrentItem()["1"].addSubTaskCount(1);
        Play(70, 1);
        // The hour is over. Slots 0 and 2 move on to their next event with no progress, while the
        // finished event in slot 1 stays until it's claimed.
        Assert.Equal("0-124:0 1-124:3 2-123:0", Events);

        // A reward is paid once, even if the clock was set back.
        RestartAfter(days: -1);
        var finishedEvent = quests.GetCurrentItem()["1"];
        var coins = Coins;
        Assert.True(quests.ClaimEvent(finishedEvent));
        Assert.False(quests.ClaimEvent(finishedEvent));
        Assert.Equal("0-124:0 1-125:0 2-123:0", Events);
        Assert.Equal(coins + 20, Coins);

        RestartAfter(days: 2);
        Play(2, 1);
        // Each slot moves on by one event only, even though two days have passed.
        Assert.Equal("0-125:0 1-123:0 2-124:0", Events);

        // After its last event, each list starts again.
        RestartAfter(days: 2);
        Play(2, 1);
        Assert.Equal("0-123:0 1-124:0 2-125:0", Events);
    }

    [Fact]
    public void EventsOfTheServiceComeWithTheNextStart()
    {
        // The bar separates slots and the comma the events that follow each other in a slot. Slot
        // 0 gets 125, slot 1 gets 124 and later 123, and there is no slot 2.
        Player.SourceData!.ItemQueue = "125|124,123";
        EventDispatcher.TriggerEvent(GlobalEvents.LoadServerJson);
        // Events start at level 15.
        Player.LevelData.UnlockedSubWorld = 1;
        Player.LevelData.UnlockedLevel = 3;
        // The restart replaces SourceData with an empty one, so the queue must have been stored
        // when the event was triggered.
        RestartGame();
        Assert.Equal("0-125:0 1-124:0", Events);
    }

    [Theory]
    [InlineData(true, "1:1 2:1", "1:1 1:0")]
    [InlineData(false, "1:0 2:0", "1:1 1:0")]
    public void ConfigurationDecidesWhichQuestsCount(bool countsDailyQuests, string dailyAfter, string chainsAfter)
    {
        Player.SourceData!.DailyQuestShow = countsDailyQuests;
        // One call counts as one won level, even with 5 as its number.
        quests.AddItemNum(LEVEL, 5);
        Assert.Equal(dailyAfter, Daily);
        Assert.Equal(chainsAfter, Chains);
        // Without any configuration neither daily quests nor chains count.
        Player.SourceData = null;
        WinLevels(1);
        Assert.Equal(dailyAfter, Daily);
        Assert.Equal(chainsAfter, Chains);
    }

    private static string Describe(IEnumerable<QuestItem> quests) =>
        string.Join(' ', quests.Select(static quest => $"{quest.itemID}:{quest.CurrentSubTaskFinishCount}"));

    private void WinLevels(int levels)
    {
        // Each win needs its own call, as a greater number in a single call wouldn't count as more
        // wins.
        for (var i = 0; i < levels; i++) quests.AddItemNum(LEVEL, 1);
    }

    /// <summary>Completes all daily quests, and those that take their place.</summary>
    private void CompleteDailyQuests()
    {
        // The condition also claims the first quest. The loop ends when the list is empty or a
        // claim fails, and the check below tells which it was.
        WinLevels(3);
        while (quests.GetCurrentDailyQuest() is [var quest, ..] && quest.ClickGetReward()) WinLevels(3);
        Assert.Equal("", Daily);
    }

    private void AddManagers()
    {
        Stage.Persistent.Add(new Node()).Add<RewardUtils>();
        Player.SourceData = new();
        // The manager is added last, when RewardUtils and SourceData are already there.
        quests = Stage.Persistent.Add(new Node()).Add<EventQuestManager>();
        PlayFrame();
    }

    private void RestartGame()
    {
        RestartWithManagers();
        AddManagers();
    }

    /// <summary>Closes the game, and starts it so many days later; earlier if negative.</summary>
    private void RestartAfter(int days)
    {
        // The new time is reckoned from the running game's clock, so it has to be read before the
        // restart.
        now = Stage.Clock.UtcNow.AddDays(days);
        RestartGame();
    }

    /// <summary>
    /// Null until RestartAfter is first called; the base options' time applies until then. Later
    /// plain restarts begin at this same moment again.
    /// </summary>
    private DateTimeOffset? now;

    protected override StageOptions Options => base.Options with { Now = now ?? base.Options.Now };

    private static void Play(float seconds, float step)
    {
        // Large steps keep long waits short: 59 minutes in steps of 10 s take 354 frames.
        for (var left = seconds; left > 0; left -= step) PlayFrame(step);
    }
}
