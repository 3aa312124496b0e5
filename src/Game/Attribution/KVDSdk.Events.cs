/*
 * Reports game events such as logins, purchases, ads and levels as an operation name with ordered
 * name/value pairs. Send is the usual path: Trace writes the log line, then Call appends
 * customParams and passes everything to KVDAndroid if checkAvailable allows it. Methods that log
 * something other than what they forward use Trace and Call directly, and sendAttributeData does
 * its own check because it has no customParams. Events sent before init are logged but not kept
 * for later.
 */
namespace Quillet.Game;

using Parameters = IReadOnlyDictionary<string, string>;
using Values = (string Name, object? Value)[];

// The SDK's methods for events. Each one writes the event to the log, and passes it to the SDK if that is initialised. The SDK requires these names, and
// the values in this order.
public sealed partial class KVDSdk
{
    // Separates the values of a call in the log.
    private const string Separator = " || ", NoSeparator = "";

    /// <summary>
    /// The order of the two values matters beyond the report: KVDAndroid.Call matches this
    /// operation's name and hands values 0 and 1 to the attribution listener as channel and
    /// attribution.
    /// </summary>
    public void sendAttributeData(string channel, string attribution)
    {
        Values values = [("channel", channel), ("json", attribution)];
        KvdLog.Write(FormatCall(nameof(sendAttributeData), values, Separator));
        if (!checkAvailable()) return;
        // This second line is only written once the check has passed, so it tells forwarded calls
        // from rejected ones in the log.
        KvdLog.Write(">>>>>>>>>>>>>sendAttributeData");
        KVDAndroid.Call(nameof(sendAttributeData), values);
    }

    /// <summary>
    /// The names in the pairs are the ones the SDK receives, and they differ from the parameters:
    /// channel becomes loginChannel, startTime becomes intime. Renaming a parameter is harmless to
    /// the report; changing a string isn't.
    /// </summary>
    public void logEventLogin(string type, string channel, string name, long startTime, long endTime, string topLevelId, string userLevel,
        int coinCount, int diamondCount, int starCount, Parameters? customParams) =>
        Send(nameof(logEventLogin), customParams, NoSeparator,
            ("type", type), ("loginChannel", channel), ("name", name), ("intime", startTime), ("outtime", endTime),
            ("toplevelid", topLevelId), ("userlevel", userLevel), ("coinnum", coinCount), ("diamondnum", diamondCount), ("starnum", starCount));

    /// <summary>Reports that the player has registered. The player's name isn't written to the log.</summary>
    public void logEventRegist(string channel, string name, Parameters? customParams)
    {
        // Uses Trace and Call instead of Send, because Send would log the name along with the
        // other values. Anything in customParams does reach the log.
        Trace(nameof(logEventRegist), [("registChannel", channel)], Separator, customParams);
        Call(nameof(logEventRegist), customParams, ("registChannel", channel), ("name", name));
    }

    /// <param name="usdPrice">The price in US cents.</param>
    /// <param name="price">The price in hundredths of the player's currency.</param>
    public void logEventPurchase(string channel, string itemId, string itemName, int usdPrice, int price, string currency, bool isTest,
        bool isTrial, bool isScalp, Parameters? customParams)
    {
        // The six values that the log and the SDK share in the same order. Amounts aren't
        // converted, so a price of 4.99 is passed as 499.
        Values item = [("channel", channel), ("itemid", itemId), ("itemName", itemName), ("usdPrice", usdPrice), ("price", price), ("currency", currency)];
        // The flags are spread after the shared values, with isTest first in the log only. The
        // differing order is why Send, which uses one list for both, doesn't fit.
        Trace(nameof(logEventPurchase), [.. item, ("isTest", isTest), ("isTrial", isTrial), ("isScalp", isScalp)], Separator, customParams);
        // The SDK expects isTrial before isTest.
        Call(nameof(logEventPurchase), customParams, [.. item, ("isTrial", isTrial), ("isTest", isTest), ("isScalp", isScalp)]);
    }

    /// <summary>
    /// The length is forwarded as given, without any conversion of units.
    /// </summary>
    public void logEventCompletedTutorial(string type, string state, string channel, string levelId, string userLevel, string abTest,
        int length, string userSource, Parameters? customParams) =>
        Send(nameof(logEventCompletedTutorial), customParams, NoSeparator,
            ("type", type), ("state", state), ("channel", channel), ("levelid", levelId),
            ("userlevel", userLevel), ("abtest", abTest), ("length", length), ("userfrom", userSource));

    /// <summary>
    /// For the values a and b and null customParams, the log reads "logCustomEvent .
    /// &gt;&gt;&gt;&gt;&gt;eventName=a || eventId=b || customParams=".
    /// </summary>
    public void logCustomEvent(string eventName, string eventId, Parameters? customParams) =>
        Send(nameof(logCustomEvent), customParams, Separator, ("eventName", eventName), ("eventId", eventId));

