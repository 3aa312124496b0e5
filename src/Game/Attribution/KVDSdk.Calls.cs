/*
 * Turns typed event, settings and callback calls into an operation name with an ordered list of
 * name/value pairs, and hands them to KVDAndroid. Most events go through Send, which logs with
 * Trace and then forwards with Call; Call drops the event while checkAvailable returns false, so
 * init has to succeed first. Events whose log text differs from what is forwarded call Trace and
 * Call themselves. setOnlineTimeParams, trackCCPA, the privacy agreement and the attribution
 * getter work without init. Nothing is queued for later: a call or callback rejected before init
 * is lost.
 */
namespace Quillet.Game;

using Map = IReadOnlyDictionary<string, string>;
using Values = (string Name, object? Value)[];

// The methods of the SDK. The order of the values in each call is fixed by the SDK.
public sealed partial class KVDSdk
{
    private const string Separator = " || ";

    /// <summary>
    /// KVDAndroid.Call recognises this operation by its name and passes the first two values by
    /// index to the attribution listener, so channel must stay first and the attribution second. No
    /// customParams pair is added.
    /// </summary>
    public void sendAttributeData(string channel, string attribution)
    {
        Values values = [("channel", channel), ("json", attribution)];
        Trace(nameof(sendAttributeData), values, Separator);
        if (!checkAvailable()) return;
        KvdLog.Write(">>>>>>>>>>>>>sendAttributeData");
        KVDAndroid.Call(nameof(sendAttributeData), values);
    }

    public void logEventLogin(string type, string channel, string name, long intime, long outtime, string toplevelid, string userlevel,
        int coinnum, int diamondnum, int starnum, Map? customParams) => Send(nameof(logEventLogin), customParams, "",
            ("type", type), ("loginChannel", channel), ("name", name), ("intime", intime), ("outtime", outtime),
            ("toplevelid", toplevelid), ("userlevel", userlevel), ("coinnum", coinnum), ("diamondnum", diamondnum), ("starnum", starnum));

    /// <summary>Reports a registration. The player's name isn't logged.</summary>
    public void logEventRegist(string registChannel, string name, Map? customParams)
    {
        // Send logs every value it forwards, so logging and forwarding are separate steps here to
        // keep the name out of the log. customParams is still logged in full.
        Trace(nameof(logEventRegist), [("registChannel", registChannel)], Separator, customParams);
        Call(nameof(logEventRegist), customParams, ("registChannel", registChannel), ("name", name));
    }

    /// <param name="usdPrice">In cents.</param>
    /// <param name="price">In hundredths of the currency.</param>
    public void logEventPurchase(string channel, string itemid, string itemName, int usdPrice, int price, string currency, bool isTest,
        bool isTrial, bool isScalp, Map? customParams)
    {
        // Prices are forwarded as the integers given, without conversion: 4.99 dollars has to
        // arrive as 499 and is reported as usdPrice=499.
        Values item = [("channel", channel), ("itemid", itemid), ("itemName", itemName), ("usdPrice", usdPrice), ("price", price), ("currency", currency)];
        // The log lists isTest before isTrial while the SDK gets them the other way round. Send
        // takes one list for both, so it can't be used here.
        Trace(nameof(logEventPurchase), [.. item, ("isTest", isTest), ("isTrial", isTrial), ("isScalp", isScalp)], Separator, customParams);
        // The SDK expects isTrial before isTest.
        Call(nameof(logEventPurchase), customParams, [.. item, ("isTrial", isTrial), ("isTest", isTest), ("isScalp", isScalp)]);
    }

    public void logEventCompletedTutorial(string type, string state, string channel, string levelid, string userlevel, string abtest,
        int length, string userfrom, Map? customParams) => Send(nameof(logEventCompletedTutorial), customParams, "",
            ("type", type), ("state", state), ("channel", channel), ("levelid", levelid),
            ("userlevel", userlevel), ("abtest", abtest), ("length", length), ("userfrom", userfrom));

    /// <summary>
    /// With the names a and b, the logged values read "eventName=a || eventId=b", followed by
    /// customParams.
    /// </summary>
    public void logCustomEvent(string eventName, string eventId, Map? customParams) =>
        Send(nameof(logCustomEvent), customParams, Separator, ("eventName", eventName), ("eventId", eventId));

