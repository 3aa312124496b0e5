using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Quillet.Game.Postcards;

/// <summary>
/// The configuration of a postcard journey, which is an event with its own map and levels. Stored as JSON with these field names. The game ships with
/// one configuration, and the service sends newer ones. The game converts them to <see cref="GoldPigConfigData"/>.
/// </summary>
public sealed partial class GoldPigConfig
{
    /// <summary>Whether the journey takes place. Only the service sets this.</summary>
    public bool Open;
    /// <summary>The level of the main game that opens the journey.</summary>
    public int StartLevel;
    // Unix time in seconds or milliseconds.
    public long StartTime;
    public long EndTime;
    public int LevelCount;
    /// <summary>The landscapes of the map in their order, as indices separated by commas.</summary>
    public string Path = "";
    /// <summary>How many pigs a golden one counts for.</summary>
    public int GoldPigRate;
    public int NormalPigRate;
    public int NextCollectUpLimit;
    public List<GoldPigLevelGift>? CollectGift;
    public List<GoldPigPostCard>? PostCards;

    /// <summary>Returns why the configuration can't be used, or null if it is valid.</summary>
    public string? FindError() => this switch
    {
        { LevelCount: < 1 } => "no levels",
        { Path: null } => "no path",
        { PostCards: null or { Count: 0 } } => "no postcards",
        { CollectGift: null or { Count: 0 } } => "no gift for a full bar",
        _ when CollectGift.Exists(static gift => gift is not { full: > 0, coin: >= 0, score: >= 0 }) => "a gift that can't be reached or paid",
        _ when PostCards.Exists(static card => card?.Levels is not { Count: > 0 } levels || levels.Contains(null!)) => "a postcard without levels",
        _ when PostCards.Find(static card => !IsPicture("icons", card.Icon) || !IsPicture(Const.BackgroundFolder, card.Background)) is { } card =>
            $"no pictures for {card.Background}",
        _ when PostCards.Find(static card => card.PanColor != "" && !Color.TryParse(card.PanColor, out _)) is { } card => $"no colour {card.PanColor}",
        _ => null,
    };

    /// <summary>Whether the game has a picture with this name. Names with other characters could lead out of the folder.</summary>
    private static bool IsPicture(string folder, string? name) =>
        name is not null && PlainName().IsMatch(name) && AppFacade.Instance.GetResourceManager.LoadLocalAsset<Picture>($"{folder}/{name}", name) is not null;

    [GeneratedRegex("^[A-Za-z0-9_]+$")]
    private static partial Regex PlainName();
}

public sealed class GoldPigPostCard
{
    public int CellType;
    /// <summary>The colour of the wheel, such as "2f8fd0".</summary>
    public string PanColor = "";
    public string Background = "";
    public string Icon = "";
    public List<GoldPigLevel>? Levels;
}

public sealed class GoldPigLevel
{
    public int Index;
    /// <summary>How many pigs the level has from the start.</summary>
    public int Hammer;
    // How many pigs are added during the level: ExHammer on average, and up to ExHammerWeight more or fewer.
    public int ExHammer;
    public int ExHammerWeight;
    /// <summary>Above 0, the level's pigs are golden.</summary>
    public int GoldPig;
    public GoldPigGift? Gift;
}

/// <summary>A gift box on the map and its content.</summary>
public sealed class GoldPigGift
{
    private const int None = 0, Large = 2;

    /// <summary>Above 0, the box is on the left of its level.</summary>
    public int leftSide;
    /// <summary>0 for no box, 2 for the large one.</summary>
    public int box;
    public int coin;
    public int hint1;
    public int hint2;
    public int hint3;
    // For how many minutes hints cost half.
    public int hint1sale;
    public int hint2sale;
    public int hint3sale;
    public int score;
    public int pig;

    [JsonIgnore] public bool HasBox => box != None;
    [JsonIgnore] public bool IsLarge => box == Large;

    /// <summary>The content without the pigs and points, which aren't prizes.</summary>
    [JsonIgnore]
    public Prize[] Prizes => Prize.CreateAll(coin, hint1, hint2, hint3, hint1sale, hint2sale, hint3sale);
}

/// <summary>The reward for a full bar of pigs.</summary>
public sealed class GoldPigLevelGift
{
    /// <summary>The reward applies to the levels from the previous reward's number up to, but not including, this one.</summary>
    public int level;
    /// <summary>How many pigs fill the bar.</summary>
    public int full = 10;
    public int coin;
    public int score;
}
