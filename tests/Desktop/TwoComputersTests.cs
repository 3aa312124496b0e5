using System.Reflection;
using System.Runtime.Loader;
using Newtonsoft.Json.Linq;
using Quillet.Desktop.Robots;
using Quillet.Service;
using Seat = System.Func<int, string, Quillet.Service.SyncData?, (string Words, Quillet.Service.SyncData Game)>;

namespace Quillet.Tests.Desktop;

/// <summary>For five days, a player switches between a desktop computer and a laptop without closing either game.</summary>
public sealed class TwoComputersTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quillet-computers-").FullName;

    [Fact]
    public void EachComputerContinuesTheOthersGame()
    {
        Func<DateTimeOffset> now = static () => default;
        using var service = new GameService(new() { ContentFolder = Path.Combine(Content.ContentTests.Root, "content", "service"), Now = () => now() });
        var (prizes, words, last) = (new Dictionary<string, int>(), "", default(SyncData));
        var computers = new[] { "desk", "laptop" }.ToDictionary(static name => name, name => Open(name, service, prizes));
        try
        {
            foreach (var (number, visit) in CommuterRobot.Visits.Index())
            {
                (now, var play, _) = computers[visit.At];
                (words, last) = play(number, words, last);
            }
        }
        finally
        {
            foreach (var (_, _, close) in computers.Values) close();
        }
        Assert.Equal((5, 2, 1), (last!.DailySignClaimCount, last.Purchases.Count, prizes["tournament"]));
    }

    /// <summary>
    /// Opens a game in its own copy of the program's assemblies. The game keeps its state in static members, so there can be only one per copy.
    /// </summary>
    private (Func<DateTimeOffset> Now, Seat Play, Action Close) Open(string computer, GameService service, Dictionary<string, int> prizes) =>
        ((Func<DateTimeOffset>, Seat, Action))new Copy(computer).LoadFromAssemblyPath(typeof(CommuterRobot).Assembly.Location)
            .GetType(typeof(CommuterRobot).FullName!)!.GetMethod(nameof(CommuterRobot.Open))!
            .Invoke(null, [Path.Combine(folder, computer), service, prizes])!;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>Loads a copy of the game. All other assemblies, such as the service, are shared.</summary>
    private sealed class Copy(string name) : AssemblyLoadContext(name)
    {
        protected override Assembly? Load(AssemblyName assembly)
        {
            if (assembly.Name is not ("Quillet.Desktop" or "Quillet.Game" or "Quillet.Engine")) return null;
            var original = Default.LoadFromAssemblyName(assembly);
            var file = File.ReadAllBytes(original.Location);
            // Patches find the game's methods by the id of its module. The copy gets a new id, or patches in later tests would change the copy.
            var id = file.AsSpan().IndexOf(original.ManifestModule.ModuleVersionId.ToByteArray());
            Guid.NewGuid().TryWriteBytes(file.AsSpan(id));
            return LoadFromStream(new MemoryStream(file));
        }
    }
}

/// <summary>
/// Plays on one of the two computers whenever the player is there. The game must offer the other saved game if that is ahead or has more coins or
/// hints, and only then. Whichever game the player continues must be complete.
/// </summary>
/// <param name="prizes">How often each prize was paid, on both computers together.</param>
internal sealed class CommuterRobot(Dictionary<string, int> prizes) : MonthRobot(OtherGames.DailyGame)
{
    private const int Level = 80;
    private const string Pack = "quillet.coins.1", BuysPack = "buys", GetsHints = "gets";

