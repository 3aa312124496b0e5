using System.Collections.Concurrent;
using System.Globalization;

namespace Quillet.Engine;

/// <summary>How a stage is set up.</summary>
public sealed record StageOptions
{
    /// <summary>Where the player's data lies.</summary>
    public required string DataFolder { get; init; }
    /// <summary>Where the content lies; found beside or above the program if left out.</summary>
    public string? ContentFolder { get; init; }
    public int? Seed { get; init; }
    public DateTimeOffset? Now { get; init; }
    /// <summary>No window and no sound; the clock is steady.</summary>
    public bool Headless { get; init; }
    /// <summary>Time passes by frames, not by the wall, so that each run is the same.</summary>
    public bool IsDeterministic { get; init; }
    public Vec2 Size { get; init; } = Canvas.WordGameSize;
}

/// <summary>
/// Everything that a running game stands on. There is one at a time; a host (the window, or a test) sets it up,
/// feeds it input and moves it frame by frame.
/// </summary>
public static class Stage
{
    /// <summary>When no frame comes for longer, the computer has slept.</summary>
    private static readonly TimeSpan LongestFrame = TimeSpan.FromMinutes(1);
    /// <summary>Who does nothing for longer has left the computer, maybe for another one.</summary>
    private static readonly TimeSpan LongestRest = TimeSpan.FromMinutes(10);

    private static readonly ConcurrentQueue<Action> Posted = new();
    private static readonly List<EngineObject> Doomed = [];
    private static Node root = null!;
    private static bool focused, paused;
    /// <summary>When the player last did something.</summary>
    private static double stirred;

    public static Clock Clock { get; private set; } = null!;
    public static RandomSource Random { get; private set; } = null!;
    public static Screen Screen { get; private set; } = null!;
    public static Scenes Scenes { get; private set; } = null!;
    public static Input Input { get; private set; } = null!;
    public static Pictures Pictures { get; private set; } = null!;
    public static Store Store { get; private set; } = null!;
    public static Bundles Bundles { get; private set; } = null!;
    public static Web Web { get; private set; } = null!;
    public static Audio Audio { get; private set; } = null!;

    /// <summary>The folder of the player's data.</summary>
    public static string DataFolder { get; private set; } = "";
    public static bool Headless { get; private set; }
    /// <summary>The computer's own language and country; the program itself runs in the invariant culture.</summary>
    public static CultureInfo PlayerCulture { get; private set; } = null!;

    /// <summary>Holds the loaded scenes.</summary>
    public static Node World { get; private set; } = null!;
    /// <summary>Holds what outlives them.</summary>
    public static Node Persistent { get; private set; } = null!;
    /// <summary>The camera that the widgets are drawn by.</summary>
    public static Camera UiCamera { get; private set; } = null!;
    /// <summary>All that draw now, in no order.</summary>
    public static List<Camera> Cameras { get; } = [];

    /// <summary>Set to have the host close the window after this frame.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Whether the player is at this window: it has the focus, and isn't minimised.</summary>
    public static bool IsInForeground => focused && !paused;

    internal static ActiveComponents ActiveComponents { get; private set; } = new();
    internal static Coroutines Coroutines { get; private set; } = new();
    internal static Tweens Tweens { get; private set; } = new();
    internal static Widgets Widgets { get; private set; } = new();

    /// <summary>From here on all numbers and dates are read and written in one way, wherever the player lives. A program's first line.</summary>
    public static void UseInvariantCulture()
    {
        PlayerCulture ??= CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = CultureInfo.InvariantCulture;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.InvariantCulture;
    }

    public static void Open(StageOptions options)
    {
        UseInvariantCulture();
        (IsQuitting, focused, paused, stirred) = (false, true, false, 0);
        Headless = options.Headless;
        DataFolder = options.DataFolder;
        Store = new Store(options.DataFolder);
        Clock = new Clock(options.Now, options.Headless || options.IsDeterministic);
        Random = new RandomSource(options.Seed);
        Screen = new Screen();
        Screen.Resize(options.Size);
        Input = new Input();
        Bundles = new Bundles(options.ContentFolder ?? Bundles.FindRoot());
        Pictures = new Pictures();
        Web = new Web(Post) { Offline = options.Headless };
        Audio = new Audio(enabled: !options.Headless);
        Scenes = new Scenes();
        (ActiveComponents, Coroutines, Tweens, Widgets) = (new(), new(), new(), new());

        root = new Node("");
        root.Refresh();
        World = root.Add(new Node("World"));
        Persistent = root.Add(new Node("Kept"));
        UiCamera = Persistent.Add(new Camera("UICamera"));
    }

