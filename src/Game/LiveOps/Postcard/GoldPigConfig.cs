using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Quillet.Game.Postcards;

/// <summary>
/// The configuration of a postcard journey, which is an event with its own map and levels. The classes in this file are JSON with these field names.
/// The game ships with one configuration, and the service sends newer ones. The game converts them to <see cref="GoldPigConfigData"/>.
/// </summary>
public sealed partial class GoldPigConfig
{
    /// <summary>Whether the journey takes place. Only the service sets this to true.</summary>
    public bool Open;

    /// <summary>The level of the main game that opens the journey.</summary>
    public int StartLevel;

    // Unix times in seconds or milliseconds.
    public long StartTime;
    public long EndTime;
    public int LevelCount;

    /// <summary>The landscapes of the map in their order, as indices separated by commas.</summary>
    public string Path = "";

    /// <summary>How many ordinary pigs a golden one counts for.</summary>
    public int GoldPigRate;

    public int NormalPigRate;
    public int NextCollectUpLimit;

    /// <summary>The rewards for a full progress bar of caught pigs, each for a range of levels.</summary>
    public List<GoldPigLevelGift>? CollectGift;

    public List<GoldPigPostCard>? PostCards;

    /// <summary>Returns why the configuration can't be used, or null if it is valid.</summary>
    public string? FindError()
    {
        if (LevelCount < 1) return "no levels";
        if (Path is null) return "no path";
        if (PostCards is not { Count: > 0 }) return "no postcards";
        if (CollectGift is not { Count: > 0 }) return "no gift for a full bar";
        if (CollectGift.Exists(static gift => gift is not { PigsToFill: > 0, Coins: >= 0, Points: >= 0 })) return "a gift that can't be reached or paid";
        if (PostCards.Exists(static card => card?.Levels is not { Count: > 0 } levels || levels.Contains(null!))) return "a postcard without levels";
        if (PostCards.Find(static card => !HasPictures(card)) is { } cardWithoutPictures) return $"no pictures for {cardWithoutPictures.Background}";
        if (PostCards.Find(static card => !HasValidColor(card)) is { } cardWithoutColor) return $"no colour {cardWithoutColor.PanColor}";
        return null;
    }

    private static bool HasPictures(GoldPigPostCard card) => IsPicture("icons", card.Icon) && IsPicture(Const.BackgroundFolder, card.Background);
    private static bool HasValidColor(GoldPigPostCard card) => card.PanColor == "" || Color.TryParse(card.PanColor, out _);

    /// <summary>Returns whether the game has a picture with this name. Names with other characters could lead out of the folder.</summary>
    private static bool IsPicture(string folder, string? name)
    {
        if (name is null || !PlainName().IsMatch(name)) return false;
        return AppFacade.Instance.GetResourceManager.LoadLocalAsset<Picture>($"{folder}/{name}", name) is not null;
    }

    [GeneratedRegex("^[A-Za-z0-9_]+$")]
    private static partial Regex PlainName();
}

/// <summary>A postcard with its levels.</summary>
public sealed class GoldPigPostCard
{
    public int CellType;

    /// <summary>The colour of the letter wheel, such as "2f8fd0". Empty for the default colour.</summary>
    public string PanColor = "";

    /// <summary>The name of the landscape behind the levels.</summary>
    public string Background = "";

    /// <summary>The name of the postcard's picture.</summary>
    public string Icon = "";

    public List<GoldPigLevel>? Levels;
}

/// <summary>A level of a postcard.</summary>
public sealed class GoldPigLevel
{
    public int Index;

    /// <summary>How many pigs the level has from the start.</summary>
    public int Hammer;

    // How many pigs are added during the level: ExHammer on average, and up to ExHammerWeight more or fewer.
    public int ExHammer;
    public int ExHammerWeight;

    /// <summary>A number above 0 means that the level's pigs are golden.</summary>
    public int GoldPig;

    public GoldPigGift? Gift;
}

/// <summary>A gift box on the map and its content.</summary>
public sealed class GoldPigGift
{
    private const int None = 0, Large = 2;

    /// <summary>A number above 0 means that the box is on the left of its level.</summary>
    public int leftSide;

    /// <summary>The kind of box: <see cref="None"/>, <see cref="Large"/>, or another number for an ordinary one.</summary>
    [JsonProperty("box")]
    public int BoxKind;

    [JsonProperty("coin")]
    public int Coins;
    [JsonProperty("hint1")]
    public int NormalHints;
    [JsonProperty("hint2")]
    public int SpecificHints;
    [JsonProperty("hint3")]
    public int MultiHints;
    [JsonProperty("hint1sale")]
    public int NormalHalfPriceMinutes;
    [JsonProperty("hint2sale")]
    public int SpecificHalfPriceMinutes;
    [JsonProperty("hint3sale")]
    public int MultiHalfPriceMinutes;
    [JsonProperty("score")]
    public int Points;

    /// <summary>The number of pigs, which are added to the progress bar of caught pigs.</summary>
    [JsonProperty("pig")]
    public int Pigs;

    [JsonIgnore] public bool HasBox => BoxKind != None;
    [JsonIgnore] public bool IsLarge => BoxKind == Large;

    /// <summary>The content of the box without pigs and points, which aren't prizes.</summary>
    [JsonIgnore]
    public Prize[] Prizes =>
        Prize.CreateAll(Coins, NormalHints, SpecificHints, MultiHints, NormalHalfPriceMinutes, SpecificHalfPriceMinutes, MultiHalfPriceMinutes);
}

/// <summary>The reward for a full progress bar of caught pigs.</summary>
public sealed class GoldPigLevelGift
{
    /// <summary>The first level after those to which this reward applies.</summary>
    [JsonProperty("level")]
    public int EndLevel;

    /// <summary>How many pigs fill the progress bar.</summary>
    [JsonProperty("full")]
    public int PigsToFill = 10;

    [JsonProperty("coin")]
    public int Coins;
    [JsonProperty("score")]
    public int Points;
}