    public void logAppsFlyerCustomEvent(string eventName, Parameters? customParams)
    {
        // Logged under the name logCustomEvent but forwarded as afSendEvent, so the log and the
        // report file show different names for the same event.
        Trace(nameof(logCustomEvent), [("eventName", eventName)], Separator, customParams);
        Call("afSendEvent", customParams, ("eventName", eventName));
    }

    /// <summary>
    /// Nine string parameters come first, so swapped arguments still compile; check the order
    /// against the pairs when adding a call.
    /// </summary>
    public void trackAd(string type, string adType, string entryId, string adId, string adPlatform, string positionId, string levelId,
        string userLevel, string topLevelId, int coinCount, int diamondCount, int starCount, Parameters? customParams) =>
        Send(nameof(trackAd), customParams, NoSeparator,
            ("type", type), ("adtype", adType), ("entryid", entryId), ("adid", adId), ("adplatform", adPlatform), ("positionid", positionId),
            ("levelid", levelId), ("userlevel", userLevel), ("toplevelid", topLevelId),
            ("coinnum", coinCount), ("diamondnum", diamondCount), ("starnum", starCount));

    /// <summary>
    /// usedPropCount is passed as text, unlike the other counts. In the report file a count of 2
    /// looks the same either way, because KVDAndroid formats each value.
    /// </summary>
    public void trackLevel(string type, string levelId, string userLevel, string activityId, int playCount, string levelType, string result,
        string source, string abTest, int usedPropCount, string topLevelId, int coinCount, int diamondCount, int starCount, Parameters? customParams) =>
        Send(nameof(trackLevel), customParams, Separator,
            ("type", type), ("levelid", levelId), ("userlevel", userLevel), ("activityid", activityId), ("playtimes", playCount),
            ("leveltype", levelType), ("result", result), ("source", source), ("abtest", abTest), ("usepropcont", $"{usedPropCount}"),
            ("toplevelid", topLevelId), ("coinnum", coinCount), ("diamondnum", diamondCount), ("starnum", starCount));

    /// <summary>
    /// Both prop counts are taken from the caller unchanged, and inLevel is a string rather than a
    /// bool.
    /// </summary>
    public void trackProduct(string type, string propType, string propId, string propName, int propCount, int newPropCount, string scene,
        string levelId, string userLevel, string uniqueId, string source, string abTest, string topLevelId, string inLevel, Parameters? customParams) =>
        Send(nameof(trackProduct), customParams, Separator,
            ("type", type), ("proptype", propType), ("propid", propId), ("propname", propName), ("propnum", propCount), ("propnewnum", newPropCount),
            ("scene", scene), ("levelid", levelId), ("userlevel", userLevel), ("uniqueid", uniqueId), ("source", source), ("abtest", abTest),
            ("toplevelid", topLevelId), ("inlevel", inLevel));

    /// <summary>
    /// The flag appears as "True" or "False" in both the log and the report file.
    /// </summary>
    public void trackEventLoading(bool isSuccess, Parameters? customParams) =>
        Send(nameof(trackEventLoading), customParams, Separator, ("isSuccess", isSuccess));

    /// <summary>
    /// Without values of its own, the event consists of customParams alone, and its log line has
    /// nothing between "&gt;&gt;&gt;&gt;&gt;" and " || customParams=".
    /// </summary>
    public void sendNewUserEvent(Parameters? customParams) => Send(nameof(sendNewUserEvent), customParams, Separator);

    /// <summary>Writes a call to the log and passes it to the SDK.</summary>
    /// <param name="separator">The text between the values in the log: <see cref="Separator"/> or <see cref="NoSeparator"/>.</param>
    private static void Send(string operation, Parameters? customParams, string separator, params Values values)
    {
        // Trace comes first because Call may drop the event, and checkAvailable then writes its
        // own line after this one.
        Trace(operation, values, separator, customParams);
        Call(operation, customParams, values);
    }

    /// <summary>Passes a call to the SDK, if that is initialised.</summary>
    private static void Call(string operation, Parameters? customParams, params Values values)
    {
        // customParams goes last, behind the event's own values. The pair is sent even for null,
        // with an empty string as its value, so the number of values per operation stays constant.
        if (checkAvailable()) KVDAndroid.Call(operation, [.. values, ("customParams", ToJson(customParams))]);
    }

    /// <summary>Writes a call to the log, even if the SDK isn't initialised and ignores the call.</summary>
    private static void Trace(string operation, Values values, string separator, Parameters? customParams) =>
        KvdLog.Write($"{FormatCall(operation, values, separator)} || customParams={ToJson(customParams)}");

    /// <summary>
    /// Builds the part of the log line that needs no customParams, which lets sendAttributeData use
    /// it on its own. With NoSeparator the pairs run together: type=a and state=b become
    /// "type=astate=b".
    /// </summary>
    private static string FormatCall(string operation, Values values, string separator) =>
        $"{operation} . >>>>>{string.Join(separator, values.Select(static value => $"{value.Name}={value.Value}"))}";
}