    /// <summary>
    /// When and where the player plays, and what happens at the end of each visit. Day 1 is a Friday, and a tournament ends on Sunday evening.
    /// </summary>
    public static readonly (int Day, double Hour, string At, int Levels, string Then)[] Visits =
    [
        (1, 9, "desk", 2, ""), (1, 20, "laptop", 2, ""), (1, 20.5, "desk", 0, ""),
        (2, 9, "desk", 2, BuysPack), (2, 20, "laptop", 2, ""), (2, 20.3, "desk", 0, GetsHints), (2, 20.6, "laptop", 0, ""),
        (3, 9, "laptop", 2, ""), (3, 21, "desk", 1, ""), (3, 21.5, "laptop", 1, ""),
        (4, 9, "desk", 0, GetsHints), (4, 20, "laptop", 0, BuysPack),
        (5, 9, "laptop", 1, ""), (5, 20, "desk", 0, ""), (5, 20.5, "laptop", 0, ""), (5, 21, "desk", 0, ""),
    ];

    private static readonly DateTimeOffset begin = new(2026, 3, 6, 0, 0, 0, TimeSpan.Zero);

    private int visit;
    private string words = "";
    private SyncData? other;
    private bool isAway;

    protected override int LevelsPerDay => Visits[visit].Levels;

    private static DataSyncManager Saves => AppFacade.Instance.GetDataSyncManager;

    /// <summary>Starts a game. Returns functions that read its clock, play a visit, and close the game.</summary>
    public static (Func<DateTimeOffset>, Seat, Action) Open(string data, GameService service, Dictionary<string, int> prizes)
    {
        // The seeds differ, so that the computers create different ids.
        Stage.Open(new() { DataFolder = data, IsHeadless = true, Seed = data[^1], Now = begin });
        Stage.Clock.TimeZone = TimeZoneInfo.Utc;
        Stage.Web.IsOffline = false;
        Stage.Web.Serve("common.invalid", service.Send);
        Boot.Start(service: "http://common.invalid");
        return (static () => Stage.Clock.UtcNow, new CommuterRobot(prizes).PlayVisit, Stage.Close);
    }

    /// <param name="words">The passphrase for the second computer.</param>
    /// <param name="other">The game of the other computer when the player left it.</param>
    private (string, SyncData) PlayVisit(int visit, string words, SyncData? other)
    {
        this.visit = visit;
        this.words = words;
        this.other = other;
        isAway = false;
        Stage.Clock.SkipAhead(begin.AddDays(Visits[visit].Day - 1).AddHours(Visits[visit].Hour) - Stage.Clock.UtcNow);
        Assert.Null(PlayHeadless(IsVisitOver));
        return (this.words, DataSyncManager.GetLocalSyncData());
    }

    /// <summary>
    /// Returns whether the visit is over. Robots play so fast that the next win could come before the service has responded to the last one, so
    /// this waits for the response without letting time pass in the game.
    /// </summary>
    private bool IsVisitOver()
    {
        while (Saves is { HasPendingRequests: true })
        {
            Stage.Update(0);
            Stage.EndFrame();
        }
        return isAway;
    }

    protected override IEnumerator<Wait> PlayUntilClosed()
    {
        yield return Wait.For(other is null ? SignIn() : Join());
        while (true)
        {
            yield return Wait.For(PlayAndLeave());
            isAway = true;
            yield return Wait.Frame;
            yield return Wait.For(ComeBack());
        }
    }

    private IEnumerator<Wait> SignIn()
    {
        yield return Wait.For(StartAtLevel(Level));
        AppFacade.Instance.GetFaceBookManager.OnLoginClick(new("Ann", "avatar_2"));
        yield return Wait.For(TapByName("Collect"));
        ServiceClient.Send<Passphrase>(ComputerPaths.NewPassphrase, new { }, answer => words = answer!.Text!);
        yield return Wait.For(Expect("five words", () => words != ""));
    }

    private IEnumerator<Wait> Join()
    {
        yield return Wait.For(EnterNewestLevel());
        DialogController.Instance!.Open(new JoinDialog());
        yield return Wait.Seconds(1);
        CurrentDialog!.Node.FindDeep<TextField>()!.Text = words;
        yield return Wait.For(TapByName("Join"));
        yield return Wait.For(Expect("the other game",
            () => Player.LevelData.CurrentAbsUnlockLevel == other!.ClassicAbsUnlockedLevel() && !DataSyncManager.IsChoosing));
        Compare(other!);
    }

