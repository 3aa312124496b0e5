using Newtonsoft.Json;
using Quillet.Game.Postcards;

namespace Quillet.Tools.Postcards;

/// <summary>What the levels of the journey hold besides words: pigs, boxes and golden levels.</summary>
internal static class PostcardConfigFile
{
    private const int StartLevel = 51, FirstBar = 10, FullBar = 15, GoldenWorth = 2;
    /// <summary>Below that level the first bar fills.</summary>
    private const int FirstLevels = 2;
    /// <summary>What a full bar pays.</summary>
    private const int BarCoins = 15;

    public static string PathOf(string root) => Path.Combine(root, "content", "config", "postcardconfig.json");

    public static GoldPigConfigData Read(string root)
    {
        var journey = new GoldPigConfigData();
        journey.SetData(JsonConvert.DeserializeObject<GoldPigConfig>(File.ReadAllText(PathOf(root))));
        return journey;
    }

    public static void Write(Place[] places)
    {
        var brief = new JsonSerializerSettings { DefaultValueHandling = DefaultValueHandling.Ignore };
        var cards = places.Select(place => "  " + JsonConvert.SerializeObject(new GoldPigPostCard
        {
            CellType = place.CellType, PanColor = place.PanColor, Background = place.Picture, Icon = place.Picture,
            Levels = [.. Enumerable.Range(0, Place.Levels).Select(index => Level(place.Number, index))],
        }, brief));
        var head = JsonConvert.SerializeObject(new GoldPigConfig
        {
            StartLevel = StartLevel, LevelCount = places.Length * Place.Levels,
            Path = string.Join(',', places.Select(static place => place.Number)), GoldPigRate = GoldenWorth,
            CollectGift =
            [
                new() { level = FirstLevels, full = FirstBar, coin = BarCoins },
                new() { level = places.Length * Place.Levels, full = FullBar, coin = BarCoins },
            ],
        }, brief);
        File.WriteAllText(PathOf("."), $"{head[..^1]},\"PostCards\":[\n{string.Join(",\n", cards)}\n]}}\n");
    }

    private static GoldPigLevel Level(int place, int index)
    {
        var golden = (place, index) != (0, 0) && (index == 4 + place % 2 || index == 7 + place % 2);
        return new() { Index = index, Hammer = golden ? 2 : 3, ExHammer = 2, ExHammerWeight = 1, GoldPig = golden ? 1 : 0, Gift = Box(place, index) };
    }

    /// <summary>On each third or fourth level, and a large one on the last of a postcard.</summary>
    private static GoldPigGift? Box(int place, int index)
    {
        var second = place % 2 == 0 ? 6 : 5;
        if (index == 2) return new() { box = 1, coin = 20, leftSide = place % 2 };
        if (index == second) return new() { box = 1, coin = 10, pig = 2, leftSide = (place + 1) % 2 };
        return index != Place.Levels - 1 ? null : place % 3 == 2 ? new() { box = 2, hint2 = 1 } : new() { box = 2, coin = 25, hint1 = 1 };
    }
}
