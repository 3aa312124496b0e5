using System.Globalization;

namespace Quillet.Game;

/// <summary>
/// Test buttons for all methods of the attribution SDK, with sample values. The SDK calls back on other threads, so the results are logged in the next
/// frame.
/// </summary>
public sealed class DemoGui : Component, KvOnattributeChangedListener, KvHttpCallback
{
    private const int ButtonsPerRow = 3;
    private const float ButtonWidth = 176;

    private static readonly PerStage<int> onlineTimeParamsValue = new(static () => 1);
    private static readonly IReadOnlyDictionary<string, string> noParams = new Dictionary<string, string>();

    private readonly List<Action<string>> actionlist = [];

    public string android_appId { get; init; } = "demo";
    public string android_appKey { get; init; } = "";
    public string android_signWay { get; init; } = "avst";

    private static KVDSdk Kit => KVDSdk.getInstance();
    private static string Now => $"{GetTimeStamp(seconds: false)}";

    /// <summary>Returns the buttons. Their labels are those of the SDK's own demo.</summary>
    private IEnumerable<(string Label, Action Call)> GetCalls() =>
    [
        ("初始化接口", () => KVDSdk.initAndroid(android_appId, android_appKey, android_signWay, true)),
        ("正式支付上报", () => Purchase(isTest: false)),
        ("归因数据存储到BI", () => Kit.sendAttributeData("appsflyer", """{"af_status":"Organic"}""")),
        ("登录事件", () => Kit.logEventLogin("login", "demo", "tester", GetTimeStamp(true), 0, "1", "1", 200, 0, 0, noParams)),
        ("设置TAG", () => Kit.setTags("cc", "ace", "accd")),
        ("注册事件", () => Kit.logEventRegist("facebook", "tester", noParams)),
        ("测试支付事件", () => Purchase(isTest: true)),
        ("完成新手引导", () => Kit.logEventCompletedTutorial("tutorial", "done", "demo", "1", "1", "A", 30, "demo", noParams)),
        ("自定义事件", LogCustomEvent),
        ("添加in/out附加参数", AddOnlineTimeParams),
        ("激励入口展示", () => TrackAd("type-0")), ("激励入口点击", () => TrackAd("type-1")), ("激励广告展示", () => TrackAd("type-2")), ("激励领奖", () => TrackAd("type-5")),
        ("加载完成", () => Kit.trackEventLoading(true, noParams)),
        ("登录关卡", () => TrackLevel("levelIn")), ("完成关卡", () => TrackLevel("LevelDone")),
        ("道具购买", () => TrackProduct("Get")), ("道具使用", () => TrackProduct("consume")),
        ("获取设备信息", () => Kit.getDeviceInfo(info => Log1("deviceInfoJson=" + info))),
        ("新增用户", () => Kit.sendNewUserEvent(new Dictionary<string, string> { ["player"] = "tester" })),
        ("获取归因数据", () => Log1(Kit.getAttributeWithChannel(KVDSdk.AttributeChannel.AppsFlyer))),
        ("上报ccpa", () => Kit.trackCCPA(true, new Dictionary<string, string> { ["from"] = "demo" })),
        ("发送appsflyer event", () => Kit.logAppsFlyerCustomEvent("TEST_EVENT", new Dictionary<string, string> { ["player"] = "tester" })),

    ];

    public static long GetTimeStamp(bool seconds) => seconds ? Stage.Clock.UtcNow.ToUnixTimeSeconds() : Stage.Clock.UtcNow.ToUnixTimeMilliseconds();

    public void onAttributionChanged(string jsonAttr) => Add(time => Log1($" || attr={jsonAttr} >> curname = {time}"));
    public void onResponse(int code, string request, string mResponse) => Add(_ => Log1(code == 200 ? "HTTP SUCCESS." : "HTTP FAILED."));

    protected override void OnCreate()
    {
        Kit.setOnlineTimeParams(new Dictionary<string, string> { ["level"] = "1", ["coins"] = "200", ["from"] = "demo" });
        KVDSdk.init(android_appId, android_appKey, android_signWay, true);
        Kit.setOnAttributeListener(this);
        Kit.setHttpCallback(this);
    }

    protected override void OnStart()
    {
        var buttons = new Grid { Columns = ButtonsPerRow, Spacing = (8, 12), CellSize = (ButtonWidth, 72), FitWidth = true, FitHeight = true };
        foreach (var (label, call) in GetCalls())
            buttons.Add(new Button(Theme.Blue, LanguageManager.Get(label), 22)
            {
                Name = label, Picture = Theme.Blue.Small, Size = (ButtonWidth, 72), Click = call,
            });
        var agreed = new Toggle { Changed = OnAgreedChanged };
        agreed.SetWithoutNotify(Kit.isUserAgreePrivatePolicy());
        Log1($" private policy is agreed ? {agreed.IsOn}");
        Node.Add(new ToolGroup("The attribution kit")
        {
            Children = [buttons, new Row
            {
                FitWidth = true, FitHeight = true, Spacing = 20,
                Children = [agreed, new Label { Text = "agree private policy", TextSize = Theme.Small, Color = Theme.Ink }],
            }],
        });
    }

    protected override void OnUpdate()
    {
        lock (actionlist)
        {
            foreach (var action in actionlist) CUtils.TryOrDefault(() => Run(action), false);
            actionlist.Clear();
        }
    }

    protected override void OnFocus(bool focused) => Log1($"focus = {focused}");

    protected override void OnPause(bool paused)
    {
        using var process = System.Diagnostics.Process.GetCurrentProcess();
        Log1(process.ProcessName);
        Log1($"{process.Id}");
    }

    private static bool Run(Action<string> action)
    {
        action(Stage.Clock.Time.ToString(CultureInfo.InvariantCulture));
        return true;
    }

    private void Add(Action<string> action)
    {
        lock (actionlist) actionlist.Add(action);
    }

    private static void OnAgreedChanged(bool isAgreed)
    {
        Log1($"agree private policy is {isAgreed}");
        Kit.setUserIsAgreePrivatePolicy(isAgreed);
    }

    private static void LogCustomEvent()
    {
        KvdLog.Write("logCustomEvent start" + Now);
        Kit.logCustomEvent("name", "",
            new Dictionary<string, string> { ["p1"] = $"{new InvalidOperationException("A sample")}", ["p2"] = "1", ["p3"] = "teststr" });
        KvdLog.Write("logCustomEvent end" + Now);
    }

    private static void AddOnlineTimeParams()
    {
        var value = ++onlineTimeParamsValue.Value;
        Kit.setOnlineTimeParams(new Dictionary<string, string> { ["level"] = $"{value}", [$"level2{value}"] = "startlevel" });
    }

    private static void Purchase(bool isTest) => Kit.logEventPurchase("demo", "coins", "Coins", 99, 99, "USD", isTest, false, false, noParams);
    private static void TrackAd(string type) => Kit.trackAd(type, "video", "shop", "1", "test", "1", "1", "1", "1", 200, 0, 0, noParams);
    private static void TrackLevel(string type) => Kit.trackLevel(type, "1", "1", "", 1, "normal", "win", "map", "A", 0, "1", 200, 0, 0, noParams);
    private static void TrackProduct(string type) => Kit.trackProduct(type, "hint", "1", "bulb", 1, 2, "play", "1", "1", "1", "shop", "A", "1", "1", noParams);

    private static void Log1(string text) => Log.Info(text);
}
