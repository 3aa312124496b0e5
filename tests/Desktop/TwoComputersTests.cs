using System.Reflection;
using System.Runtime.Loader;
using Newtonsoft.Json.Linq;
using Quillet.Desktop.Robots;
using Quillet.Service;
using Seat = System.Func<int, string, Quillet.Service.SyncData?, (string Words, Quillet.Service.SyncData Game)>;

namespace Quillet.Tests.Desktop;

/// <summary>A player goes from a desk to a laptop and back for five days, and closes neither game.</summary>
public sealed class TwoComputersTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quillet-computers-").FullName;

    [Fact]
    public void EachGoesOnWhereTheOtherStopped()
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

    /// <summary>A process plays one game. A second copy of the program in it has statics of its own, and so a game of its own.</summary>
    private (Func<DateTimeOffset> Now, Seat Play, Action Close) Open(string computer, GameService service, Dictionary<string, int> prizes) =>
        ((Func<DateTimeOffset>, Seat, Action))new Copy(computer).LoadFromAssemblyPath(typeof(CommuterRobot).Assembly.Location)
            .GetType(typeof(CommuterRobot).FullName!)!.GetMethod(nameof(CommuterRobot.Open))!
            .Invoke(null, [Path.Combine(folder, computer), service, prizes])!;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>All else is shared, such as the service.</summary>
    private sealed class Copy(string name) : AssemblyLoadContext(name)
    {
        protected override Assembly? Load(AssemblyName assembly)
        {
            if (assembly.Name is not ("Quillet.Desktop" or "Quillet.Game" or "Quillet.Engine")) return null;
            var original = Default.LoadFromAssemblyName(assembly);
            var file = File.ReadAllBytes(original.Location);
            // Patches look for the game's methods by this id, and would find those of the copy, also in later tests.
            var id = file.AsSpan().IndexOf(original.ManifestModule.ModuleVersionId.ToByteArray());
            Guid.NewGuid().TryWriteBytes(file.AsSpan(id));
            return LoadFromStream(new MemoryStream(file));
        }
    }
}

/// <summary>
/// Plays at one of the two whenever the player is there. They are asked about the other game when that has come further, or has got something, and
/// never else; what they go on with is all there.
/// </summary>
/// <param name="prizes">How often each was paid, on both together.</param>
internal sealed class CommuterRobot(Dictionary<string, int> prizes) : MonthRobot(Puzzle)
{
    private const int Level = 80;
    private const string Pack = "quillet.coins.1", Buys = "buys", Gets = "gets";

    /// <summary>From a Friday on. On Sunday evening a tournament ends.</summary>
    public static readonly (int Day, double Hour, string At, int Levels, string Then)[] Visits =
    [
        (1, 9, "desk", 2, ""), (1, 20, "laptop", 2, ""), (1, 20.5, "desk", 0, ""),
        (2, 9, "desk", 2, Buys), (2, 20, "laptop", 2, ""), (2, 20.3, "desk", 0, Gets), (2, 20.6, "laptop", 0, ""),
        (3, 9, "laptop", 2, ""), (3, 21, "desk", 1, ""), (3, 21.5, "laptop", 1, ""),
        (4, 9, "desk", 0, Gets), (4, 20, "laptop", 0, Buys),
        (5, 9, "laptop", 1, ""), (5, 20, "desk", 0, ""), (5, 20.5, "laptop", 0, ""), (5, 21, "desk", 0, ""),
    ];

    private static readonly DateTimeOffset begin = new(2026, 3, 6, 0, 0, 0, TimeSpan.Zero);

    private int visit;
    private string words = "";
    private SyncData? other;
    private bool isAway;

    protected override int LevelsADay => Visits[visit].Levels;

    private static DataSyncManager Saves => AppFacade.Instance.GetDataSyncManager;

    /// <summary>Starts the game there. Handed over are its clock, a way to sit down and play, and one to close it in the end.</summary>
    public static (Func<DateTimeOffset>, Seat, Action) Open(string data, GameService service, Dictionary<string, int> prizes)
    {
        // Two computers don't draw the same ids.
        Stage.Open(new() { DataFolder = data, Headless = true, Seed = data[^1], Now = begin });
        Stage.Clock.Zone = TimeZoneInfo.Utc;
        Stage.Web.Offline = false;
        Stage.Web.Serve("common.invalid", service.Send);
        Boot.Start(service: "http://common.invalid");
        return (static () => Stage.Clock.UtcNow, new CommuterRobot(prizes).Sit, Stage.Close);
    }