    public void logAppsFlyerCustomEvent(string eventName, Map? customParams)
    {
        // The log line starts with logCustomEvent, whereas the operation in the report file is
        // afSendEvent.
        Trace(nameof(logCustomEvent), [("eventName", eventName)], Separator, customParams);
        Call("afSendEvent", customParams, ("eventName", eventName));
    }

    /// <summary>
    /// The first nine parameters are all strings, so the compiler can't notice two swapped
    /// arguments. Keep the pairs in step with them when changing the signature.
    /// </summary>
    public void trackAd(string type, string adtype, string entryid, string adid, string adplatform, string positionid, string levelid,
        string userlevel, string toplevelid, int coinnum, int diamondnum, int starnum, Map? customParams) => Send(nameof(trackAd), customParams, "",
            ("type", type), ("adtype", adtype), ("entryid", entryid), ("adid", adid), ("adplatform", adplatform), ("positionid", positionid),
            ("levelid", levelid), ("userlevel", userlevel), ("toplevelid", toplevelid),
            ("coinnum", coinnum), ("diamondnum", diamondnum), ("starnum", starnum));

    /// <summary>
    /// usepropcont is turned into text here, while the other counts stay integers. KVDAndroid
    /// formats each value as text anyway, so 3 appears as "3" in the report either way.
    /// </summary>
    public void trackLevel(string type, string levelid, string userlevel, string activityid, int playtimes, string leveltype, string result,
        string source, string abtest, int usepropcont, string toplevelid, int coinnum, int diamondnum, int starnum, Map? customParams) =>
        Send(nameof(trackLevel), customParams, Separator,
            ("type", type), ("levelid", levelid), ("userlevel", userlevel), ("activityid", activityid), ("playtimes", playtimes),
            ("leveltype", leveltype), ("result", result), ("source", source), ("abtest", abtest), ("usepropcont", $"{usepropcont}"),
            ("toplevelid", toplevelid), ("coinnum", coinnum), ("diamondnum", diamondnum), ("starnum", starnum));

    /// <summary>
    /// propnum and propnewnum are forwarded as given; neither is calculated from the other. inlevel
    /// is free text, not a bool.
    /// </summary>
    public void trackProduct(string type, string proptype, string propid, string propname, int propnum, int propnewnum, string scene,
        string levelid, string userlevel, string uniqueid, string source, string abtest, string toplevelid, string inlevel, Map? customParams) =>
        Send(nameof(trackProduct), customParams, Separator,
            ("type", type), ("proptype", proptype), ("propid", propid), ("propname", propname), ("propnum", propnum), ("propnewnum", propnewnum),
            ("scene", scene), ("levelid", levelid), ("userlevel", userlevel), ("uniqueid", uniqueid), ("source", source), ("abtest", abtest),
            ("toplevelid", toplevelid), ("inlevel", inlevel));

    /// <summary>
    /// The bool is formatted as "True" or "False", with a capital letter.
    /// </summary>
    public void trackEventLoading(bool isSuccess, Map? customParams) => Send(nameof(trackEventLoading), customParams, Separator, ("isSuccess", isSuccess));
    /// <summary>
    /// There are no values of its own, so only the customParams pair is forwarded.
    /// </summary>
    public void sendNewUserEvent(Map? customParams) => Send(nameof(sendNewUserEvent), customParams, Separator);

