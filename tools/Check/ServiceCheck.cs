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

    /// <summary>Null takes a name out.</summary>
    private static readonly JsonSerializer strict =
        JsonSerializer.Create(new() { MissingMemberHandling = MissingMemberHandling.Error, NullValueHandling = NullValueHandling.Ignore });

    public override string Name => "service";

    public override IEnumerable<string> FindErrors(string root)
    {
        using var service = new GameService(new() { ContentFolder = Path.Combine(root, "content", "service") });
        try { service.CheckContent(); }
        catch (InvalidDataException error) { return [error.Message]; }

        const string config = "config.json", activities = "activities.json";
        var faults = new List<string>();
        Try("../AdsConfig.json", "data", static part => part.ToObject<IronSourceData>(strict));
        Try("../config/segments.json", "*", static part => part.ToObject<UserConfig>(strict));
        Try(config, "main", static part => part.ToObject<IronSourceData>(strict));
        Try(config, "main.RankRewardCoins", static part => LookForPrizes($"{part}", '|', ':'));
        Try(config, "words", static part => part.ToObject<ReportWordData>(strict));
        Try(config, "segments.*", static part => part.ToObject<UserConfig>(strict));
        Try("postcards.json", "Changes", part =>
        {
            part.ToObject<GoldPigConfig>(strict);
            new GoldPigConfigData().SetData(Journey().ToObject<GoldPigConfig>());
        });
        Try(activities, "Activities.*", static part => Look(part.ToObject<ActivityItemData>(strict)!));
        Try(activities, "Holidays[*].Tasks[*]", part => Look(part, root));
        Try("halloween.json", "Boxes[*][*]", static part => LookForPrizes($"{part}", ',', ':'));
        Try("halloween.json", "Nights", static part =>
        {
            if ((int)part * (int)part.Root["Turns"]! > HolidayMode.TurnCount)
                throw new FormatException($"there are levels for {HolidayMode.TurnCount} turns in all nights together.");
        });
        var prices = File("../config/iap_android.json").ToObject<IapProductList>()!.ConvertToDictionary();
        Try("offers.json", "Turns[*].Offers", part =>
        {
            if (part.ToObject<List<RepGiftData>>(strict) is { Count: > 0 } offers && !HandleGiftMsg.AreValid(offers, id => prices.ContainsKey(id ?? "")))
                throw new FormatException($"games know no offer like that of \"{offers[0].Config?.Id}\": "
                    + "it is a pack (2) or a sale of three (4), and each has a price in config/iap_android.json.");
        });
        if (faults.Count > 0) return faults;

        var (shipped, changes) = (File("../config/segments.json"), File(config)["segments"] as JObject ?? []);
        var goods = Segments.GetTags(shipped)
            .SelectMany(tag => Segments.CreateConfiguration(tag, shipped, changes).ToObject<UserConfig>()!.ConfigStoreData?.GetIapItems() ?? [])
            .ToLookup(static item => item.id);
        Try(config, "segments.*.ConfigStoreData.listStore.listItems[*]", part =>
        {
            foreach (var item in goods[$"{part["id"]}"])
            {
                if (item.productId == "") throw new FormatException($"the shop has nothing with the id \"{item.id}\".");
                if (item is { productDollarPrice: not "", Dollars: <= 0 }) throw new FormatException($"\"{item.productDollarPrice}\" is no price.");
            }
        });
        Try(config, "segments", _ =>
        {
            foreach (var tag in Segments.GetTags(shipped))
                if (BusinessConfigManager.FindError(Segments.CreateConfiguration(tag, shipped, changes).ToObject<UserConfig>()!) is { } fault)
                    throw new FormatException($"games would leave out all of {tag}: {fault}.");
        });
        return faults;

        JObject File(string name) => Segments.Read(System.IO.File.ReadAllText(service.GetContentPath(name)), DateTime.UtcNow);
        JToken Journey()
        {
            var answer = service.Handle(new("POST", "/api/glyphFair/initConfig", "", "ver=13001")).GetAwaiter().GetResult();
            return JObject.Parse(Encoding.UTF8.GetString(answer.Bytes))["data"]!;
        }

        void Try(string file, string path, Action<JToken> read)
        {
            foreach (var part in File(file).SelectTokens(path))
            {
                try { read(part); }
                // The reader's own faults say where they are.
                catch (Exception error) { faults.Add($"{file}: {error.Message}{(error is JsonException ? "" : $" {GameService.DescribeLocation(part)}")}"); }
            }
        }
    }

    /// <summary>An activity. Where one has no steps games would leave out the others, too.</summary>
    private static void Look(ActivityItemData activity)
    {
        if (!activity.HasValidSteps) throw new FormatException("it needs steps, each with a \"gearType\" of its own.");
        var rewards = activity.gearItems.SelectMany(static step => step.Gift.RewardCounts).Select(static reward => $"{reward.Id},{reward.Count}");
        LookForPrizes(string.Join('|', rewards), '|', ',');
    }

    /// <summary>A task of a holiday.</summary>
    private static void Look(JToken task, string root)
    {
        if (!System.IO.File.Exists(Path.Combine(root, "content", ActivitysBundleFolder, $"{task["Icon"]}.png")))
            throw new FormatException($"there is no picture \"{task["Icon"]}\".");
        if ((EventQuestType?)(int?)task["What"] is not (EventQuestType.LEVEL or >= EventQuestType.NORMAL_LEVEL and <= EventQuestType.DAILY_STAR))
            throw new FormatException($"no task counts {task["What"]}.");
        LookForPrizes($"{task["Reward"]}", '|', ',', Wheel);
    }

    /// <summary>The game leaves out what it can't read.</summary>
    private static void LookForPrizes(string text, char between, char inside, int? other = null)
    {
        foreach (var piece in text.Split(between))
        {
            if (piece.Split(inside) is not [var id, var count] || !int.TryParse(id, out var number) || !int.TryParse(count, out var many)
                || many <= 0 || (number != other && Prize.FindById(number, many) is null))
            {
                throw new FormatException($"\"{piece}\" is no reward.");
            }
        }
    }
}
