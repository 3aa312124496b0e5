using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

using Parameters = IReadOnlyDictionary<string, string>;

/// <summary>
/// The studio's own SDK for statistics and advertising campaigns. Most calls are ignored until <see cref="init"/> has been called. Callbacks run on the
/// main thread.
/// </summary>
public sealed partial class KVDSdk : Component
{
    public enum AttributeChannel { AppsFlyer, Adjust }

    public const string sdkVer = "4.0.6";

    private static readonly PerStage<KVDSdk?> InstancePerStage = new();
    private static readonly PerStage<bool> IsInitializedPerStage = new();

    /// <summary>Actions to run on the main thread in the next frame. Lock the list before using it, because other threads add actions.</summary>
    private readonly List<Action<string>> queuedActions = [];

    public static bool isInitialized { get => IsInitializedPerStage.Value; private set => IsInitializedPerStage.Value = value; }

    public static KVDSdk getInstance() => InstancePerStage.Value ??= Stage.Persistent.Add(new Node("KVDSdk")).Add<KVDSdk>();

    /// <summary>Initialises the SDK. Does nothing if one of the values is invalid.</summary>
    public static void init(string appId, string appKey, string signWay, bool isDebug = false)
    {
        if (checkInitParams(appId, appKey, signWay)) initAndroid(appId, appKey, signWay, isDebug);
    }

    public static void initAndroid(string appId, string appKey, string signWay, bool isDebug = false)
    {
        KvdLog.Write("initAndroid.");
        getInstance();
        if (!checkInitParams(appId, appKey, signWay)) return;
        KVDAndroid.kvdSdkInit(appId, appKey, signWay.ToLowerInvariant(), isDebug);
        isInitialized = true;
    }

    /// <summary>Returns whether the SDK is initialised. If it isn't, this is logged.</summary>
    public static bool checkAvailable()
    {
        if (!isInitialized) KvdLog.Write("KVDSdk: SDK not init .");
        return isInitialized;
    }

    /// <summary>Converts parameters to JSON. Returns an empty string for null.</summary>
    public static string ToJson(Parameters? parameters) => parameters is null ? "" : JsonConvert.SerializeObject(parameters);

    /// <summary>Runs an action on the main thread in the next frame. Can be called from any thread.</summary>
    /// <param name="action">The action to run. Its argument is the time of the game's clock in seconds.</param>
    public void QueueOnMainThread(Action<string> action)
    {
        lock (queuedActions) queuedActions.Add(action);
    }

    protected override void OnUpdate()
    {
        Action<string>[] due;
        lock (queuedActions)
        {
            if (queuedActions.Count == 0) return;
            due = [.. queuedActions];
            queuedActions.Clear();
        }
        var time = Stage.Clock.Time.ToString(CultureInfo.InvariantCulture);
        // Run the actions after releasing the lock, because an action can add another one.
        foreach (var action in due)
        {
            try { action(time); }
            catch (Exception error) { KvdLog.Write($"{error}"); }
        }
    }

    /// <summary>Checks the values that are needed to initialise the SDK. They must not be null or contain spaces, except at the beginning and end.</summary>
    private static bool checkInitParams(string? appId, string? appKey, string? signWay)
    {
        foreach (var value in new[] { appId, appKey, signWay })
        {
            if (value is not null && !value.Trim().Contains(' ')) continue;
            KvdLog.Write("Invalid parameters");
            return false;
        }
        return true;
    }
}
