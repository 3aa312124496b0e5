using System.Diagnostics;
using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays the game by itself, through the same pointer and keys as a player. It prints a line for each step, takes
/// pictures, and fails at the first fault: an error in the log, or a lock that is never given back.
/// </summary>
internal abstract class Robot
{
    /// <summary>The game may run so much faster for them. Beyond that a frame is longer than what they wait for.</summary>
    public const float MaxSpeed = 20;

    private const double LongestLock = 60, LongestFrame = 0.1;
    /// <summary>Who clicks so often on one thing goes round in circles.</summary>
    private const int MostClicks = 200;

    private static readonly Dictionary<string, Func<string, Robot>> Known = new()
    {
        ["3d"] = static argument => new BowlRobot(argument),
        ["activities"] = static _ => new ActivitiesRobot(),
        ["ads"] = static _ => new AdsRobot(),
        ["buy"] = static _ => new BuyRobot(),
        ["calendar"] = static argument => new CalendarRobot(argument),
        ["cloud"] = static argument => new CloudRobot(argument),
        ["blocks"] = static argument => new BlocksRobot(argument),
        ["butterfly"] = static argument => new ButterflyRobot(argument),
        ["dialogs"] = static _ => new DialogsRobot(),
        ["crawl"] = static argument => new CrawlRobot(argument),
        ["daily"] = static _ => new DailyRobot(),
        ["flip"] = static argument => new FlipRobot(argument),
        ["fortnight"] = static _ => new FortnightRobot(),
        ["friends"] = static _ => new FriendsRobot(),
        ["endless"] = static argument => new EndlessRobot(argument),
        ["gifts"] = static argument => new GiftsRobot(argument),
        ["halloween"] = static argument => new HalloweenRobot(argument),
        ["idle"] = static argument => new IdleRobot(argument),
        ["hints"] = static _ => new HintsRobot(),
        ["inbox"] = static _ => new InboxRobot(),
        ["jar"] = static _ => new JarRobot(),
        ["journey"] = static argument => new JourneyRobot(argument),
        ["lists"] = static _ => new ListsRobot(),
        ["landscapes"] = static _ => new LandscapesRobot(),
        ["majiang"] = static argument => new PairsRobot(argument),
        ["map"] = static argument => new MapRobot(argument),
        ["mail"] = static _ => new MailRobot(),
        ["meet"] = static argument => new MeetRobot(argument),
        ["month"] = static argument => new MonthRobot(argument),
        ["new-player"] = static argument => new NewPlayerRobot(argument),
        ["offers"] = static _ => new OffersRobot(),
        ["online"] = static _ => new OnlineRobot(),
        ["pages"] = static _ => new PagesRobot(),
        ["poster"] = static _ => new PosterRobot(),
        ["postcards"] = static argument => new PostcardsRobot(argument),
        ["quests"] = static _ => new QuestsRobot(),
        ["ranking"] = static _ => new RankingRobot(),
        ["rival"] = static argument => new RivalRobot(argument),
        ["shop"] = static _ => new ShopRobot(),
        ["random"] = static argument => new RandomRobot(argument),
        ["solve"] = static argument => new SolveRobot(argument),
        ["start"] = static _ => new StartRobot(),
        ["tiles"] = static argument => new TilesRobot(argument),
        ["title"] = static _ => new TitleRobot(),
        ["tools"] = static _ => new ToolsRobot(),
        ["tournament"] = static _ => new TournamentRobot(),
        ["visit"] = static argument => new VisitRobot(argument),
        ["win"] = static _ => new WinRobot(),
        ["year"] = static argument => new YearRobot(argument),
    };

    private IInputSimulator hand = null!;
    /// <summary>Whose hand it lends.</summary>
    private Robot? helped;
    private string? shots;
    private string? fault;
    private SoundLog? sounds;
    private double locked;
    private int pictures;
    /// <summary>What was clicked on last, and how often without anything else in between, whichever of the helpers did it.</summary>
    private static (Node? On, int Count) clicks;
    private long frameStarted = Stopwatch.GetTimestamp();

    /// <summary>
    /// The seconds by which robots are patient: those of the wall, since service and disk take their own time, however fast the game
    /// runs. A long frame counts for a tenth at most, since a swipe takes frames.
    /// </summary>
    protected static double TimeoutClock { get; private set; }

