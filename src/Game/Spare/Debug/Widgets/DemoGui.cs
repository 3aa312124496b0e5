/*
 * Builds a panel of buttons in OnStart, each of which makes one call to the attribution SDK with
 * fixed sample values, plus a toggle for the privacy consent. OnCreate sets up the SDK first and
 * registers this component as its listener for attribution and HTTP results. Those callbacks don't
 * log directly: they put an action into pendingResults, and OnUpdate runs and removes the waiting
 * actions in the next frame. Since both sides use the list, each access to it must hold the lock
 * on pendingResults.
 */
using System.Diagnostics;
using System.Globalization;

namespace Quillet.Game;

/// <summary>
/// Test buttons for all methods of the attribution SDK, with sample values. The SDK calls back on other threads, so the results are logged in the next
/// frame.
/// </summary>
public sealed class DemoGui : Component, KvOnattributeChangedListener, KvHttpCallback
{
    /// <summary>
    /// The 24 buttons fill 8 rows of 3. With gaps of 8 pixels, a row is 3 * 176 + 2 * 8 = 544 wide.
    /// </summary>
    private const int ButtonsPerRow = 3;
    private const float ButtonWidth = 176, ButtonHeight = 72;

    /// <summary>
    /// Starts at 1, the level that OnCreate sends, so the first click in ChangeOnlineTimeParams
    /// sends 2.
    /// </summary>
    private static readonly PerStage<int> OnlineTimeLevel = new(static () => 1);
    private static readonly IReadOnlyDictionary<string, string> NoParams = new Dictionary<string, string>();

    /// <summary>Writes the results that have arrived since the last frame to the log. The argument is the game's time in seconds.</summary>
    private readonly List<Action<string>> pendingResults = [];

    /// <summary>
    /// Read by OnCreate as well as by the first button, which initializes the SDK again with the
    /// same three values.
    /// </summary>
    public string AppId { get; init; } = "demo";
    public string AppKey { get; init; } = "";
    public string SigningMethod { get; init; } = "avst";

    private static KVDSdk Sdk => KVDSdk.getInstance();
    /// <summary>
    /// Read anew at each use, so a login event carries the time of the click, not that of the
    /// panel's creation.
    /// </summary>
    private static long UnixSeconds => Stage.Clock.UtcNow.ToUnixTimeSeconds();
    private static long UnixMilliseconds => Stage.Clock.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>Returns the buttons. Their labels are those of the SDK's own demo, which the table of texts translates.</summary>
    private IEnumerable<(string Label, Action Click)> GetButtons() =>
    [
        ("初始化接口", () => KVDSdk.initAndroid(AppId, AppKey, SigningMethod, true)),
        ("正式支付上报", static () => LogPurchase(isTest: false)),
        ("归因数据存储到BI", static () => Sdk.sendAttributeData("appsflyer", """{"af_status":"Organic"}""")),
        ("登录事件", static () => Sdk.logEventLogin("login", "demo", "tester", UnixSeconds, 0, "1", "1", 200, 0, 0, NoParams)),
        ("设置TAG", static () => Sdk.setTags("cc", "ace", "accd")),
        ("注册事件", static () => Sdk.logEventRegist("facebook", "tester", NoParams)),
        ("测试支付事件", static () => LogPurchase(isTest: true)),
        ("完成新手引导", static () => Sdk.logEventCompletedTutorial("tutorial", "done", "demo", "1", "1", "A", 30, "demo", NoParams)),
        ("自定义事件", LogCustomEvent),
        ("添加in/out附加参数", ChangeOnlineTimeParams),
        ("激励入口展示", static () => TrackAd("type-0")),
        ("激励入口点击", static () => TrackAd("type-1")),
        ("激励广告展示", static () => TrackAd("type-2")),
        ("激励领奖", static () => TrackAd("type-5")),
        ("加载完成", static () => Sdk.trackEventLoading(true, NoParams)),
        ("登录关卡", static () => TrackLevel("levelIn")),
        ("完成关卡", static () => TrackLevel("LevelDone")),
        ("道具购买", static () => TrackProduct("Get")),
        ("道具使用", static () => TrackProduct("consume")),
        ("获取设备信息", static () => Sdk.getDeviceInfo(static info => Log.Info("deviceInfoJson=" + info))),
        ("新增用户", static () => Sdk.sendNewUserEvent(new Dictionary<string, string> { ["player"] = "tester" })),
        ("获取归因数据", static () => Log.Info(Sdk.getAttributeWithChannel(KVDSdk.AttributeChannel.AppsFlyer))),
        ("上报ccpa", static () => Sdk.trackCCPA(true, new Dictionary<string, string> { ["from"] = "demo" })),
        ("发送appsflyer event", static () => Sdk.logAppsFlyerCustomEvent("TEST_EVENT", new Dictionary<string, string> { ["player"] = "tester" })),
    ];

    /// <summary>
    /// The time in this line is that of the frame which writes it, not the moment when the SDK
    /// called.
    /// </summary>
    public void onAttributionChanged(string jsonAttr) => LogInNextFrame(time => Log.Info($" || attr={jsonAttr} >> curname = {time}"));
    /// <summary>
    /// Only the code 200 counts as success, so even a 204 is logged as failed. The request and the
    /// response text are not logged.
    /// </summary>
    public void onResponse(int code, string request, string mResponse) =>
        LogInNextFrame(_ => Log.Info(code == 200 ? "HTTP SUCCESS." : "HTTP FAILED."));