    /// <summary>Ends the game in good order: everything is told, destroyed and saved.</summary>
    public static void Close()
    {
        ActiveComponents.Notify(AppEvent.Quit, true);
        // What workers have handed back meanwhile still counts.
        RunPosted();
        // While they go, the scenes may still lean on what outlives them.
        World.DestroyNow();
        Web.Dispose();
        root.DestroyNow();
        Coroutines.StopAll();
        Doomed.Clear();
        Posted.Clear();
        Cameras.Clear();
        Audio.Dispose();
        Renderer.Close();
        SafeFile.WaitForWrites();
        Store.Dispose();
    }

    /// <summary>Runs on the main thread at the start of the next frame. May be called from any thread.</summary>
    public static void Post(Action call) => Posted.Enqueue(call);

    public static void Quit() => IsQuitting = true;

    /// <summary>A hidden window is silent.</summary>
    public static void SetPaused(bool paused)
    {
        Audio.SetPaused(paused);
        ActiveComponents.Notify(AppEvent.Pause, Stage.paused = paused);
        // There may be no frame for long.
        if (paused) Store.Save();
    }

    public static void SetFocused(bool focused)
    {
        // However long the player was away, this tells it.
        Clock.RestartFrameTimer();
        stirred = Clock.RealTime;
        if (focused) Clock.RefreshTimeZone();
        // The window will tell a release, though the finger hasn't let go.
        else Input.CancelPress();
        ActiveComponents.Notify(AppEvent.Focus, Stage.focused = focused);
    }

    /// <summary>Everything of one frame but the drawing, which the host does between the two halves.</summary>
    public static void Update(float seconds)
    {
        NoticeAbsence();
        Clock.Advance(seconds);
        RunPosted();
        Scenes.Update();
        Input.Update();
        ActiveComponents.Update();
        Coroutines.Update();
        Tweens.Update();
        ActiveComponents.LateUpdate();
        Widgets.Update();
        Audio.Update(Clock.RealDelta);
    }

    /// <summary>What comes after the drawing.</summary>
    public static void EndFrame()
    {
        Coroutines.Update(frameEnd: true);
        for (var i = 0; i < Doomed.Count; i++) Doomed[i].DestroyNow();
        Doomed.Clear();
        Input.EndFrame();
        Store.EndFrame();
    }

    internal static bool IsRoot(Node node) => node == root;

    internal static void DestroyLater(EngineObject thing)
    {
        if (!thing.Destroyed && !Doomed.Contains(thing)) Doomed.Add(thing);
    }

    /// <summary>
    /// A computer that slept with the game in front has told nobody, and neither has a player who went to bed beside it. To the game both are a
    /// player who looked away for so long.
    /// </summary>
    private static void NoticeAbsence()
    {
        var away = Clock.TimeSinceLastFrame;
        if (Input.HasNewInput)
        {
            if (away.Duration() < LongestFrame && TimeSpan.FromSeconds(Clock.RealTime - stirred) is var rest && rest > LongestRest) away = rest;
            stirred = Clock.RealTime;
        }
        if (!focused || away.Duration() < LongestFrame) return;
        Clock.RunInPast(away, static () => ActiveComponents.Notify(AppEvent.Focus, false));
        SetFocused(true);
    }

    /// <summary>What they post themselves has its turn later.</summary>
    private static void RunPosted()
    {
        for (var left = Posted.Count; left > 0 && Posted.TryDequeue(out var call); left--) Guard(call);
    }

    private static void Guard(Action call)
    {
        try { call(); }
        catch (Exception error) { Log.Error($"A posted call failed: {error.Message}", error); }
    }
}
