/*
 * Checks helpers that have little to do with each other, so most tests stand alone and call a
 * helper with small inputs and known results. Logged errors collect in Errors, and tests that
 * cause some on purpose count or clear them. Handlers added to the shared Log.Written are removed
 * again before the results are compared. The tests of singletons, pools and ticks also use the
 * node tree, and play frames or restart the game where the result depends on it.
 */
using System.Runtime.CompilerServices;

namespace Quillet.Tests;

/// <summary>Small helpers: prices, lists, texts, files, random numbers, images, collections and logging.</summary>
public class UtilityTests : StageTest
{
    /// <summary>
    /// Half a cent is rounded up: 1.005 gives 101, although 1.005 * 100 is slightly below 100.5 in
    /// binary floating point. ParseStorePrice in effect joins the digits around the point, so 4.9
    /// gives 49 and 2.675 gives 2675, while a price without a point is multiplied by 100.
    /// </summary>
    [Theory]
    [InlineData("4.99", 499, 499)]
    [InlineData("4.9", 490, 49)]
    [InlineData("4", 400, 400)]
    [InlineData("0.99", 99, 99)]
    [InlineData("2.675", 268, 2675)]
    [InlineData("1.005", 101, 1005)]
    public void PricesAreParsedToCents(string price, int cents, int centsFromDollars)
    {
        Assert.Equal(cents, XUtils.ParseCent(price, 0));
        Assert.Equal(cents, XUtils.ParseCentWithComma(price.Replace('.', ','), 0));
        Assert.Equal(centsFromDollars, XUtils.ParseStorePrice(price, 0));
    }

    [Fact]
    public void InvalidPriceGivesTheFallback()
    {
        Assert.Equal(7, XUtils.ParseCentWithComma("", 7));
        // An empty text returns the fallback as it is, but an unreadable one returns it times 100,
        // like a price in whole units.
        Assert.Equal(700, XUtils.ParseCentWithComma("free", 7));
    }

    [Fact]
    public void ListsAreParsedAndFormatted()
    {
        // The empty entry keeps its place as 0 and logs one error, so the positions of later
        // entries stay right.
        Assert.Equal([1, 0, 3], XUtils.TryParseListInt("1&&3", '&'));
        Assert.Single(Errors);
        Errors.Clear();
        Assert.Empty(XUtils.TryParseListInt("", '&'));
        // Unlike TryParseListInt, this skips blank entries and throws on text that is not a
        // number.
        Assert.Equal([4, 2], XUtils.ParseList<int>("4, ,2,", ','));
        Assert.Throws<FormatException>(() => XUtils.ParseList<int>("4,x", ','));
        Assert.Equal("1,2,3", XUtils.JoinList([1, 2, 3], ','));
        // Separators at the start or in a row produce no empty groups.
        Assert.Equal([[1, 2], [4]], CUtils.Split([0, 1, 2, 0, 0, 4], number => number == 0));
    }

    [Fact]
    public void TextsAndFilesAreHashedAndTextsEscaped()
    {
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", XUtils.GetMD5("abc"));
        Assert.Equal(@"\u0041\u00e9", XUtils.EscapeUnicode("Aé"));
        // The emoji consists of two surrogates, and each becomes FFFD on its own. This variant
        // writes upper case digits, the one above lower case.
        Assert.Equal(@"\u0041\u00E9\uFFFD\uFFFD", XUtils.EscapeUnicodeWithoutSurrogates("Aé😀"));
        // The escape that is cut off at the end is dropped.
        Assert.Equal("Aé", XUtils.UnescapeUnicode(@"\u0041\u00e9\u00"));
        var file = Path.Combine(DataFolder, "abc");
        File.WriteAllText(file, "abc");
        // WriteAllText writes UTF-8 without a byte order mark, so the file has the same bytes as
        // the text and must have the same hash.
        Assert.Equal(XUtils.GetMD5("abc"), CUtils.GetFileMd5(file));
        Assert.Equal(XUtils.GetMD5("abc"), CommonMethod.FindFileMd5(file));
        // A missing file gives null and one logged error instead of an exception.
        Assert.Null(CommonMethod.FindFileMd5(file + "d"));
        Assert.Single(Errors);
        Errors.Clear();
    }