    protected override void OnCreate()
    {
        // The parameters are set before the SDK is initialized, the two listeners only afterwards.
        // Keep this order when adding calls.
        Sdk.setOnlineTimeParams(new Dictionary<string, string> { ["level"] = "1", ["coins"] = "200", ["from"] = "demo" });
        KVDSdk.init(AppId, AppKey, SigningMethod, true);
        Sdk.setOnAttributeListener(this);
        Sdk.setHttpCallback(this);
    }

    protected override void OnStart()
    {
        var buttons = new Grid { Columns = ButtonsPerRow, Spacing = (8, 12), CellSize = (ButtonWidth, ButtonHeight), FitWidth = true, FitHeight = true };
        foreach (var (label, click) in GetButtons()) buttons.Add(CreateButton(label, click));
        var privacyToggle = new Toggle { Changed = OnPrivacyToggled };
        // Shows the state that the SDK reports without running OnPrivacyToggled, which would send
        // the same value back as if the tester had chosen it.
        privacyToggle.SetWithoutNotify(Sdk.isUserAgreePrivatePolicy());
        Log.Info($" private policy is agreed ? {privacyToggle.IsOn}");
        var privacyRow = new Row
        {
            FitWidth = true, FitHeight = true, Spacing = 20,
            Children = [privacyToggle, new Label { Text = "agree private policy", TextSize = Theme.Small, Color = Theme.Ink }],
        };
        Node.Add(new ToolGroup("The attribution kit") { Children = [buttons, privacyRow] });
    }

    protected override void OnUpdate()
    {
        // Held for the loop and for Clear together. Otherwise a result that arrives between the
        // two would be removed without being logged.
        lock (pendingResults)
        {
            // Each action runs in its own TryOrDefault call. The returned value is of no interest
            // here.
            foreach (var logResult in pendingResults) CUtils.TryOrDefault(() => InvokeWithTime(logResult), false);
            pendingResults.Clear();
        }
    }

    protected override void OnFocus(bool focused) => Log.Info($"focus = {focused}");

    /// <summary>
    /// Runs the same way for both values of the argument, which isn't logged. The process object
    /// holds system resources and is therefore disposed at the end.
    /// </summary>
    protected override void OnPause(bool paused)
    {
        using var process = Process.GetCurrentProcess();
        Log.Info(process.ProcessName);
        Log.Info($"{process.Id}");
    }

    /// <summary>
    /// The name keeps the untranslated label, so a button can be found by the same name in each
    /// language, while its text is translated.
    /// </summary>
    private static Button CreateButton(string label, Action click) => new(Theme.Blue, LanguageManager.Get(label), 22)
    {
        Name = label, Picture = Theme.Blue.Small, Size = (ButtonWidth, ButtonHeight), Click = click,
    };

    /// <summary>
    /// Called from the SDK's threads. It only stores the action, so the lock is held briefly and
    /// the clock is read later, in OnUpdate.
    /// </summary>
    private void LogInNextFrame(Action<string> logResult)
    {
        lock (pendingResults) pendingResults.Add(logResult);
    }

    /// <summary>
    /// Returns a value only because TryOrDefault is given a function with a result.
    /// </summary>
    private static bool InvokeWithTime(Action<string> logResult)
    {
        // The invariant culture gives a decimal point everywhere, such as 12.5 and not 12,5.
        logResult(Stage.Clock.Time.ToString(CultureInfo.InvariantCulture));
        return true;
    }

    private static void OnPrivacyToggled(bool isAgreed)
    {
        Log.Info($"agree private policy is {isAgreed}");
        Sdk.setUserIsAgreePrivatePolicy(isAgreed);
    }

    // ---- SDK calls with sample values ----

    private static void LogCustomEvent()
    {
        // The times before and after the call show in the log how many milliseconds the call
        // itself takes.
        KvdLog.Write($"logCustomEvent start{UnixMilliseconds}");
        // The exception is never thrown, so its text has no stack trace:
        // "System.InvalidOperationException: A sample".
        Sdk.logCustomEvent("name", "",
            new Dictionary<string, string> { ["p1"] = $"{new InvalidOperationException("A sample")}", ["p2"] = "1", ["p3"] = "teststr" });
        KvdLog.Write($"logCustomEvent end{UnixMilliseconds}");
    }

    /// <summary>Sets other parameters at each call.</summary>
    private static void ChangeOnlineTimeParams()
    {
        // The second key contains the level too, so it differs at each click: the first sends
        // level = 2 and level22 = startlevel, the second level = 3 and level23 = startlevel.
        var level = ++OnlineTimeLevel.Value;
        Sdk.setOnlineTimeParams(new Dictionary<string, string> { ["level"] = $"{level}", [$"level2{level}"] = "startlevel" });
    }

    /// <summary>
    /// The two purchase buttons send the same data and differ only in isTest.
    /// </summary>
    private static void LogPurchase(bool isTest) => Sdk.logEventPurchase("demo", "coins", "Coins", 99, 99, "USD", isTest, false, false, NoParams);
    /// <summary>
    /// Here and in the next two methods, the type is all that distinguishes the buttons. The other
    /// values are the same for each.
    /// </summary>
    private static void TrackAd(string type) => Sdk.trackAd(type, "video", "shop", "1", "test", "1", "1", "1", "1", 200, 0, 0, NoParams);
    private static void TrackLevel(string type) => Sdk.trackLevel(type, "1", "1", "", 1, "normal", "win", "map", "A", 0, "1", 200, 0, 0, NoParams);
    private static void TrackProduct(string type) => Sdk.trackProduct(type, "hint", "1", "bulb", 1, 2, "play", "1", "1", "1", "shop", "A", "1", "1", NoParams);
}