    private IEnumerator<Wait> PlayAndLeave()
    {
        // The statistics must not count what was earned on the other computer.
        UPlayerPrefs.DeleteKey(DayStatistics.StoreKey);
        day = DayStatistics.ResumeOrStart();
        playedToday.Clear();
        yield return Wait.For(PlayDay());
        if (Visits[visit].Then == BuysPack) yield return Wait.For(Buy(Pack));
        if (Visits[visit].Then == GetsHints) Prize.Give(PropStatisticsData.RewardLocation.quest, new Prize(PrizeKind.NormalHints, 3));
        day.StopRecording();
        foreach (var (from, times) in day.RewardCounts) prizes[from] = prizes.GetValueOrDefault(from) + times;
        if (day.DialogCounts.ContainsKey("TipSyncDataChoose")) Fail($"{Stage.Clock.Now}: asked once more");
        // The game has a few seconds until the player leaves.
        yield return Wait.Seconds(3);
        yield return Wait.For(Expect("the service's answer", static () => !Saves.HasPendingRequests));
    }

    private IEnumerator<Wait> ComeBack()
    {
        var own = DataSyncManager.GetLocalSyncData();
        var returnTime = Stage.Clock.UtcNow.ToUnixTimeSeconds();
        own.MergePurchases(other!.Purchases);
        yield return Wait.For(Expect("the service's answer", () => !Saves.HasPendingRequests && Saves.LastSyncData?.SyncDateTime >= returnTime));
        var hasMore = other.Coin > own.Coin || other.Hint1 > own.Hint1 || other.Hint2 > own.Hint2 || other.Hint3 > own.Hint3;
        var shouldAsk = other.IsAheadOf(own) || (hasMore && !own.IsAheadOf(other));
        Print($"{Stage.Clock.Now:yyyy-MM-dd HH:mm} {Visits[visit].At,-6} at level {own.ClassicAbsUnlockedLevel()}, "
            + $"the other one at {other.ClassicAbsUnlockedLevel()}{(shouldAsk ? ", and goes on there" : "")}");
        if (Saves.HasPendingChoice != shouldAsk) Fail($"{Stage.Clock.Now}: {(shouldAsk ? "not asked" : "asked without a reason")}");
        if (shouldAsk) yield return Wait.For(ChooseOtherGame());
        Compare(shouldAsk ? other : own);
    }

    private IEnumerator<Wait> ChooseOtherGame()
    {
        var longest = TimeoutClock + 30;
        while (CurrentDialog is not TipSyncDataChooseDialog)
        {
            if (TimeoutClock > longest) Fail($"{Stage.Clock.Now}: nobody asks on the map");
            FailIfStuck();
            yield return Wait.For(MakeMove());
            yield return Wait.Seconds(MoveDelay);
            ExpectPopupsAgain();
        }
        foreach (var answer in (string[])["Compare", "UseWeb", "Confirm"])
        {
            yield return Wait.Seconds(1);
            yield return Wait.For(TapByName(answer));
        }
        yield return Wait.For(Expect("the title", static () => !DataSyncManager.IsChoosing && Stage.Scenes.Active == SceneNames.Login));
    }

    private void Compare(SyncData expected)
    {
        var (before, now) = (JObject.FromObject(expected), JObject.FromObject(DataSyncManager.GetLocalSyncData()));
        foreach (var (name, value) in before)
            if (name is not ("DeviceId" or "SyncDateTime" or "Heard") && !JToken.DeepEquals(value, now[name]))
                Fail($"{Stage.Clock.Now}: {name} was {value}, and is {now[name]}");
    }

    /// <summary>Prints nothing, since <see cref="ComeBack"/> already prints a line.</summary>
    protected override IEnumerator<Wait> PrintDay(DayStatistics day)
    {
        yield break;
    }
}
