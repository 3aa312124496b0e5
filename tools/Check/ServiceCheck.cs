using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Game;
using Quillet.Game.Postcards;
using Quillet.Service;
using static Quillet.Game.Const;

namespace Quillet.Tools.Check;

/// <summary>
/// What the service only hands on is read as the game reads it, but strictly: a misspelt name there would do nothing. Whoever runs a server
/// asks it after a change in content/service.
/// </summary>
internal sealed class ServiceCheck : ContentCheck
{
    /// <summary>A turn of it is a reward that only holidays bring.</summary>
    private const int Wheel = 4;

    private static readonly JsonSerializer strict = JsonSerializer.Create(new() { MissingMemberHandling = MissingMemberHandling.Error });

    public override string Name => "service";

    public override IEnumerable<string> Breaks(string root)
    {
        using var service = new GameService(new() { Content = Path.Combine(root, "content", "service") });
        JObject File(string name) => Segments.Read(System.IO.File.ReadAllText(Path.Combine(root, "content", name)), DateTime.UtcNow);
        JToken Answer(int version) => JObject.Parse(Encoding.UTF8.GetString(service.Ask(new("POST", "/api/glyphFair/initConfig", "", $"ver={version}")).GetAwaiter().GetResult().Bytes))["data"]!;
        var faults = new List<string>();
        Try(null, service.CheckContent);
        if (faults.Count > 0) return faults;

        const string config = "config.json", postcards = "postcards.json", activities = "activities.json", offers = "offers.json", halloween = "halloween.json";
        var (shipped, changes) = (File("config/segments.json"), File($"service/{config}")["segments"] as JObject ?? []);
        Try(config, () => Answer(1).ToObject<IronSourceData>(strict));
        Try(config, () => File($"service/{config}")["words"]?.ToObject<ReportWordData>(strict));
        foreach (var tag in Segments.In(shipped))
        {
            Try(config, () =>
            {
                var goods = Segments.Of(tag, shipped, changes).ToObject<UserConfig>(strict)!.ConfigStoreData?.GetIapItems() ?? [];
                if (goods.Find(static item => item.productId == "") is { } nothing) throw new FormatException($"the shop has nothing with the id \"{nothing.id}\"");
                if (goods.Find(static item => item is { productDollarPrice: not "", Dollars: <= 0 }) is { } item) throw new FormatException($"\"{item.productDollarPrice}\" is no price");
            });
        }
        Try(postcards, () => new GoldPigConfigData().SetData(Answer(13001).ToObject<GoldPigConfig>(strict)));
        foreach (var activity in File($"service/{activities}")["Activities"]!.Values()) Try(activities, () => activity.ToObject<ActivityItemData>(strict));
        foreach (var task in File($"service/{activities}").SelectTokens("Holidays[*].Tasks[*]")) Try(activities, () => Look(task, root));
        foreach (var box in File($"service/{halloween}").SelectTokens("Boxes[*][*]")) Try(halloween, () => LookForPrizes($"{box}", ',', ':'));
        foreach (var offer in File($"service/{offers}").SelectTokens("Turns[*].Offers[*]")) Try(offers, () => offer.ToObject<RepGiftData>(strict));
        return faults.Distinct();

        void Try(string? file, Action read)
        {
            try { read(); }
            catch (Exception error) { faults.Add(file is null ? error.Message : $"{file}: {error.Message}"); }
        }
    }

    /// <summary>A task of a holiday.</summary>
    private static void Look(JToken task, string root)
    {
        if (!System.IO.File.Exists(Path.Combine(root, "content", ActivitysBundleFolder, $"{task["Icon"]}.png"))) throw new FormatException($"there is no picture \"{task["Icon"]}\"");
        if ((EventQuestType?)(int?)task["What"] is not (EventQuestType.LEVEL or >= EventQuestType.NORMAL_LEVEL and <= EventQuestType.DAILY_STAR)) throw new FormatException($"no task counts {task["What"]}");
        LookForPrizes($"{task["Reward"]}", '|', ',', Wheel);
    }

    /// <summary>The game leaves out what it can't read.</summary>
    private static void LookForPrizes(string text, char between, char inside, int? other = null)
    {
        foreach (var piece in text.Split(between))
            if (piece.Split(inside) is not [var id, var count] || !int.TryParse(id, out var number) || !int.TryParse(count, out var many) || many <= 0 || (number != other && Prize.Of(number, many) is null))
                throw new FormatException($"\"{piece}\" is no reward");
    }
}