    public void setTags(params string[] tags)
    {
        // A call without tags, or with an explicit null array, ends here without a log line.
        if (tags is null or []) return;
        // The log shows the tags a and b as ["a","b"], but the SDK receives the single value
        // "a,b".
        KvdLog.Write($"setTags . >>>>>tags=[\"{string.Join("\",\"", tags)}\"]");
        if (checkAvailable()) KVDAndroid.Call(nameof(setTags), ("tags", string.Join(',', tags)));
    }

    /// <summary>Can be called before the SDK is initialised.</summary>
    public void setOnlineTimeParams(Map? onlineTimeParams)
    {
        // Null is ignored, but an empty map is still logged and forwarded.
        if (onlineTimeParams is null) return;
        KvdLog.Write("onlineTimeParams . >>>>>onlineTimeParams=" + dic2json(onlineTimeParams));
        // Goes straight to KVDAndroid, which skips the init check and the extra customParams pair.
        KVDAndroid.Call(nameof(setOnlineTimeParams), ("onlineTimeParams", dic2json(onlineTimeParams)));
    }

    public void getDeviceInfo(Action<string>? deviceInfoCallback)
    {
        // The result arrives on another thread. The wrapper gets this instance so that it can
        // queue the callback, which then runs in a later OnUpdate with the device information as
        // JSON. If the check fails, the callback never runs.
        if (checkAvailable() && deviceInfoCallback is not null) KVDAndroid.getDeviceInfo(new IGetDeviceInfoCallback(this, deviceInfoCallback));
    }

    /// <summary>
    /// Passing requiresInit selects the overload that can skip the init check. The call isn't
    /// traced in the log.
    /// </summary>
    public void trackCCPA(bool isAgree, Map? customParams) => Call("trackccpa", customParams, requiresInit: false, ("isAgree", isAgree));
    public void setUserIsAgreePrivatePolicy(bool isAgree) => KVDAndroid.IsAgreed = isAgree;
    public bool isUserAgreePrivatePolicy() => KVDAndroid.IsAgreed;
    /// <summary>
    /// Only "appsflyer" has stored data in KVDAndroid, so Adjust yields an empty string.
    /// </summary>
    public string getAttributeWithChannel(AttributeChannel channel) =>
        KVDAndroid.getAttributionData(channel == AttributeChannel.Adjust ? "adjust" : "appsflyer");

    public void setOnAttributeListener(KvOnattributeChangedListener listener)
    {
        KvdLog.Write("setOnAttributeListener success.");
        // Replaces any earlier listener. It is called from a thread pool thread and gets the
        // attribution without the channel, so work on game objects has to go through
        // QueueOnMainThread.
        if (checkAvailable()) KVDAndroid.AttributeListener = new KVDAttributeCallback(listener);
    }

    public void setHttpCallback(KvHttpCallback callback)
    {
        KvdLog.Write("setHttpCallback success.");
        // From then on, each KVDAndroid.Call triggers this callback on another thread with code
        // 200, the operation name as the request and "{}" as the response.
        if (checkAvailable()) KVDAndroid.HttpCallback = new KVDHttpCallback(callback);
    }

    /// <summary>Logs a call and passes it to the SDK.</summary>
    /// <param name="separator">Separates the values in the log.</param>
    private static void Send(string operation, Map? customParams, string separator, params Values values)
    {
        Trace(operation, values, separator, customParams);
        Call(operation, customParams, values);
    }

    /// <summary>
    /// Adds the init requirement that ordinary events share.
    /// </summary>
    private static void Call(string operation, Map? customParams, params Values values) => Call(operation, customParams, requiresInit: true, values);

    private static void Call(string operation, Map? customParams, bool requiresInit, params Values values)
    {
        // When init isn't required, checkAvailable isn't evaluated, so its "not init" line isn't
        // logged either. customParams is appended last, after the event's own values.
        if (!requiresInit || checkAvailable()) KVDAndroid.Call(operation, [.. values, ("customParams", dic2json(customParams))]);
    }

    /// <summary>Logs a call. This happens before <see cref="checkAvailable"/>, so that rejected calls are logged too.</summary>
    private static void Trace(string operation, Values values, string separator) =>
        KvdLog.Write($"{operation} . >>>>>{string.Join(separator, values.Select(static value => $"{value.Name}={value.Value}"))}");

    /// <summary>
    /// The separator only affects the event's own values; customParams is set off by " || " in any
    /// case. With an empty separator, type=a and state=b are logged as "type=astate=b ||
    /// customParams=...".
    /// </summary>
    private static void Trace(string operation, Values values, string separator, Map? customParams) =>
        KvdLog.Write($"{operation} . >>>>>{string.Join(separator, values.Select(static value => $"{value.Name}={value.Value}"))}"
            + $" || customParams={dic2json(customParams)}");
}
