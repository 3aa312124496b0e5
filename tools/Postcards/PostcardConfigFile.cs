using Newtonsoft.Json;
using Quillet.Game.Postcards;

namespace Quillet.Tools.Postcards;

/// <summary>The configuration of the postcards: pigs, boxes and golden levels.</summary>
internal static class PostcardConfigFile
{
    /// <summary>The level of the map that opens the postcards.</summary>
    private const int StartLevel = 51;

    /// <summary>How many pigs fill the bar in the first levels, and later.</summary>
    private const int FirstBarSize = 10, BarSize = 15;

    /// <summary>The number of levels with the smaller bar.</summary>
    private const int FirstBarLevels = 2;

    /// <summary>The coins for a full bar.</summary>
    private const int BarCoins = 15;

    /// <summary>How many pigs each one counts for in a golden level.</summary>
    private const int GoldenPigValue = 2;

    public static string GetPath(string root) => Path.Combine(root, "content", "config", "postcardconfig.json");

    public static GoldPigConfigData Read(string root)
    {
        var config = new GoldPigConfigData();
        config.SetData(JsonConvert.DeserializeObject<GoldPigConfig>(File.ReadAllText(GetPath(root))));
        return config;
    }

    public static void Write(Place[] places)
    {
        var withoutDefaults = new JsonSerializerSettings { DefaultValueHandling = DefaultValueHandling.Ignore };
        var cards = places.Select(place => "  " + JsonConvert.SerializeObject(new GoldPigPostCard
        {
            CellType = place.CellType, PanColor = place.PanColor, Background = place.Picture, Icon = place.Picture,
            Levels = [.. Enumerable.Range(0, Place.LevelsPerPlace).Select(index => CreateLevel(place.Number, index))],
        }, withoutDefaults));
        var head = JsonConvert.SerializeObject(new GoldPigConfig
        {
            StartLevel = StartLevel, LevelCount = places.Length * Place.LevelsPerPlace,
            Path = string.Join(',', places.Select(static place => place.Number)), GoldPigRate = GoldenPigValue,
            CollectGift =
            [
                new() { EndLevel = FirstBarLevels, PigsToFill = FirstBarSize, Coins = BarCoins },
                new() { EndLevel = places.Length * Place.LevelsPerPlace, PigsToFill = BarSize, Coins = BarCoins },
            ],
        }, withoutDefaults);
        File.WriteAllText(GetPath("."), $"{head[..^1]},\"PostCards\":[\n{string.Join(",\n", cards)}\n]}}\n");
    }

    private static GoldPigLevel CreateLevel(int place, int index)
    {
        // Each postcard has two golden levels. They come one level later on every other postcard.
        var isGolden = index == 4 + place % 2 || index == 7 + place % 2;
        return new()
        {
            Index = index, Hammer = isGolden ? 2 : 3, ExHammer = 2, ExHammerWeight = 1, GoldPig = isGolden ? 1 : 0, Gift = CreateBox(place, index),
        };
    }

    /// <summary>Creates the box of a level. Every third or fourth level has one, and the last level of a postcard a large one.</summary>
    private static GoldPigGift? CreateBox(int place, int index)
    {
        var secondBoxIndex = place % 2 == 0 ? 6 : 5;
        if (index == 2) return new() { BoxKind = 1, Coins = 20, leftSide = place % 2 };
        if (index == secondBoxIndex) return new() { BoxKind = 1, Coins = 10, Pigs = 2, leftSide = (place + 1) % 2 };
        var isLastLevel = index == Place.LevelsPerPlace - 1;
        if (!isLastLevel) return null;
        return place % 3 == 2 ? new() { BoxKind = 2, SpecificHints = 1 } : new() { BoxKind = 2, Coins = 25, NormalHints = 1 };
    }
}
