/*
 * Runs the game's own classes and rules over the service's configuration and gathers what they
 * reject as messages. FindErrors first lets a GameService read its folder and stops if that fails.
 * After that, the local function Check selects parts of a JSON file by path and runs a reader on
 * each; readers report an error by throwing, and Check turns the exception into a message. The
 * shop checks at the end work on merged segments and run only if nothing was found before.
 * CheckActivity and CheckTask hand their rewards on to CheckRewards, which holds the rule for
 * reward texts.
 */
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Game;
using Quillet.Game.Postcards;
using Quillet.Service;
using static Quillet.Game.Const;

namespace Quillet.Tools.Check;

/// <summary>
/// Checks the files in content/service, which whoever runs a server may edit. The service passes parts of them on unread, so they are
/// deserialised here like in the game, but strictly: the game ignores a misspelt name.
/// </summary>
internal sealed class ServiceCheck : ContentCheck
{
    /// <summary>The id of a reward that only holidays have: a spin of the wheel.</summary>
    private const int WheelRewardId = 4;

    /// <summary>Null is allowed everywhere: in a change, it removes a value.</summary>
    private static readonly JsonSerializer StrictSerializer =
        JsonSerializer.Create(new() { MissingMemberHandling = MissingMemberHandling.Error, NullValueHandling = NullValueHandling.Ignore });

    public override string Name => "service";

    public override IEnumerable<string> FindErrors(string root)
    {
        using var service = new GameService(new() { ContentFolder = Path.Combine(root, "content", "service") });
        // Invalid content ends the check with this one message, because the checks below need the
        // service's files to be readable.
        try { service.Content.ReadChangedFiles(); }
        catch (InvalidDataException error) { return [error.Message]; }

        const string config = "config.json", activities = "activities.json";
        var errors = new List<string>();
        Check("../AdsConfig.json", "data", static part => part.ToObject<IronSourceData>(StrictSerializer));
        // The path "*" selects each value at the top level, so one bad segment doesn't hide errors
        // in the others.
        Check("../config/segments.json", "*", static part => part.ToObject<UserConfig>(StrictSerializer));
        Check(config, "main", static part => part.ToObject<IronSourceData>(StrictSerializer));
        Check(config, "main.RankRewardCoins", static part => CheckRewards($"{part}", '|', ':'));
        Check(config, "words", static part => part.ToObject<ReportWordData>(StrictSerializer));
        Check(config, "segments.*", static part => part.ToObject<UserConfig>(StrictSerializer));
        Check("postcards.json", "Changes", part =>
        {
            // The result is dropped: this read only has to throw on a name that GoldPigConfig
            // doesn't have. The next line then feeds the game's class with what the service really
            // answers, read leniently.
            part.ToObject<GoldPigConfig>(StrictSerializer);
            new GoldPigConfigData().SetData(RequestPostcards().ToObject<GoldPigConfig>());
        });
        Check(activities, "Activities.*", static part => CheckActivity(part.ToObject<ActivityItemData>(StrictSerializer)!));
        Check(activities, "Holidays[*].Tasks[*]", part => CheckTask(part, root));
        // The boxes are an array of arrays, and each inner element is a text with commas between
        // rewards and a colon before each count.
        Check("halloween.json", "Boxes[*][*]", static part => CheckRewards($"{part}", ',', ':'));
        Check("halloween.json", "Nights", static part =>
        {
            // Turns stands at the top of the same file, so it is reached through the root. For
            // example, 11 nights with 2 turns each need 22 rounds.
            if ((int)part * (int)part.Root["Turns"]! > HalloweenLevels.RoundCount)
                throw new FormatException($"there are levels for {HalloweenLevels.RoundCount} turns in all nights together.");
        });
        // This read is outside Check, so an exception here leaves FindErrors instead of becoming a
        // message.
        var prices = ReadConfig("../config/iap_android.json").ToObject<IapProductList>()!.ConvertToDictionary();
        Check("offers.json", "Turns[*].Offers", part =>
        {
            var offers = part.ToObject<List<RepGiftData>>(StrictSerializer);
            // A missing or empty list passes, so a turn may have no offers. ContainsKey throws on
            // null, hence the replacement for a missing id.
            if (offers is { Count: > 0 } && !OfferResponseHandler.AreValid(offers, id => prices.ContainsKey(id ?? "")))
                throw new FormatException($"games know no offer like that of \"{offers[0].Config?.Id}\": "
                    + "it is a pack (2) or a sale of three (4), and each has a price in config/iap_android.json.");
        });
        // The code below converts merged segments outside Check, where a value of the wrong type
        // would throw out of this method. The checks above have reported such values by now.
        if (errors.Count > 0) return errors;

        var (shipped, changes) = (ReadConfig("../config/segments.json"), ReadConfig(config)["segments"] as JObject ?? []);
        // Merges the changes into the shipped segments for each tag, then groups the shop items by
        // id. Several tags can have the same id, so one id can lead to several items.
        var goods = Segments.GetTags(shipped)
            .SelectMany(tag => Segments.CreateConfiguration(tag, shipped, changes).ToObject<UserConfig>()!.ConfigStoreData?.GetIapItems() ?? [])
            .ToLookup(static item => item.id);
        Check(config, "segments.*.ConfigStoreData.listStore.listItems[*]", part =>
        {
            // Looks at the merged items instead of the changed part itself, because a change may
            // hold just some of the values. The first bad item ends the check of this part.
            foreach (var item in goods[$"{part["id"]}"])
            {
                if (item.productId == "") throw new FormatException($"the shop has nothing with the id \"{item.id}\".");
                if (item is { productDollarPrice: not "", Dollars: <= 0 }) throw new FormatException($"\"{item.productDollarPrice}\" is no price.");
            }
        });
        // The reader ignores its argument; the path only makes it run once if there are changes.
        // It throws at the first bad tag, so later ones show up after that one is corrected.
        Check(config, "segments", _ =>
        {
            foreach (var tag in Segments.GetTags(shipped))
                if (SegmentConfigFiles.FindError(Segments.CreateConfiguration(tag, shipped, changes).ToObject<UserConfig>()!) is { } problem)
                    throw new FormatException($"games would leave out all of {tag}: {problem}.");
        });
        return errors;

        JObject ReadConfig(string name) => Segments.Parse(System.IO.File.ReadAllText(service.Content.GetPath(name)), DateTime.UtcNow);
        JToken RequestPostcards()
        {
            // Calls the handler directly and blocks until it is done, since FindErrors isn't
            // asynchronous. The body is JSON in UTF-8, of which only "data" goes to the game's
            // class.
            var response = service.Handle(new("POST", "/api/glyphFair/initConfig", "", "ver=13001")).GetAwaiter().GetResult();
            return JObject.Parse(Encoding.UTF8.GetString(response.Bytes))["data"]!;
        }

        void Check(string file, string path, Action<JToken> read)
        {
            // A path that matches nothing calls no reader and gives no error, so optional sections
            // need no special case.
            foreach (var part in ReadConfig(file).SelectTokens(path))
            {
                // Catching every exception here keeps one bad part from stopping the rest. Each
                // part gives at most one message per call.
                try { read(part); }
                // Messages of the JSON reader already say where the error is.
                catch (Exception error) { errors.Add($"{file}: {error.Message}{(error is JsonException ? "" : $" {StrictJson.DescribeLocation(part)}")}"); }
            }
        }
    }

