using System.Globalization;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tools.Check;

/// <summary>Every segment that players can get into has a configuration, and who plays long without paying isn't surprised by ads on the fourth day.</summary>
internal sealed class SegmentCheck : ContentCheck
{
    private const int LeastDays = 7;

    private static readonly string[] free = ["user_free", "campaign", "highiap", "superhighiap", "lowcampaign"];

    public override IEnumerable<string> FindErrors(string root)
    {
        var (segments, main) = Files(root);
        foreach (var tag in free.Concat(Payers(main).Keys).Except(Segments.GetTags(segments))) yield return $"{tag} has no configuration";
        foreach (var tag in Segments.GetTags(segments).Except(free.Concat(Payers(main).Keys))) yield return $"nobody gets into {tag}";
        if (Conditions(main, "CampaignToFreeCondition").GetValueOrDefault("installDays") < LeastDays) yield return "players turn out to be free ones too soon";
    }

    public override IEnumerable<string> GetSummary(string root)
    {
        var (segments, main) = Files(root);
        var prices = JObject.Parse(File.ReadAllText(Path.Combine(root, "content", "config", "iap_android.json")))["listProduct"]!
            .ToDictionary(static product => $"{product["id"]}",
                static product => double.Parse($"{product["productDollarPrice"]}", CultureInfo.InvariantCulture));
        yield return $"{"",-13}{"ads from",9}{"banner",8}{"videos",8}  {"goods",-22} how a player gets there";
        foreach (var tag in free.Concat(Payers(main).Keys))
        {
            var config = Segments.CreateConfiguration(tag, segments);
            var ads = config["ConfigADs"]!;
            var goods = config["ConfigStoreData"]!["listStore"]!["listItems"]!
                .Select(item => prices.GetValueOrDefault($"{item["productId"]}")).Where(static price => price > 0).ToArray();
            yield return $"{tag,-13}{From(ads["InterstitialBeginLevel"]),9}{From(ads["BannerBeginLevel"]),8}{ads["VideoMaxCount"],8}  "
                + $"{string.Create(CultureInfo.InvariantCulture, $"{goods.Length} from ${goods.Min():0.00} to ${goods.Max():0.00}"),-22} {Way(tag, main)}";
        }
    }

    private static string From(JToken? level) => (int?)level is >= 100_000 ? "never" : $"{level}";

    private static string Way(string tag, JObject main) => tag switch
    {
        "campaign" => "comes by themselves, or through any other campaign",
        "user_free" => $"plays long without paying: {main["CampaignToFreeCondition"]}",
        _ when Payers(main).TryGetValue(tag, out var range) => $"has spent ${range.Replace(",", " to $")}",
        _ => $"comes through a campaign with \"{tag}\" in its name",
    };

    private static (JObject Segments, JObject Main) Files(string root) =>
        (Segments.Read(File.ReadAllText(Path.Combine(root, "content", "config", "segments.json")), DateTime.UtcNow),
            (JObject)JObject.Parse(File.ReadAllText(Path.Combine(root, "content", "AdsConfig.json")))["data"]!);

    private static Dictionary<string, string> Payers(JObject main) =>
        Entries($"{main["BusinessTags"]}").ToDictionary(static entry => entry[0], static entry => entry[1]);

    private static Dictionary<string, int> Conditions(JObject main, string name) =>
        Entries($"{main[name]}").ToDictionary(static entry => entry[0], static entry => int.Parse(entry[1], CultureInfo.InvariantCulture));

    private static IEnumerable<string[]> Entries(string text) =>
        text.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(static entry => entry.Split(':'));
}
