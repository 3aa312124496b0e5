using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Quillet.Game.Postcards;

/// <summary>
/// The configuration of the postcard event, which has its own map and levels. The game contains one configuration, and the service sends newer ones
/// as JSON with the field names of the classes in this file. The game converts them to <see cref="GoldPigConfigData"/>.
/// </summary>
public sealed partial class GoldPigConfig
{
    /// <summary>Whether the postcard event takes place. Only the service sets this to true.</summary>
    public bool Open;

    /// <summary>The level of the word game that the player must reach to take part in the postcard event.</summary>
    public int StartLevel;

    // The beginning and the end of the postcard event, as Unix times in seconds or milliseconds.
    public long StartTime;
    public long EndTime;

    public int LevelCount;

    /// <summary>The layouts of the locations on the event's map, in their order. The text contains the layouts' indices, separated by commas.</summary>
    public string Path = "";

    /// <summary>How many ordinary pigs a golden pig counts for.</summary>
    public int GoldPigRate;

    public int NormalPigRate;
    public int NextCollectUpLimit;

    /// <summary>The rewards for filling the progress bar with caught pigs. Each reward applies to a range of levels.</summary>
    public List<GoldPigLevelGift>? CollectGift;

    public List<GoldPigPostCard>? PostCards;

    /// <summary>Returns why the configuration can't be used, or null if it is valid.</summary>
    public string? FindError()
    {
        if (LevelCount < 1) return "no levels";
        if (Path is null) return "no path";
        if (PostCards is not { Count: > 0 }) return "no postcards";
        if (CollectGift is not { Count: > 0 }) return "no gift for a full bar";
        if (!CollectGift.TrueForAll(IsValid)) return "a gift that can't be reached or paid";
        if (!PostCards.TrueForAll(HasLevels)) return "a postcard without levels";
        if (PostCards.Find(static card => !HasPictures(card)) is { } cardWithoutPictures)
            return $"no pictures for {cardWithoutPictures.Background}";
        if (PostCards.Find(static card => !HasValidColor(card)) is { } cardWithoutColor)
            return $"no colour {cardWithoutColor.PanColor}";
        return null;
    }

    private static bool IsValid(GoldPigLevelGift? gift) => gift is { PigsToFill: > 0, Coins: >= 0, Points: >= 0 };
    private static bool HasLevels(GoldPigPostCard? card) => card?.Levels is { Count: > 0 } levels && !levels.Contains(null!);

    private static bool HasPictures(GoldPigPostCard card) =>
        IsPicture("icons", card.Icon) && IsPicture(Const.BackgroundFolder, card.Background);

    private static bool HasValidColor(GoldPigPostCard card) => card.PanColor == "" || Color.TryParse(card.PanColor, out _);

    /// <summary>
    /// Returns whether the game has a picture with this name. Names with special characters are refused, because they could lead to a file outside the
    /// folder.
    /// </summary>
    private static bool IsPicture(string folder, string? name)
    {
        if (name is null || !PlainName().IsMatch(name)) return false;
        return AppFacade.Instance.GetResourceManager.LoadLocalAsset<Picture>($"{folder}/{name}", name) is not null;
    }

    [GeneratedRegex("^[A-Za-z0-9_]+$")]
    private static partial Regex PlainName();
}

/// <summary>A postcard of the event, with its levels.</summary>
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

    /// <summary>The number of pigs on the board when the level begins.</summary>
    public int Hammer;

    /// <summary>The average number of extra pigs, which appear later in the level.</summary>
    public int ExHammer;

    /// <summary>How far the number of extra pigs can be above or below the average.</summary>
    public int ExHammerWeight;

    /// <summary>Whether the level's pigs are golden. Any number above 0 means yes.</summary>
    public int GoldPig;

    public GoldPigGift? Gift;
}

/// <summary>A gift box beside a level on the map, and what it contains.</summary>
public sealed class GoldPigGift
{
    private const int None = 0, Large = 2;

    /// <summary>Whether the box is on the left of its level. Any number above 0 means yes.</summary>
    public int leftSide;

    /// <summary>The kind of gift box: <see cref="None"/>, <see cref="Large"/>, or any other number for an ordinary box.</summary>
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

    /// <summary>The number of pigs in the gift box. They are added to the progress bar of caught pigs.</summary>
    [JsonProperty("pig")]
    public int Pigs;

    [JsonIgnore] public bool HasBox => BoxKind != None;
    [JsonIgnore] public bool IsLarge => BoxKind == Large;

    /// <summary>The prizes in the gift box: everything except pigs and points.</summary>
    [JsonIgnore]
    public Prize[] Prizes =>
        Prize.CreateAll(Coins, NormalHints, SpecificHints, MultiHints, NormalHalfPriceMinutes, SpecificHalfPriceMinutes, MultiHalfPriceMinutes);
}

/// <summary>The reward for filling the progress bar with caught pigs.</summary>
public sealed class GoldPigLevelGift
{
    /// <summary>The reward applies to levels before this one.</summary>
    [JsonProperty("level")]
    public int EndLevel;

    /// <summary>How many caught pigs fill the progress bar.</summary>
    [JsonProperty("full")]
    public int PigsToFill = 10;

    [JsonProperty("coin")]
    public int Coins;
    [JsonProperty("score")]
    public int Points;
}