    [Fact]
    public void FilesAreFoundInSubfoldersExceptExcludedOnes()
    {
        var folder = Path.Combine(DataFolder, "files");
        foreach (var file in new[] { "a.txt", "a.txt.meta", "b.png", "in/c.txt", "in/d.txt" })
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder, file))!);
            File.WriteAllText(Path.Combine(folder, file), "");
        }
        // The pattern also matches a.txt.meta, which must still be left out, and d.txt is excluded
        // by name. The paths are sorted because the file system promises no order.
        Assert.Equal(["/a.txt", "/in/c.txt"],
            CommonMethod.GetAssetFiles(folder, "*.txt*", ["d.txt"]).Select(file => file[folder.Length..]).Order());
    }

    [Fact]
    public void RandomChoiceFollowsTheProbabilities()
    {
        var drawn = Enumerable.Range(0, 10_000).Select(_ => XUtils.ChooseIndexByPercent(["50%", "30%"])).ToList();
        // 50% + 20% of 10,000 draws are 7000. The standard deviation is about 46, so a deviation
        // of 200 is very unlikely by chance.
        Assert.InRange(drawn.Count(index => index == 0), 6800, 7200); // the first entry also gets the missing 20%
        // An entry with weight 0 must not be drawn.
        Assert.All(Enumerable.Range(0, 100), _ => Assert.Equal(1, CUtils.ChooseWeightedIndex([0, 1])));
    }

    [Fact]
    public void RandomNumbersAreDrawnWithoutRepetition()
    {
        // Both limits belong to the range, so 3 to 7 holds five numbers, and drawing five has to
        // return them all. This makes the result certain in spite of the random order.
        Assert.Equal([3, 4, 5, 6, 7], CommonMethod.GetDistinctRandomNumbers(3, 7, 5).Order());
        Assert.Empty(CommonMethod.GetDistinctRandomNumbers(3, 7, 0));
        Assert.Empty(Errors);
        // Six numbers cannot differ in a range of five. This and the negative count give an empty
        // list and one error each, while a count of zero is valid.
        Assert.Empty(CommonMethod.GetDistinctRandomNumbers(3, 7, 6));
        Assert.Empty(CommonMethod.GetDistinctRandomNumbers(3, 7, -1));
        Assert.Equal(2, Errors.Count);
        Errors.Clear();
    }

    [Fact]
    public void SameSeedGivesTheSameOrder()
    {
        var numbers = Enumerable.Range(0, 50);
        var first = numbers.ToList();
        var second = numbers.ToList();
        // Shuffles in place, which is why each list is a copy of its own.
        first.Shuffle(7);
        second.Shuffle(7);
        Assert.Equal(first, second);
        Assert.NotEqual(numbers, first);
        // Sorting restores the numbers, so none was lost or doubled.
        Assert.Equal(numbers, first.Order());
    }

    /// <summary>
    /// At angle 0 the node's upper side points to the target. Angles grow counterclockwise, so a
    /// target to the right gives -90.
    /// </summary>
    [Theory]
    [InlineData(0, 5, 0)]
    [InlineData(5, 0, -90)]
    public void NodeTurnsToItsTarget(float x, float y, float angle)
    {
        var node = Stage.World.Add(new Node());
        node.LookAt2D((x, y));
        Assert.Equal(angle, node.WorldRotation, 1e-3);
    }

    /// <param name="x">The horizontal position in the window: 0 is the left edge, and 1 the right one.</param>
    [Theory]
    [InlineData(0.9f, 0, true)]
    [InlineData(1.1f, 0, false)]
    [InlineData(1.1f, 0.2f, true)]
    [InlineData(-0.3f, 0.2f, false)]
    public void NodeIsSeenInTheWindowAndItsMargin(float x, float margin, bool isSeen)
    {
        var node = Stage.World.Add(new Node());
        node.WorldPosition = Stage.UiCamera.FromScreen(Stage.Screen.Size * new Vec2(x, 0.5f));
        // The margin is a share of the window: 0.2 widens the range to -0.2 to 1.2, which includes
        // 1.1 but not -0.3.
        Assert.Equal(isSeen, CUtils.IsObjectSeenByCamera(Stage.UiCamera, node, margin));
    }

    [Theory]
    [InlineData(1, 1, 5, 3)]
    [InlineData(2, 2, 1, 1)]
    [InlineData(3, 2, 7, 9)]
    public void ImagesAreScaledToAnySize(int width, int height, int newWidth, int newHeight)
    {
        // The largest image has 24 bytes, so the values end at 230 and do not overflow.
        var original = new Pixels(width, height, [.. Enumerable.Range(0, width * height * 4).Select(i => (byte)(i * 10))]);
        foreach (var scaled in new[] { TextureScale.Point(original, newWidth, newHeight), TextureScale.Bilinear(original, newWidth, newHeight) })
        {
            Assert.Equal(newWidth, scaled.Width);
            Assert.Equal(newHeight, scaled.Height);
            Assert.Equal(newWidth * newHeight * 4, scaled.Rgba.Length);
            Assert.Equal(original[0, 0], scaled[0, 0]);
        }
    }

    [Fact]
    public void BilinearBlendsBetweenPixels()
    {
        var original = new Pixels(2, 1, [0, 0, 0, 255, 200, 100, 0, 255]);
        // New pixel x is taken from position x / 4 between the two pixels, so red is 0, 50, 100
        // and 150. The full 200 of the right pixel is not reached.
        Assert.Equal([0, 0, 0, 255, 50, 25, 0, 255, 100, 50, 0, 255, 150, 75, 0, 255], TextureScale.Bilinear(original, 4, 1).Rgba);
    }

    [Fact]
    public void PriorityQueueReturnsTheGreatestOrFollowsItsComparison()
    {
        var greatestFirst = new Game.PriorityQueue<int>();
        // The comparison returns true if its first argument is to leave the queue first.
        var smallestFirst = new Game.PriorityQueue<int>(static (a, b) => a < b);
        var numbers = Enumerable.Range(0, 300).ToList();
        numbers.Shuffle(1);
        foreach (var number in numbers)
        {
            greatestFirst.Enqueue(number);
            smallestFirst.Enqueue(number);
        }
        // Peek must leave the number in the queue, as the next line expects it again.
        Assert.Equal(299, greatestFirst.Peek());
        Assert.Equal(Enumerable.Range(0, 300).Reverse(), Enumerable.Range(0, 300).Select(_ => greatestFirst.Dequeue()));
        Assert.Equal(Enumerable.Range(0, 300), Enumerable.Range(0, 300).Select(_ => smallestFirst.Dequeue()));
        Assert.True(greatestFirst.IsEmpty);
        Assert.Throws<InvalidOperationException>(() => greatestFirst.Dequeue());
    }

    private sealed class PlainSingleton : Singleton<PlainSingleton>;

    /// <summary>Uses a singleton while the game closes.</summary>
    private sealed class SingletonUser : Component
    {
        /// <summary>
        /// The request comes while nodes are being destroyed, when the singleton may already be
        /// gone and is then created anew.
        /// </summary>
        protected override void OnDestroy() => _ = KFDownloadManager.Instance;
    }

    [Fact]
    public void SingletonsOutliveScenesButNotTheGame()
    {
        var plain = PlainSingleton.Instance;
        Assert.Same(plain, PlainSingleton.Instance);
        SingletonPool.DisposeAll();
        // DisposeAll forgets the instance, and the next access creates another.
        Assert.NotSame(plain, PlainSingleton.Instance);

        // A component that was placed in a scene becomes the singleton, and outlives its scene. Without one, the getter creates it.
        Stage.Persistent.Add(new Node()).Add<SingletonUser>();
        var scene = Stage.World.Add(new Node());
        var placed = scene.Add(new Node()).Add<KFDownloadManager>();
        Assert.Same(placed, KFDownloadManager.Instance);

        // The component was placed below this node, so it survives only if it was moved out of the
        // scene.
        scene.DestroyNow();
        Assert.True(placed.Exists());
        // Once its own node is destroyed, the getter must not return the dead component, but an
        // active one.
        placed.Node.DestroyNow();
        Assert.True(KFDownloadManager.Instance.ActiveInHierarchy);

        // A singleton that is created again while the game closes must not be used by the next game.
        Restart();
        Assert.True(KFDownloadManager.Instance.ActiveInHierarchy);
    }

    [Fact]
    public void PoolsReuseFreeObjectsBeforeCreatingNewOnes()
    {
        var created = 0;
        // Each new list starts with its creation number, and recycling appends a 0. The contents
        // therefore show which object it is and how often it came back.
        var pool = new SimpleObjectPool<List<int>>(() => [++created], static list => list.Add(0), 3);
        var first = pool.Allocate();
        pool.Allocate();
        pool.Allocate();
        Assert.Equal(3, created);

        pool.Recycle(first);
        Assert.Same(first, pool.Allocate());
        Assert.Equal([1, 0], first);
        // The only free list has just been taken, so a fourth one is created.
        Assert.Equal([4], pool.Allocate());

        var usedParent = Stage.World.Add(new Node());
        var freeParent = Stage.World.Add(new Node());
        var panels = new MonoPool<SettingPanel>(() => new Node().Add<SettingPanel>(), usedParent, freeParent);
        var panel = panels.Get();
        // Without destroying, the panel is deactivated and parked below freeParent, from where the
        // next Get takes it back.
        panels.ReleaseAll(destroy: false);
        Assert.Equal(freeParent, panel.Node.Parent);
        Assert.False(panel.Node.Active);
        Assert.Same(panel, panels.Get());
        Assert.Equal(usedParent, panel.Node.Parent);
        Assert.True(panel.Node.Active);

        panels.ReleaseAll(destroy: true);
        PlayFrame();
        Assert.False(panel.Exists());
    }

    [Fact]
    public void ReleaseBuildLogsOnlyErrors()
    {
        var console = Stage.World.Add(new Node()).Add<ConsoleManager>();
        var lines = new List<string>();
        void OnLog(LogLevel level, string text, Exception? error) => lines.Add(text);
        Log.Written += OnLog;
        foreach (var isRelease in new[] { true, false })
        {
            console.AppIsRelease = isRelease;
            Game.KeelLog.Log.Info("info");
            Game.KeelLog.Log.Warning("warning");
            Game.KeelLog.Log.ErrorFormat("{0} and {1}", 1, 2);
            Game.KeelLog.Log.Exception(new InvalidOperationException("on purpose"));
        }
        Log.Written -= OnLog;
        // The release round gives the first two lines only. The other round gives all four.
        Assert.Equal(["1 and 2", "on purpose", "info", "warning", "1 and 2", "on purpose"], lines);
        Errors.Clear();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ExceptionReporterDoesNotReportItsOwnErrors(bool throws)
    {
        var sent = new List<string>();
        // Sending fails in one of two ways, by throwing or by logging an error with an exception.
        // Neither may lead to another report, or the reporter would keep itself busy without end.
        var reporter = new ExceptionReporter((text, _) =>
        {
            sent.Add(text);
            var exception = new InvalidOperationException("on purpose");
            if (throws) throw exception;
            Log.Error("not sent", exception);
        });
        Log.Written += reporter.OnLog;
        // The same exception is reported again only on another day.
        foreach (var (name, days) in new[] { ("first", 0), ("second", 0), ("second", 0), ("second", 1) })
        {
            // Skipping zero days leaves the clock alone, so the third error repeats the second on
            // the same day and is dropped. The fourth is equal too, but comes a day later.
            Stage.Clock.SkipAhead(TimeSpan.FromDays(days));
            Log.Error(name, new InvalidOperationException("on purpose"));
            PlayFrame();
            PlayFrame();
        }
        Log.Written -= reporter.OnLog;
        Assert.Equal(["InvalidOperationException: first", "InvalidOperationException: second", "InvalidOperationException: second"], sent);
        Errors.Clear();
    }

    [Fact]
    public void LogLinesCanContainTheirCaller()
    {
        // The prefix names the caller of the method that asks for it. If GetStacks were inlined,
        // its stack frame would vanish and the result would shift by one method.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static (string, string) GetStacks() => (Game.KeelLog.Log.GetCallerPrefix(), Game.KeelLog.Log.GetCallStack());
        var (caller, all) = GetStacks();
        Assert.Equal($"{nameof(UtilityTests)}.{nameof(LogLinesCanContainTheirCaller)}(): ", caller);
        Assert.StartsWith(nameof(LogLinesCanContainTheirCaller), all);
        Assert.True(all.Split('\n').Length > 2);
    }

    [Fact]
    public void LogFileOfTheDayIsContinued()
    {
        for (var i = 0; i < 2; i++)
        {
            var writer = new Game.KeelLog.LogFileWriter();
            writer.WriteLine("line " + i);
            writer.Release();
            // Writing after the release must neither throw nor reach the file.
            writer.WriteLine("lost");
        }
        // The second writer opens the same file, as its name depends on the day, and has to append
        // to it.
        Assert.Equal(["line 0", "line 1"], File.ReadAllLines(Path.Combine(DataFolder, "logs", "log_20260304.txt")));
    }

    [Fact]
    public void ExceptionInATickHandlerDoesNotStopTheOthers()
    {
        var rewards = Stage.Persistent.Add(new Node()).Add<RewardUtils>();
        var ticks = 0;
        // Added before the counting handler on purpose: in a plain call of the event, this
        // exception would keep the later handler from running.
        rewards.OneSecondAction += static () => throw new InvalidOperationException("on purpose");
        rewards.OneSecondAction += () => ticks++;
        for (var i = 0; i < 6; i++) PlayFrame(0.4f);
        // Six frames of 0.4 seconds make 2.4 seconds, which hold two full ticks. Each one also
        // logs the exception once.
        Assert.Equal(2, ticks);
        Assert.Equal(2, Errors.Count);
        Errors.Clear();
        // The index is one past the last factory, which gives null instead of an exception.
        Assert.Null(RewardUtils.Instance.GetRewardObj(RewardUtils.Instance.PictureFactories.Length, 1));
    }
}
