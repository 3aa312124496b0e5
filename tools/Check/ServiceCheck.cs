using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Game;
using Quillet.Game.Postcards;
using Quillet.Service;

namespace Quillet.Tools.Check;

/// <summary>
/// What the service only hands on is read as the game reads it, but strictly: a misspelt name there would do nothing. Whoever runs a server
/// asks it after a change in content/service.
/// </summary>
internal sealed class ServiceCheck : ContentCheck
{
    private static readonly JsonSerializer strict = JsonSerializer.Create(new() { MissingMemberHandling = MissingMemberHandling.Error });

    public override string Name => "service";

    public override IEnumerable<string> Breaks(string root)
    {
        using var service = new GameService(new() { Content = Path.Combine(root, "content", "service") });
        JObject File(params string[] path) => Segments.Read(System.IO.File.ReadAllText(Path.Combine([root, "content", .. path])), DateTime.UtcNow);
        JToken Answer(int version) => JObject.Parse(Encoding.UTF8.GetString(service.Ask(new("POST", "/api/glyphFair/initConfig", "", $"ver={version}")).GetAwaiter().GetResult().Bytes))["data"]!;
        var faults = new List<string>();
        Try(service.CheckContent);
        if (faults.Count > 0) return faults;

        var (shipped, changes) = (File("config", "segments.json"), File("service", "config.json"));
        Try(() => Answer(1).ToObject<IronSourceData>(strict));
        foreach (var tag in Segments.In(shipped)) Try(() => Segments.Of(tag, shipped, changes["segments"] as JObject ?? []).ToObject<UserConfig>(strict));
        Try(() => new GoldPigConfigData().SetData(Answer(13001).ToObject<GoldPigConfig>(strict)));
        foreach (var activity in File("service", "activities.json")["Activities"]!.Values()) Try(() => activity.ToObject<ActivityItemData>(strict));
        foreach (var offer in File("service", "offers.json").SelectTokens("Turns[*].Offers[*]")) Try(() => offer.ToObject<RepGiftData>(strict));
        return faults.Distinct();

        void Try(Action read)
        {
            try { read(); }
            catch (Exception error) { faults.Add(error.Message); }
        }
    }
}
