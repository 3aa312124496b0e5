/*
 * Checks the game's helpers with small fixed examples: parsing, digests, random draws, picture
 * scaling, queues, pools, singletons and logging. The tests do not build on each other, and those
 * that need files write them below DataFolder. Faults caused on purpose land in Errors, which the
 * test then clears. Two tests listen to the shared Log.Written event and must detach their handler
 * at the end, or it would go on receiving lines from later tests.
 */
using System.Runtime.CompilerServices;

namespace Quillet.Tests;

public class ToolsTests : StageTest
{
    /// <summary>
    /// The last two rows end in half a cent and must round up. As binary fractions both lie just
    /// below the half, so multiplying a double by 100 and rounding could give 267 and 100.
    /// </summary>
    [Theory]
    [InlineData("4.99", 499, 499)]
    [InlineData("4.9", 490, 49)]
    [InlineData("4", 400, 400)]
    [InlineData("0.99", 99, 99)]
    [InlineData("2.675", 268, 2675)]
    [InlineData("1.005", 101, 1005)]
    public void PricesAreWholeCents(string price, int cents, int inDollars)
    {
        Assert.Equal(cents, XUtils.ParseCent(price, 0));
        Assert.Equal(cents, XUtils.ParseCentFixBI(price.Replace('.', ','), 0));
        // Drops the point instead of scaling by it, so "4.9" gives 49 and "2.675" gives 2675. Only
        // a price without a point is multiplied by 100.
        Assert.Equal(inDollars, XUtils.GetDollerCent(price, 0));
    }

    [Fact]
    public void AnUnreadablePriceTakesTheFallback()
    {
        Assert.Equal(7, XUtils.ParseCentFixBI("", 7));
        // For a text that is not a number the fallback is taken as whole units and multiplied by
        // 100, so 7 becomes 700.
        Assert.Equal(700, XUtils.ParseCentFixBI("free", 7));
    }

    [Fact]
    public void ListsAreReadAndWritten()
    {
        // The gap between the separators becomes 0 and logs one error, so the numbers after it
        // keep their positions.
        Assert.Equal([1, 0, 3], XUtils.TryParseListInt("1&&3", '&'));
        Assert.Single(Errors);
        Errors.Clear();
        Assert.Empty(XUtils.TryParseListInt("", '&'));
        // Unlike TryParseListInt, this skips blank parts without a placeholder, and throws on a
        // part it cannot read.
        Assert.Equal([4, 2], XUtils.BuildListFromString<int>("4, ,2,", ','));
        Assert.Throws<FormatException>(() => XUtils.BuildListFromString<int>("4,x", ','));
        Assert.Equal("1,2,3", XUtils.BuildStringFromCollection([1, 2, 3], ','));
        // The matching elements only separate and are not kept. Two in a row, or one at the start,
        // leave no empty group.
        Assert.Equal([[1, 2], [4]], CUtils.Split([0, 1, 2, 0, 0, 4], number => number == 0));
    }

    [Fact]
    public void TextsAreDigestedAndEscaped()
    {
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", XUtils.GetMD5("abc"));
        Assert.Equal(@"\u0041\u00e9", XUtils.String2Unicode("Aé"));
        // The emoji is a surrogate pair, two chars in C#. Each half is converted alone and is
        // invalid by itself, so two replacement characters come out.
        Assert.Equal(@"\u0041\u00E9\uFFFD\uFFFD", XUtils.StringToUnicode("Aé😀"));
        // The escape cut off at the end is dropped without an exception.
        Assert.Equal("Aé", XUtils.UnicodeToString(@"\u0041\u00e9\u00"));
        var file = Path.Combine(DataFolder, "abc");
        File.WriteAllText(file, "abc");
        Assert.Equal(XUtils.GetMD5("abc"), CUtils.Md5file(file));
        Assert.Equal(XUtils.GetMD5("abc"), CommonMethod.BuildFileMd5(file));
        Assert.Null(CommonMethod.BuildFileMd5(file + "d"));
        Assert.Single(Errors);
        Errors.Clear();
    }