    /// <summary>Whether it wants to play again on the next day.</summary>
    public virtual bool PlaysNextDay => false;
    /// <summary>The folder on which it plays next: that of the options, unless it plays several games.</summary>
    public virtual string GetDataFolder(string data) => data;
    /// <summary>The address of a service that it brings along, once the stage is open. As a rule it has none.</summary>
    public virtual string? OpenService() => null;
    /// <summary>Whether it goes through so much that drawing would take too long.</summary>
    protected virtual bool SkipsDrawing => false;

    public static IEnumerable<string> Names => Known.Keys;

    public static bool CanCreate(string name)
    {
        var parts = name.Split(':', 2);
        if (parts.Length == 1) return Known.ContainsKey(name);
        // So many seconds, or so many whole levels, or the level to stand at.
        return parts[0] switch
        {
            "journey" when parts[1] == JourneyRobot.Gifts => true,
            "cloud" => parts[1] == CloudRobot.Words || parts[1].StartsWith(CloudRobot.UseOther, StringComparison.Ordinal)
                || parts[1].StartsWith(CloudRobot.UseOwn, StringComparison.Ordinal),
            "month" when MonthRobot.Rooms.Contains(parts[1]) => true,
            "3d" or "tiles" or "blocks" or "endless" or "flip" or "majiang" => int.TryParse(parts[1], out var played) && played >= 0,
            "postcards" => parts[1] == PostcardsRobot.Lands || int.TryParse(parts[1], out var stops) && stops >= 0,
            "rival" or "solve" or "journey" or "map" or "butterfly" or "gifts" or "month" or "visit" => int.TryParse(parts[1], out var levels) && levels >= 0,
            "halloween" or "year" or "calendar" => int.TryParse(parts[1], out var nights) && nights >= 0,
            "idle" or "random" or "new-player" => float.TryParse(parts[1], out var seconds) && seconds is >= 0 and < 1e6f,
            "crawl" => CrawlRobot.HasRooms(parts[1]),
            // A friend's code.
            "meet" => parts[1].All(char.IsAsciiLetterOrDigit),
            _ => false,
        };
    }

    /// <summary>By name, with how long it plays behind a colon: "solve:12".</summary>
    public static Robot Create(string name)
    {
        var parts = name.Split(':', 2);
        return Known[parts[0]](parts.Length > 1 ? parts[1] : "");
    }

    /// <summary>Plays in this window until the end of its script.</summary>
    public void AttachTo(Window window, string? shots)
    {
        this.shots = shots;
        if (shots is not null) sounds = new(Path.Combine(shots, "sounds.txt"));
        window.DrawsEveryFrame = !SkipsDrawing;
        window.FrameStarting += Begin;
        AttachTo(new WindowInputSimulator(window));
    }

    /// <summary>Plays on a stage without a window, as fast as the computer can. What went wrong is handed back.</summary>
    /// <param name="rests">Whether it stops here for now. Called again, it goes on.</param>
    public string? PlayHeadless(Func<bool>? rests = null)
    {
        AttachTo(new HeadlessInputSimulator());
        while (!Stage.IsQuitting && rests?.Invoke() != true)
        {
            Begin();
            Stage.Update(1 / 60f);
            Stage.EndFrame();
        }
        LetGo();
        return fault;
    }

    /// <summary>The exit code.</summary>
    public int Finish()
    {
        sounds?.Dispose();
        LetGo();
        if (fault is null) return 0;
        Console.Error.WriteLine($"The robot stopped: {fault}");
        return 1;
    }

    protected abstract IEnumerator<Wait> Play();

    protected static void Print(string line) => Console.WriteLine(line);

    /// <summary>Whether it plays a part in another robot's day, as somebody who has to live on what is there.</summary>
    protected bool IsHelper => helped is not null;

    /// <summary>Lets another robot play in this one's place, without pictures.</summary>
    protected T AsHelper<T>(T other) where T : Robot
    {
        (other.hand, other.helped) = (hand, this);
        return other;
    }

    /// <summary>A fault that the game itself has told, or a lock that stays. Whoever looks for several goes on.</summary>
    protected virtual void HandleFault(string fault) => Fail(fault);

    /// <summary>Something that must come didn't. Whoever can go on elsewhere throws.</summary>
    protected virtual void HandleTimeout(string why) => Fail(why);

    protected void Fail(string why)
    {
        helped?.Fail(why);
        fault ??= why;
        Stage.Quit();
    }

    // ---- what a hand can do ----

    protected IEnumerator<Wait> Tap(Node node) => Tap(GetScreenPosition(node));

    protected IEnumerator<Wait> Tap(Vec2 screen)
    {
        while (!Takes(screen)) yield return Wait.Frame;
        yield return Wait.For(TapImmediately(screen));
    }