    /// <param name="words">Those that let the second computer in.</param>
    /// <param name="other">What the other computer had when the player left it.</param>
    private (string, SyncData) Sit(int visit, string words, SyncData? other)
    {
        (this.visit, this.words, this.other, isAway) = (visit, words, other, false);
        Stage.Clock.SkipAhead(begin.AddDays(Visits[visit].Day - 1).AddHours(Visits[visit].Hour) - Stage.Clock.UtcNow);
        Assert.Null(PlayHeadless(Rests));
        return (this.words, DataSyncManager.GetLocalSyncData());
    }

    /// <summary>Played so fast, the next win could be told before the last one has been heard. So no time passes until it has.</summary>
    private bool Rests()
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
            yield return Wait.For(Visit());
            isAway = true;
            yield return Wait.Frame;
            yield return Wait.For(Return());
        }
    }

    private IEnumerator<Wait> SignIn()
    {
        yield return Wait.For(EnterLevel(Level));
        AppFacade.Instance.GetFaceBookManager.OnLoginClick(new("Ann", "avatar_2"));
        yield return Wait.For(TapByName("Collect"));
        ServiceClient.Send<Passphrase>(ComputerPaths.NewPassphrase, new { }, answer => words = answer!.Text!);
        yield return Wait.For(Expect("five words", () => words != ""));
    }

    private IEnumerator<Wait> Join()
    {
        yield return Wait.For(EnterLevel());
        DialogController.instance!.Open(new JoinDialog());
        yield return Wait.Seconds(1);
        CurrentDialog!.Node.FindDeep<TextField>()!.Text = words;
        yield return Wait.For(TapByName("Join"));
        yield return Wait.For(Expect("the other game",
            () => Player.LevelData.CurrentAbsUnlockLevel == other!.ClassicAbsUnlockedLevel() && !DataSyncManager.IsChoosing));
        Compare(other!);
    }

    private IEnumerator<Wait> Visit()
    {
        // What came from the other computer wasn't earned here.
        UPlayerPrefs.DeleteKey(DayStatistics.StoreKey);
        day = DayStatistics.ResumeOrStart();
        playedToday.Clear();
        yield return Wait.For(PlayDay());
        if (Visits[visit].Then == Buys) yield return Wait.For(Buy(Pack));
        if (Visits[visit].Then == Gets) Prize.Give(PropStatisticsData.RewardLocation.quest, new Prize(PrizeKind.NormalHints, 3));
        day.StopRecording();
        foreach (var (from, times) in day.Paid) prizes[from] = prizes.GetValueOrDefault(from) + times;
        if (day.Dialogs.ContainsKey("TipSyncDataChoose")) Fail($"{Stage.Clock.Now}: asked once more");
        // As long as it takes to get up.
        yield return Wait.Seconds(3);
        yield return Wait.For(Expect("the service's answer", static () => !Saves.HasPendingRequests));
    }

    private IEnumerator<Wait> Return()
    {
        var (own, woke) = (DataSyncManager.GetLocalSyncData(), Stage.Clock.UtcNow.ToUnixTimeSeconds());
        own.MergePurchases(other!.Purchases);
        yield return Wait.For(Expect("the service's answer", () => !Saves.HasPendingRequests && Saves.LastSyncData?.SyncDateTime >= woke));
        var hasMore = other.Coin > own.Coin || other.Hint1 > own.Hint1 || other.Hint2 > own.Hint2 || other.Hint3 > own.Hint3;
        var isNews = other.IsAheadOf(own) || (hasMore && !own.IsAheadOf(other));
        Print($"{Stage.Clock.Now:yyyy-MM-dd HH:mm} {Visits[visit].At,-6} at level {own.ClassicAbsUnlockedLevel()}, "
            + $"the other one at {other.ClassicAbsUnlockedLevel()}{(isNews ? ", and goes on there" : "")}");
        if (Saves.HasPendingChoice != isNews) Fail($"{Stage.Clock.Now}: {(isNews ? "not asked" : "asked without a reason")}");
        if (isNews) yield return Wait.For(TakeOther());
        Compare(isNews ? other : own);
    }

    private IEnumerator<Wait> TakeOther()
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

    /// <summary>A visit has a line already.</summary>
    protected override IEnumerator<Wait> PrintDay(DayStatistics day)
    {
        yield break;
    }
}