    [Fact]
    public void FilesAreFoundInAllFolders()
    {
        var folder = Path.Combine(DataFolder, "files");
        foreach (var file in new[] { "a.txt", "a.txt.meta", "b.png", "in/c.txt", "in/d.txt" })
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder, file))!);
            File.WriteAllText(Path.Combine(folder, file), "");
        }
        // The pattern also matches "a.txt.meta", so it is the method's own filter that removes it;
        // "d.txt" goes because of the list of exclusions. Sorting makes the result independent of
        // the order in which the file system lists files.
        Assert.Equal(["/a.txt", "/in/c.txt"],
            CommonMethod.GetAllFileWithoutMetaInDic(folder, "*.txt*", ["d.txt"]).Select(file => file[folder.Length..]).Order());
    }

    [Fact]
    public void ChanceKeepsItsShares()
    {
        // The shares add up to 80, so the first gets 50 + 20 = 70 percent, about 7000 of 10,000
        // draws. The standard deviation is about 46, so a margin of 200 hardly ever fails by
        // chance.
        var drawn = Enumerable.Range(0, 10_000).Select(_ => XUtils.RandByPercent(["50%", "30%"])).ToList();
        Assert.InRange(drawn.Count(index => index == 0), 6800, 7200); // what is missing to a hundred goes to the first
        Assert.All(Enumerable.Range(0, 100), _ => Assert.Equal(1, CUtils.ChooseRandomWithProbs([0, 1])));
    }

    [Fact]
    public void NumbersDrawnOnceAreNotDrawnAgain()
    {
        // Both bounds are included, so 3 to 7 holds five numbers, and drawing five must give each
        // once.
        Assert.Equal([3, 4, 5, 6, 7], CommonMethod.NoRepeatRandom(3, 7, 5).Order());
        Assert.Empty(CommonMethod.NoRepeatRandom(3, 7, 0));
        Assert.Empty(Errors);
        // Six is more than the range holds. This and a negative count return an empty list and log
        // one error each, whereas zero is a valid request.
        Assert.Empty(CommonMethod.NoRepeatRandom(3, 7, 6));
        Assert.Empty(CommonMethod.NoRepeatRandom(3, 7, -1));
        Assert.Equal(2, Errors.Count);
        Errors.Clear();
    }

    [Fact]
    public void TheSameSeedShufflesAlike()
    {
        var (a, b) = (Enumerable.Range(0, 50).ToList(), Enumerable.Range(0, 50).ToList());
        a.Shuffle(7);
        b.Shuffle(7);
        Assert.Equal(a, b);
        Assert.NotEqual(Enumerable.Range(0, 50), a);
        Assert.Equal(Enumerable.Range(0, 50), a.Order());
    }

    /// <summary>
    /// Zero degrees faces along positive y, so a target on the positive x axis needs a quarter turn
    /// in the negative direction.
    /// </summary>
    [Theory]
    [InlineData(0, 5, 0)]
    [InlineData(5, 0, -90)]
    public void ANodeFacesItsTarget(float x, float y, float angle)
    {
        var node = Stage.World.Add(new Node());
        node.LookAt2D((x, y));
        Assert.Equal(angle, node.WorldRotation, 1e-3);
    }

    [Theory]
    [InlineData(1, 1, 5, 3)]
    [InlineData(2, 2, 1, 1)]
    [InlineData(3, 2, 7, 9)]
    public void APictureOfAnySizeTakesAnyOther(int width, int height, int newWidth, int newHeight)
    {
        // Four bytes per pixel. The largest picture has 24 bytes, and 23 * 10 = 230 still fits
        // into a byte, so all values differ.
        var from = new Pixels(width, height, [.. Enumerable.Range(0, width * height * 4).Select(i => (byte)(i * 10))]);
        foreach (var made in new[] { TextureScale.Point(from, newWidth, newHeight), TextureScale.Bilinear(from, newWidth, newHeight) })
        {
            Assert.Equal((newWidth, newHeight, newWidth * newHeight * 4), (made.Width, made.Height, made.Rgba.Length));
            Assert.Equal(from[0, 0], made[0, 0]);
        }
    }

    [Fact]
    public void BilinearBlendsBetweenPixels()
    {
        var from = new Pixels(2, 1, [0, 0, 0, 255, 200, 100, 0, 255]);
        // Column i is read at i * (2 - 1) / 4 between the two source pixels: 0, 0.25, 0.5 and
        // 0.75. Red therefore runs 0, 50, 100, 150 and does not reach the 200 of the second pixel.
        Assert.Equal([0, 0, 0, 255, 50, 25, 0, 255, 100, 50, 0, 255, 150, 75, 0, 255], TextureScale.Bilinear(from, 4, 1).Rgba);
    }

    [Fact]
    public void TheQueueGivesOutTheGreatestOrWhatComesFirst()
    {
        var queue = new Game.PriorityQueue<int>();
        // The function tells whether a comes out before b; without one the greatest comes first.
        var nearest = new Game.PriorityQueue<int>(static (a, b) => a < b);
        var numbers = Enumerable.Range(0, 300).ToList();
        numbers.Shuffle(1);
        foreach (var number in numbers)
        {
            queue.Enqueue(number);
            nearest.Enqueue(number);
        }
        Assert.Equal(299, queue.Peek());
        Assert.Equal(Enumerable.Range(0, 300).Reverse(), Enumerable.Range(0, 300).Select(_ => queue.Dequeue()));
        Assert.Equal(Enumerable.Range(0, 300), Enumerable.Range(0, 300).Select(_ => nearest.Dequeue()));
        Assert.True(queue.isEmpty);
        Assert.Throws<InvalidOperationException>(() => queue.Dequeue());
    }

    private sealed class Plain : Singleton<Plain>;

    private sealed class Late : Component
    {
        /// <summary>
        /// Asks for the singleton while its node is being destroyed, so that Restart below runs
        /// into a request made during the teardown.
        /// </summary>
        protected override void OnDestroy() => _ = KFDownloadManager.Instance;
    }

    [Fact]
    public void ASingletonIsTheOneOfItsType()
    {
        var plain = Plain.Instance;
        Assert.Same(plain, Plain.Instance);
        SingletonPool.Clear();
        Assert.NotSame(plain, Plain.Instance);

        // That of a scene goes on without it; where there is none, one is made.
        Stage.Persistent.Add(new Node()).Add<Late>();
        var scene = Stage.World.Add(new Node());
        var placed = scene.Add(new Node()).Add<KFDownloadManager>();
        Assert.Same(placed, KFDownloadManager.Instance);
        scene.DestroyNow();
        Assert.True(placed.Exists());
        placed.Node.DestroyNow();
        Assert.True(KFDownloadManager.Instance.ActiveInHierarchy);

        // One that somebody asks for after it has gone with its game is not that of the next game.
        Restart();
        Assert.True(KFDownloadManager.Instance.ActiveInHierarchy);
    }

    [Fact]
    public void APoolHandsOutWhatIsFreeBeforeItMakesMore()
    {
        var made = 0;
        // Each list starts with its serial number and gets a 0 when it is recycled. So [1, 0] is
        // the first list after one return, and [4] is a new one, made because none was free.
        var pool = new SimpleObjectPool<List<int>>(() => [++made], static list => list.Add(0), 3);
        var first = pool.Allocate();
        pool.Allocate();
        pool.Allocate();
        Assert.Equal(3, made);
        pool.Recycle(first);
        Assert.Same(first, pool.Allocate());
        Assert.Equal([1, 0], first);
        Assert.Equal([4], pool.Allocate());

        // Nodes in use hang below home and are active; free ones wait below shelf, inactive.
        var (home, shelf) = (Stage.World.Add(new Node()), Stage.World.Add(new Node()));
        var nodes = new MonoPool<SettingPanel>(() => new Node().Add<SettingPanel>(), home, shelf);
        var one = nodes.GetOne();
        nodes.FreeAll(destroy: false);
        Assert.Equal((shelf, false), (one.Node.Parent, one.Node.Active));
        Assert.Same(one, nodes.GetOne());
        Assert.Equal((home, true), (one.Node.Parent, one.Node.Active));
        nodes.FreeAll(destroy: true);
        PlayFrame();
        Assert.False(one.Exists());
    }

    [Fact]
    public void AReleaseBuildDropsItsLinesButNotItsFaults()
    {
        var console = Stage.World.Add(new Node()).Add<ConsoleManager>();
        var lines = new List<string>();
        void OnLog(LogLevel level, string text, Exception? error) => lines.Add(text);
        Log.Written += OnLog;
        foreach (var release in new[] { true, false })
        {
            console.AppIsRelease = release;
            Game.KeelLog.Log.Info("info");
            Game.KeelLog.Log.Warning("warning");
            Game.KeelLog.Log.ErrorFormat("{0} and {1}", 1, 2);
            Game.KeelLog.Log.Exception(new InvalidOperationException("on purpose"));
        }
        Log.Written -= OnLog;
        // The first two lines come from the release pass, where info and warning are dropped; the
        // other four come from the second pass.
        Assert.Equal(["1 and 2", "on purpose", "info", "warning", "1 and 2", "on purpose"], lines);
        Errors.Clear();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AReportOfFaultsDoesNotReportItself(bool throws)
    {
        var sent = new List<string>();
        var report = new ExceptionReporter((text, _) =>
        {
            sent.Add(text);
            var fault = new InvalidOperationException("on purpose");
            // Both ways of failing while sending are covered: an exception that escapes, and an
            // error logged by the sender itself. Neither may add an entry to sent.
            if (throws) throw fault;
            Log.Error("not sent", fault);
        });
        Log.Written += report.OnLog;
        // The same again is told on another day only.
        foreach (var (name, days) in new[] { ("first", 0), ("second", 0), ("second", 0), ("second", 1) })
        {
            Stage.Clock.SkipAhead(TimeSpan.FromDays(days));
            Log.Error(name, new InvalidOperationException("on purpose"));
            PlayFrame();
            // The second frame leaves time for a report caused by the sending itself, which would
            // then show up in the list.
            PlayFrame();
        }
        Log.Written -= report.OnLog;
        Assert.Equal(["InvalidOperationException: first", "InvalidOperationException: second", "InvalidOperationException: second"], sent);
        Errors.Clear();
    }

    [Fact]
    public void ALineCanNameWhoLedToIt()
    {
        // Inlining would remove this method's own stack frame. GetStackInfo names the caller of
        // the method that asks, so it would then name the wrong one.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static (string, string) Ask() => (Game.KeelLog.Log.GetStackInfo(), Game.KeelLog.Log.GetStacksInfo());
        var (caller, all) = Ask();
        Assert.Equal("ToolsTests.ALineCanNameWhoLedToIt(): ", caller);
        Assert.StartsWith(nameof(ALineCanNameWhoLedToIt), all);
        Assert.True(all.Split('\n').Length > 2);
    }

    [Fact]
    public void ALogFileGoesOnWhereTheDayLeftIt()
    {
        for (var i = 0; i < 2; i++)
        {
            // Both writers use the file of the same day, so the second must append to it. A line
            // written after Release is dropped without an exception.
            var writer = new Game.KeelLog.LogFileWriter();
            writer.WriteLog("line " + i);
            writer.Release();
            writer.WriteLog("lost");
        }
        Assert.Equal(["line 0", "line 1"], File.ReadAllLines(Path.Combine(DataFolder, "logs", "log_20260304.txt")));
    }

    [Fact]
    public void TheSecondsTickSurvivesAFaultyOne()
    {
        var rewards = Stage.Persistent.Add(new Node()).Add<RewardUtils>();
        var ticks = 0;
        // Added first on purpose: invoking a multicast delegate directly stops at the first
        // exception, and the counter behind it would miss its tick.
        rewards.OneSecondAction += static () => throw new InvalidOperationException("on purpose");
        rewards.OneSecondAction += () => ticks++;
        // Six frames of 0.4 make 2.4 seconds, so two full seconds have passed.
        for (var i = 0; i < 6; i++) PlayFrame(0.4f);
        Assert.Equal(2, ticks);
        Assert.Equal(2, Errors.Count);
        Errors.Clear();
        // An index equal to the length is the first one past the end and gives null instead of an
        // exception.
        Assert.Null(RewardUtils.Instance.GetRewardObj(RewardUtils.Instance.Gift_Item.Length, 1));
    }
}
