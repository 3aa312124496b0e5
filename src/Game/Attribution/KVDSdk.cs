using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

using Map = IReadOnlyDictionary<string, string>;

/// <summary>
/// The way to the studio's own kit for attribution. It writes a line for each call, sends nothing before <see cref="init"/>, and
/// brings answers from the kit's threads to the main one.
/// </summary>
public sealed partial class KVDSdk : Component
{
    public enum AttributeChannel { AppsFlyer, Adjust }

    public const string sdkVer = "4.0.6";

    private static readonly PerStage<KVDSdk?> instance = new();
    private static readonly PerStage<bool> _isInit = new();

    private readonly List<Action<string>> actionlist = [];

    public static bool isInit { get => _isInit.Value; private set => _isInit.Value = value; }

    public static KVDSdk getInstance() => instance.Value ??= Stage.Persistent.Add(new Node("KVDSdk")).Add<KVDSdk>();

    public static void init(string appId, string appKey, string signWay, bool isDebug = false)
    {
        if (checkInitParams(appId, appKey, signWay)) initAndroid(appId, appKey, signWay, isDebug);
    }

    public static void initAndroid(string appId, string appKey, string signWay, bool isDebug = false)
    {
        KvdUtils.Log("initAndroid.");
        getInstance();
        if (!checkInitParams(appId, appKey, signWay)) return;
        KVDAndroid.kvdSdkInit(appId, appKey, signWay.ToLowerInvariant(), isDebug);
        isInit = true;
    }

    /// <summary>Blanks around a value do no harm, those within it do.</summary>
    public static bool checkInitParams(string? appid, string? appkey, string? signWay)
    {
        foreach (var value in new[] { appid, appkey, signWay })
        {
            if (value is not null && !value.Trim().Contains(' ')) continue;
            KvdUtils.Log("Invalid parameters");
            return false;
        }
        return true;
    }

    public static bool checkAvailable()
    {
        if (!isInit) KvdUtils.Log("KVDSdk: SDK not init .");
        return isInit;
    }

    /// <summary>Empty for none.</summary>
    public static string dic2json(Map? map) => map is null ? "" : JsonConvert.SerializeObject(map);

    /// <summary>Calls in the next frame, on the main thread. Any thread may ask for it.</summary>
    public void QueueOnMainThread(Action<string> action)
    {
        lock (actionlist) actionlist.Add(action);
    }

    protected override void OnUpdate()
    {
        Action<string>[] due;
        lock (actionlist)
        {
            if (actionlist.Count == 0) return;
            due = [.. actionlist];
            actionlist.Clear();
        }
        var time = Stage.Clock.Time.ToString(CultureInfo.InvariantCulture);
        // One may queue the next.
        foreach (var action in due)
        {
            try { action(time); }
            catch (Exception error) { KvdUtils.Log($"{error}"); }
        }
    }
}