    /// <summary>If one activity has no valid steps, games ignore all others, too.</summary>
    private static void CheckActivity(ActivityItemData activity)
    {
        // This comes first because the next line walks through the steps.
        if (!activity.HasValidSteps) throw new FormatException("it needs steps, each with a \"gearType\" of its own.");
        // Writes the rewards as text so that CheckRewards can judge them: id 1 with count 50 and
        // id 2 with count 3 become "1,50|2,3". Without any reward the text is empty, which
        // CheckRewards rejects.
        var rewards = activity.gearItems.SelectMany(static step => step.Gift.RewardCounts).Select(static reward => $"{reward.Id},{reward.Count}");
        CheckRewards(string.Join('|', rewards), '|', ',');
    }

    /// <summary>Checks a task of a holiday.</summary>
    private static void CheckTask(JToken task, string root)
    {
        if (!System.IO.File.Exists(Path.Combine(root, "content", ActivitysBundleFolder, $"{task["Icon"]}.png")))
            throw new FormatException($"there is no picture \"{task["Icon"]}\".");
        // "and" binds tighter than "or", so this accepts LEVEL or anything from NORMAL_LEVEL to
        // DAILY_STAR. A missing value becomes null, matches neither and is an error.
        if ((EventQuestType?)(int?)task["What"] is not (EventQuestType.LEVEL or >= EventQuestType.NORMAL_LEVEL and <= EventQuestType.DAILY_STAR))
            throw new FormatException($"no task counts {task["What"]}.");
        CheckRewards($"{task["Reward"]}", '|', ',', WheelRewardId);
    }

    /// <summary>Throws on invalid rewards, which the game would silently ignore.</summary>
    /// <param name="otherId">The id of one more reward that is valid here.</param>
    private static void CheckRewards(string text, char separator, char countSeparator, int? otherId = null)
    {
        // Split returns at least one piece, so an empty text or a separator at the end gives an
        // empty piece and thus an error.
        foreach (var piece in text.Split(separator))
        {
            // A piece needs exactly two whole numbers. With a comma and otherId 4, "4,1" is valid
            // without asking Prize, while "4,0" and "4,1,2" are not. If otherId is null, the
            // comparison is false for every id and Prize alone decides.
            var isValid = piece.Split(countSeparator) is [var idText, var countText]
                && int.TryParse(idText, out var id) && int.TryParse(countText, out var count)
                && count > 0 && (id == otherId || Prize.FindById(id, count) is not null);
            if (!isValid) throw new FormatException($"\"{piece}\" is no reward.");
        }
    }
}
