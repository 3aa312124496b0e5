/*
 * Runs the game against its own service and damages one side or the other to see what the player
 * gets. Most tests ask for the server's time, since a single request shows whether the service
 * answers: a success reads as hours and minutes, anything else is the error text. Faults are set
 * per path on the running service. The tests of damaged or missing storage end the game, change
 * files in the data folder and start it again, in that order.
 */
using System.Collections.Concurrent;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>The game and its service in one process.</summary>
public class OwnServiceTests : GameTest
{
    private const string Time = "/api/glyphFair/checkCurTime";

    public OwnServiceTests()
    {
        StartGame();
        GoOnline();
    }

    private static GameService Service => ServiceConnection.LocalService!;

    /// <summary>
    /// Returns "HH:mm" on success and the error text otherwise, so callers tell them apart by
    /// pattern. Exactly one of the callbacks has to come, or the wait never succeeds.
    /// </summary>
    private static string AskTime()
    {
        string? told = null;
        XUtils.GetWebDateTime(time => told = $"{time:HH:mm}", error => told = error);
        // The answer must not come inside the call, even though the service is in the same
        // process.
        Assert.Null(told);
        PlayUntil(() => told is not null);
        return told!;
    }

    [Fact]
    public void NeedsNoNetwork() => Assert.Equal($"{Stage.Clock.Now:HH:mm}", AskTime());

    /// <summary>
    /// Tests receive the names and look the faults up themselves, which keeps the test cases plain
    /// strings.
    /// </summary>
    public static TheoryData<string> Names => [.. Ways.Keys];
    private static readonly Dictionary<string, Fault> Ways = new()
    {
        ["404"] = Fault.Status(404), ["500"] = Fault.Status(500), ["cut off"] = Fault.ConnectionReset, ["garbage"] = Fault.Garbage, ["silent"] = Fault.NoResponse,
    };

    [Theory, MemberData(nameof(Names))]
    public void WhateverGoesWrongTheAskerIsTold(string fault)
    {
        Service.Faults[Time] = Ways[fault];
        Assert.DoesNotMatch(@"^\d\d:\d\d$", AskTime());
        // Garbage is worth a line.
        Errors.Clear();
    }

    /// <summary>The game goes on without the answer, and nobody else could tell why something doesn't come.</summary>
    [Fact]
    public void WhatFailsThereIsSaidInAReleaseToo()
    {
        // The service may log from another thread while the game plays on.
        var said = new ConcurrentQueue<string>();
        Service.Add("GET", "/fails", static _ => throw new InvalidOperationException("on purpose"));
        Log.Written += Hear;
        var asked = Stage.Web.Send(new Request(ServiceConnection.Address + "/fails"));
        PlayUntil(() => asked.IsDone);
        // Unsubscribes before the check, so a failing assertion leaves no listener behind.
        Log.Written -= Hear;
        Assert.Contains(said, static line => line.StartsWith("GET /fails failed", StringComparison.Ordinal));

        void Hear(LogLevel level, string text, Exception? error)
        {
            if (level == LogLevel.Warning) said.Enqueue(text);
        }
    }

    /// <summary>Without that no tournament and no friend would ever come again.</summary>
    [Theory]
    [InlineData(0.5)]
    [InlineData(0.99)]
    public void DamagedDocumentsAreSetAsideAndThePlayerHearsItOnce(double whole)
    {
        // About 100,000 characters in all, so cutting off even the last hundredth takes more than
        // a few bytes.
        for (var i = 0; i < 100; i++) Service.Documents.Set($"some/{i}", new string('a', 1000));
        var file = Path.Combine(Stage.DataFolder, "service", "service.db");
        // The running game has to end before its database file can be cut; Told starts the next
        // one.
        Restart();
        using (var cut = File.OpenWrite(file)) cut.SetLength((long)(cut.Length * whole));
        Assert.Equal(1, Told());
        // The damaged database is moved to a numbered folder beside the new one, not deleted.
        Assert.True(File.Exists(Path.Combine(Stage.DataFolder, "service-damaged-1", "service.db")));
        Restart();
        // The next start finds a sound database and has nothing to say.
        Assert.Equal(0, Told());

        // Starts the game, makes sure that the service answers, and counts the dialogs with an
        // "Ok" button by closing one after another. No such dialog gives 0.
        static int Told()
        {
            StartGame(prepare: static () => Stage.Web.Offline = false);
            Assert.Matches(@"^\d\d:\d\d$", AskTime());
            PlayFor(1);
            var told = 0;
            for (; DialogController.instance!.current is { } dialog && dialog.Node.FindDeep("Ok") is { } ok; told++)
            {
                Tap(ok);
                PlayFor(1);
            }
            return told;
        }
    }

