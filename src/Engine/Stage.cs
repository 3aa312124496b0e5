using System.Collections.Concurrent;
using System.Globalization;

namespace Quillet.Engine;

/// <summary>
/// Gives access to all parts of the engine and runs the game loop. Only one game can run at a time. Its host, a window or a test, opens the stage,
/// passes input to the stage and calls <see cref="Update"/> and <see cref="EndFrame"/> for each frame.
/// </summary>
public static class Stage
{
    private static readonly ConcurrentQueue<Action> PostedActions = new();
    private static readonly List<EngineObject> PendingDestruction = [];
    private static AbsenceDetector absenceDetector = new();
    private static bool isFocused, isPaused;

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

    /// <summary>The folder in which the player's data is saved.</summary>
    public static string DataFolder { get; private set; } = "";

    public static bool IsHeadless { get; private set; }

    /// <summary>The language and country that are set on the player's computer. The program itself uses the invariant culture.</summary>
    public static CultureInfo PlayerCulture { get; private set; } = null!;

    /// <summary>The parent of all loaded scenes.</summary>
    public static Node World { get; private set; } = null!;

    /// <summary>The parent of nodes that stay when another scene is loaded.</summary>
    public static Node Persistent { get; private set; } = null!;

    /// <summary>The camera that draws the user interface.</summary>
    public static Camera UiCamera { get; private set; } = null!;

    /// <summary>All active cameras, in no particular order.</summary>
    public static List<Camera> Cameras { get; } = [];

    /// <summary>Whether <see cref="Quit"/> was called. The host then closes the game after the current frame.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Whether the window has the focus and isn't minimised.</summary>
    public static bool IsInForeground => isFocused && !isPaused;

    /// <summary>The parent of <see cref="World"/> and <see cref="Persistent"/>.</summary>
    internal static Node Root { get; private set; } = null!;

    internal static ActiveComponents ActiveComponents { get; private set; } = new();
    internal static Coroutines Coroutines { get; private set; } = new();
    internal static Tweens Tweens { get; private set; } = new();
    internal static Widgets Widgets { get; private set; } = new();

    /// <summary>Makes the program read and write numbers and dates the same way in every country. Programs call this before anything else.</summary>
    public static void UseInvariantCulture()
    {
        PlayerCulture ??= CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = CultureInfo.InvariantCulture;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.InvariantCulture;
    }

    public static void Open(StageOptions options)
    {
        UseInvariantCulture();
        IsQuitting = false;
        isFocused = true;
        isPaused = false;
        absenceDetector = new AbsenceDetector();
        IsHeadless = options.IsHeadless;
        DataFolder = options.DataFolder;
        Store = new Store(options.DataFolder);
        Clock = new Clock(options.Now, options.IsHeadless || options.IsDeterministic);
        Random = new RandomSource(options.Seed);
        Screen = new Screen();
        Screen.Resize(options.Size);
        Input = new Input();
        Bundles = new Bundles(options.ContentFolder ?? Bundles.FindRoot());
        Pictures = new Pictures();
        Web = new Web(Post) { IsOffline = options.IsHeadless };
        Audio = new Audio(enabled: !options.IsHeadless);
        Scenes = new Scenes();
        ActiveComponents = new ActiveComponents();
        Coroutines = new Coroutines();
        Tweens = new Tweens();
        Widgets = new Widgets();

        Root = new Node("");
        Root.UpdateActiveState();
        World = Root.Add(new Node("World"));
        Persistent = Root.Add(new Node("Kept"));
        UiCamera = Persistent.Add(new Camera("UICamera"));
    }

    /// <summary>Ends the game: notifies all components, destroys all nodes and saves the player's data.</summary>
    public static void Close()
    {
        ActiveComponents.Notify(AppEvent.Quit, value: true);
        // Runs the actions that background threads have posted since the last frame.
        RunPostedActions();
        // Scenes are destroyed before the persistent nodes, because scenes may still use those.
        World.DestroyNow();
        Web.Dispose();
        Root.DestroyNow();
        Coroutines.StopAll();
        PendingDestruction.Clear();
        PostedActions.Clear();
        Cameras.Clear();
        Audio.Dispose();
        Renderer.Close();
        SafeFile.WaitForWrites();
        Store.Dispose();
    }

    /// <summary>Runs an action on the main thread at the start of the next frame. May be called from any thread.</summary>
    public static void Post(Action action) => PostedActions.Enqueue(action);

    public static void Quit() => IsQuitting = true;

    /// <summary>Called by the host when the window was minimised or restored. The game is silent while it is minimised.</summary>
    public static void SetPaused(bool paused)
    {
        Audio.SetPaused(paused);
        isPaused = paused;
        ActiveComponents.Notify(AppEvent.Pause, paused);
        // Data is usually saved at the end of a frame, but a minimised game has no frames.
        if (paused) Store.Save();
    }

    /// <summary>Called by the host when the window gained or lost the keyboard focus.</summary>
    public static void SetFocused(bool focused)
    {
        // The change of focus already tells all components that the player was away.
        absenceDetector.Restart();
        if (focused) Clock.RefreshTimeZone();
        // A window that loses the focus reports that the mouse button was released, even if the player still holds it. This isn't a click.
        else Input.CancelPress();
        isFocused = focused;
        ActiveComponents.Notify(AppEvent.Focus, focused);
    }

    /// <summary>Starts a frame and runs the game's logic. The host then draws and calls <see cref="EndFrame"/>.</summary>
    /// <param name="seconds">The time since the last frame.</param>
    public static void Update(float seconds)
    {
        ReportAbsence();
        Clock.Advance(seconds);
        RunPostedActions();
        Scenes.Update();
        Input.Update();
        ActiveComponents.Update();
        Coroutines.Update();
        Tweens.Update();
        ActiveComponents.LateUpdate();
        Widgets.Update();
        Audio.Update(Clock.RealDelta);
    }

    /// <summary>Ends a frame after it was drawn.</summary>
    public static void EndFrame()
    {
        Coroutines.Update(isFrameEnd: true);
        // Destroying an object may add more objects to this list.
        for (var i = 0; i < PendingDestruction.Count; i++) PendingDestruction[i].DestroyNow();
        PendingDestruction.Clear();
        Input.EndFrame();
        Store.EndFrame();
    }

    internal static bool IsRoot(Node node) => node == Root;

    /// <summary>Destroys an object at the end of the frame.</summary>
    internal static void DestroyLater(EngineObject target)
    {
        if (!target.IsDestroyed && !PendingDestruction.Contains(target)) PendingDestruction.Add(target);
    }

    /// <summary>
    /// If the player was away while the window kept the focus, tells all components that the focus was lost and regained, as if the player had used
    /// another window.
    /// </summary>
    private static void ReportAbsence()
    {
        if (absenceDetector.FindAbsence() is not { } absence || !isFocused) return;
        Clock.RunInPast(absence, static () => ActiveComponents.Notify(AppEvent.Focus, false));
        SetFocused(true);
    }

    /// <summary>Runs the actions that were posted before this call. If they post further actions, those wait for the next frame.</summary>
    private static void RunPostedActions()
    {
        for (var remaining = PostedActions.Count; remaining > 0 && PostedActions.TryDequeue(out var action); remaining--)
        {
            try { action(); }
            catch (Exception error) { Log.Error($"A posted action failed: {error.Message}", error); }
        }
    }
}