    /// <summary>What has just come takes no press yet, and what has just gone took the last one.</summary>
    private static bool Takes(Vec2 screen) => Picking.FrontMost(screen) is not Game.DoubleClickGuard && !Stage.Input.ShouldIgnorePress(screen);

    /// <summary>Whatever lies there by now, as somebody does who is in a hurry.</summary>
    protected IEnumerator<Wait> TapImmediately(Vec2 screen)
    {
        var on = Picking.FrontMost(screen);
        clicks = (on, on == clicks.On ? clicks.Count + 1 : 1);
        if (clicks.Count > MostClicks) Fail($"{MostClicks} clicks on {on?.Path} led nowhere");
        hand.SimulatePointer(screen);
        yield return Wait.Frame;
        hand.SimulateButton(true);
        yield return Wait.Frame;
        hand.SimulateButton(false);
        yield return Wait.Frame;
    }

    /// <summary>Presses at the first point, goes through the others and lets go at the last.</summary>
    /// <param name="filmed">The name of a strip that shows it.</param>
    protected IEnumerator<Wait> Swipe(IReadOnlyList<Vec2> screen, int framesBetween = 4, string? filmed = null)
    {
        while (!Takes(screen[0])) yield return Wait.Frame;
        clicks = default;
        hand.SimulatePointer(screen[0]);
        yield return Wait.Frame;
        hand.SimulateButton(true);
        yield return Wait.Frame;
        for (var i = 1; i < screen.Count; i++)
        {
            for (var step = 1; step <= framesBetween; step++)
            {
                hand.SimulatePointer(Vec2.Lerp(screen[i - 1], screen[i], step / (float)framesBetween));
                yield return filmed is null ? Wait.Frame : Wait.For(TakeScreenshot(filmed));
            }
        }
        hand.SimulateButton(false);
        yield return Wait.Frame;
    }

    protected IEnumerator<Wait> Press(Key key)
    {
        clicks = default;
        hand.SimulateKey(key, true);
        yield return Wait.Frame;
        hand.SimulateKey(key, false);
        yield return Wait.Frame;
    }

    /// <summary>Where a node is on the screen.</summary>
    protected static Vec2 GetScreenPosition(Node node) => Picking.LocalToScreen(node, node.Rect.Center);

    /// <summary>Keeps a picture of what is shown now, if pictures are wanted.</summary>
    protected IEnumerator<Wait> TakeScreenshot(string name)
    {
        if (shots is null) yield break;
        hand.TakeScreenshot(Path.Combine(shots, string.Create(CultureInfo.InvariantCulture, $"{++pictures:000}-{name}.png")));
        yield return Wait.Frame;
    }

    /// <summary>A strip of pictures.</summary>
    /// <param name="pause">In seconds, between two of them.</param>
    protected IEnumerator<Wait> Film(string name, int frames = 10, float pause = 0.07f)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            yield return Wait.Seconds(pause);
            yield return Wait.For(TakeScreenshot(name));
        }
    }

    /// <summary>Waits for something that must come, and fails when it doesn't.</summary>
    protected IEnumerator<Wait> Expect(string what, Func<bool> condition, float seconds = 30)
    {
        var until = TimeoutClock + seconds;
        while (!condition())
        {
            if (TimeoutClock > until)
            {
                yield return Wait.For(TakeScreenshot("stuck"));
                HandleTimeout($"{what} did not come within {seconds} seconds");
                yield return Wait.Seconds(float.MaxValue);
            }
            yield return Wait.Frame;
        }
    }

    private void Begin()
    {
        if (Stage.Clock.Frame == 0) Stage.Persistent.StartCoroutine(Script());
        sounds?.Update();
        var seconds = Math.Min(Stopwatch.GetElapsedTime(frameStarted).TotalSeconds, LongestFrame);
        frameStarted = Stopwatch.GetTimestamp();
        TimeoutClock += seconds;
        locked = Stage.Input.IsLocked ? locked + seconds : 0;
        if (locked > LongestLock) Fail($"the pointer stayed locked: {string.Join(", ", Stage.Input.LockReasons)}");
    }

    private void AttachTo(IInputSimulator hand)
    {
        this.hand = hand;
        Log.Written += Watch;
    }

    private void LetGo() => Log.Written -= Watch;

    private IEnumerator<Wait> Script()
    {
        yield return Wait.For(Play());
        Stage.Quit();
    }

    private void Watch(LogLevel level, string text, Exception? error)
    {
        if (level == LogLevel.Error) HandleFault(text);
    }
}
