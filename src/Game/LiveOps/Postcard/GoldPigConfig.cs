using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Quillet.Game.Postcards;

/// <summary>The journey as it is written, in the game's own file and in the service's answer.</summary>
public sealed partial class GoldPigConfig
{
    /// <summary>Only a service says so.</summary>
    public bool Open;
    /// <summary>The level of the road from which players may set out.</summary>
    public int StartLevel;
    // Seconds, or milliseconds when the number is too large for them
    public long StartTime;
    public long EndTime;
    public int LevelCount;
    /// <summary>For each piece of the map in order, which land it leads through.</summary>
    public string Path = "";
    /// <summary>What a golden pig counts.</summary>
    public int GoldPigRate;
    public int NormalPigRate;
    public int NextCollectUpLimit;
    public List<GoldPigLevelGift>? CollectGift;
    public List<GoldPigPostCard>? PostCards;

    /// <summary>Why nobody could travel by it; none if one can.</summary>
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

    /// <summary>A name from outside is only good for a picture that ships with the game.</summary>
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
    /// <summary>How many pigs hide in it from the start.</summary>
    public int Hammer;
    // More may come: so many on average, and so many more or less
    public int ExHammer;
    public int ExHammerWeight;
    /// <summary>Above 0 its pigs are golden.</summary>
    public int GoldPig;
    public GoldPigGift? Gift;
}

/// <summary>What is in a box on the map.</summary>
public sealed class GoldPigGift
{
    private const int None = 0, Large = 2;

    /// <summary>Above 0 the box stands on the left of the way.</summary>
    public int leftSide;
    /// <summary>0 for no box, 2 for the large one.</summary>
    public int box;
    public int coin;
    public int hint1;
    public int hint2;
    public int hint3;
    // Minutes
    public int hint1sale;
    public int hint2sale;
    public int hint3sale;
    public int score;
    public int pig;

    [JsonIgnore] public bool HasBox => box != None;
    [JsonIgnore] public bool IsLarge => box == Large;

    /// <summary>All but the pigs and the points.</summary>
    [JsonIgnore]
    public Prize[] Prizes => Prize.CreateAll(coin, hint1, hint2, hint3, hint1sale, hint2sale, hint3sale);
}

/// <summary>What a full bar brings in levels below a number.</summary>
public sealed class GoldPigLevelGift
{
    public int level;
    /// <summary>So many pigs fill it.</summary>
    public int full = 10;
    public int coin;
    public int score;
}
