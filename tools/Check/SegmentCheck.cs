/*
 * Compares the segments that players can get into with those that segments.json configures, and
 * reports differences in both directions. The tags in use come from two places: a fixed list for
 * players who haven't paid, and the BusinessTags in AdsConfig.json for those who have. GetSummary
 * builds the configuration of each tag and prints a table of its ads, its prices and the way into
 * it. The rules in AdsConfig.json are short texts, which ParseEntries takes apart for both kinds
 * of use.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tools.Check;

/// <summary>Checks that every segment of players has a configuration, and that players aren't moved to the free segment, which shows ads, too early.</summary>
internal sealed class SegmentCheck : ContentCheck
{
    private const int MinDaysUntilFree = 7;

    /// <summary>
    /// These tags have no entry in BusinessTags, so a new segment for players who haven't paid has
    /// to be added here, or it is reported as one that no player is in.
    /// </summary>
    private static readonly string[] UnpaidTags = ["user_free", "campaign", "highiap", "superhighiap", "lowcampaign"];

    public override IEnumerable<string> FindErrors(string root)
    {
        var (segments, main) = ReadFiles(root);
        var configured = Segments.GetTags(segments);
        string[] used = [.. UnpaidTags, .. GetPayerTags(main).Keys];
        foreach (var tag in used.Except(configured)) yield return $"{tag} has no configuration";
        foreach (var tag in configured.Except(used)) yield return $"no player is ever in the segment {tag}";
        // A missing condition counts as 0 days and is reported; exactly 7 days pass.
        if (GetConditions(main, "CampaignToFreeCondition").GetValueOrDefault("installDays") < MinDaysUntilFree)
            yield return "players enter the free segment too soon";
    }

    public override IEnumerable<string> GetSummary(string root)
    {
        var (segments, main) = ReadFiles(root);
        // The prices are keyed by product id, so an id that is listed twice throws.
        var prices = JObject.Parse(File.ReadAllText(Path.Combine(root, "content", "config", "iap_android.json")))["listProduct"]!
            .ToDictionary(static product => $"{product["id"]}",
                static product => double.Parse($"{product["productDollarPrice"]}", CultureInfo.InvariantCulture));
        // The widths have to match those of the rows below, or the columns no longer line up.
        yield return $"{"",-13}{"ads from",9}{"banner",8}{"videos",8}  {"goods",-22} how a player gets there";
        foreach (var tag in UnpaidTags.Concat(GetPayerTags(main).Keys))
        {
            var config = Segments.CreateConfiguration(tag, segments);
            var ads = config["ConfigADs"]!;
            // Products without a known price get 0 and are left out. At least one has to remain,
            // because Min and Max throw on an empty array.
            var goods = config["ConfigStoreData"]!["listStore"]!["listItems"]!
                .Select(item => prices.GetValueOrDefault($"{item["productId"]}")).Where(static price => price > 0).ToArray();
            var (firstAd, firstBanner) = (FormatFirstLevel(ads["InterstitialBeginLevel"]), FormatFirstLevel(ads["BannerBeginLevel"]));
            var priceRange = string.Create(CultureInfo.InvariantCulture, $"{goods.Length} from ${goods.Min():0.00} to ${goods.Max():0.00}");
            yield return $"{tag,-13}{firstAd,9}{firstBanner,8}{ads["VideoMaxCount"],8}  {priceRange,-22} {DescribeEntry(tag, main)}";
        }
    }

    /// <summary>
    /// A first level of 100,000 or more is printed as "never". A missing value doesn't match and
    /// leaves the column empty.
    /// </summary>
    private static string FormatFirstLevel(JToken? level) => (int?)level is >= 100_000 ? "never" : $"{level}";

    /// <summary>
    /// The two fixed tags are tested first, then the payers' ranges, and whatever is left is taken
    /// for a campaign. A range "5,20" is printed as "$5 to $20".
    /// </summary>
    private static string DescribeEntry(string tag, JObject main) => tag switch
    {
        "campaign" => "comes by themselves, or through any other campaign",
        "user_free" => $"plays long without paying: {main["CampaignToFreeCondition"]}",
        _ when GetPayerTags(main).TryGetValue(tag, out var range) => $"has spent ${range.Replace(",", " to $")}",
        _ => $"comes through a campaign with \"{tag}\" in its name",
    };

    private static (JObject Segments, JObject Main) ReadFiles(string root) =>
        (Segments.Parse(File.ReadAllText(Path.Combine(root, "content", "config", "segments.json")), DateTime.UtcNow),
            (JObject)JObject.Parse(File.ReadAllText(Path.Combine(root, "content", "AdsConfig.json")))["data"]!);

    /// <summary>
    /// Each entry is a tag and its range of spending, such as "a:5,20". A tag that occurs twice
    /// throws.
    /// </summary>
    private static Dictionary<string, string> GetPayerTags(JObject main) =>
        ParseEntries($"{main["BusinessTags"]}").ToDictionary(static entry => entry[0], static entry => entry[1]);

    private static Dictionary<string, int> GetConditions(JObject main, string name) =>
        ParseEntries($"{main[name]}").ToDictionary(static entry => entry[0], static entry => int.Parse(entry[1], CultureInfo.InvariantCulture));

    /// <summary>
    /// "a:1;b:2" gives the pairs a, 1 and b, 2. Empty entries are dropped, so a semicolon at the
    /// end does no harm, and a missing text gives no pairs. Both callers read the second part, so
    /// an entry without a colon throws there.
    /// </summary>
    private static IEnumerable<string[]> ParseEntries(string text) =>
        text.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(static entry => entry.Split(':'));
}