    /// <summary>As on a disk that was full at the start.</summary>
    [Fact]
    public void AServiceThatCouldNotOpenIsThereAsSoonAsItCan()
    {
        var folder = Path.Combine(Stage.DataFolder, "service");
        // What a worker hands back as the game ends would still open it.
        Stage.Web.Offline = true;
        Restart();
        // A plain file where the folder belongs keeps the service from opening.
        File.WriteAllText(folder, "");
        StartGame(prepare: static () => Stage.Web.Offline = false);
        Assert.DoesNotMatch(@"^\d\d:\d\d$", AskTime());
        File.Delete(folder);
        // There may still be no room for the memory through which programs share its documents.
        Directory.CreateDirectory(Path.Combine(folder, "service.db-shm"));
        // No restart in between: the same game gets its answer once the obstacle is gone.
        Assert.Matches(@"^\d\d:\d\d$", AskTime());
    }

    [Fact]
    public void ThisWeeksAndTheNextOnesActivitiesCome()
    {
        var activities = AppFacade.Instance.GetDataManager.CurrentActivityData;
        activities.ServerTimeSynchroed = true;
        (AppFacade.Instance.GetDataManager.LevelData.UnlockedWorld, AppFacade.Instance.GetDataManager.LevelData.UnlockedLevel) = (1, 0);
        ActivityConfigLoader.Load(Enum.GetValues<ActivityEnum>());
        PlayUntil(() => activities.ActivityData.activitys.Count > 0);
        // The range runs from this week's Monday to 14 days later, which covers both weeks. An
        // activity without a start would throw.
        var monday = Segments.GetMonday(Stage.Clock.UtcNow.DateTime);
        Assert.All(activities.ActivityData.activitys.Values, activity => Assert.InRange(activity.Start!.Value.UtcDateTime, monday, monday.AddDays(14)));
    }

    [Fact]
    public void AFoundWordIsExplained()
    {
        DictionaryDialog.Open(DialogType.DictionaryDialog, ["TEA"]);
        var text = DialogController.instance!.current!.Node.FindDeep("Text_Des_1") as Label;
        // The label stays empty until the service has answered.
        PlayUntil(() => text!.Text != "");
        // The word was passed in capitals but is shown in small letters.
        Assert.StartsWith("<size=40> </size>\n<size=40>tea</size>\n<size=16> </size>\n<size=34>1. (noun)", text!.Text);
        Assert.EndsWith("powered by WordNet\n</color></size>", text.Text);
    }

    [Fact]
    public void WithoutAnAnswerTheDictionarySaysSo()
    {
        // An unreadable answer and valid JSON without content must both lead to the same message.
        foreach (var fault in new[] { Fault.Garbage, Fault.RespondWith("{}") })
        {
            Service.Faults[""] = fault;
            DictionaryDialog.Open(DialogType.DictionaryListDialog, ["TEA", "EAT"]);
            var text = DialogController.instance!.current!.Node.FindDeep("Text_Des_1") as Label;
            PlayUntil(() => text!.Text != "");
            Assert.Equal("respone code -102", text!.Text);
            // The next round needs a fresh dialog, as its label would otherwise still hold this
            // text.
            DialogController.instance.CloseCurrentDialog();
            PlayFor(1);
        }
        Service.Faults[""] = Fault.NoResponse;
        DictionaryDialog.Open(DialogType.DictionaryDialog, ["TEA"]);
        // With no answer at all the dialog doesn't wait forever: after 31 seconds it has closed by
        // itself.
        PlayFor(31);
        Assert.Null(DialogController.instance!.current);
    }
}
