using Quillet.Game;
using Quillet.Game.Postcards;
using Quillet.Tools.Levels;

namespace Quillet.Tools.Postcards;

/// <summary>Someone who finds the words of each level in any order, and travels on. The pigs follow the game's own rules.</summary>
internal sealed class Traveller(GoldPigConfigData journey, IReadOnlyList<Level> levels, Random chance) : IPigCounts
{
    public int CurCount { get; set; }
    public int TargetCount { get => field > 0 ? field : field = journey.GetCollectGift(0)!.full; set; }
    public int BeginCount { get; set; }
    public int LevelNum { get; set; } = -1;
    public int ConfigExtraCount { get; set; }
    public int ProduceExtraCount { get; set; }
    public int LevelRemainExt { get; set; }
    public int LastStateRemainedExtra { get; set; }

    /// <summary>How many pigs were caught in each level.</summary>
    public List<int> Pigs { get; } = [];
    /// <summary>The levels that filled the bar, from 1 on.</summary>
    public List<int> FullBarLevels { get; } = [];
    /// <summary>What boxes and full bars have brought, with hints at their price.</summary>
    public List<int> Coins { get; } = [];

    public Traveller Travel()
    {
        for (var number = 0; number < journey.LevelCount; number++) Play(journey.GetLevel(number)!, levels[number]);
        return this;
    }

    private void Play(PostCardLevel place, Level level)
    {
        var (spots, words) = level.CreateSpots();
        var gift = journey.GetCollectGift(place.AllLevelIndex)!;
        var hunt = new GoldPigRules(this, [.. spots.Values], words, chance.Next) { Level = place, Gift = gift, PigValue = place.HasGoldPig ? journey.GoldPigRate : 1 };
        hunt.TryStartLevel();
        // In the second level all of them want the same square.
        for (var pig = 0; pig < (place.AllLevelIndex == 1 ? 1 : place.Hammer); pig++) hunt.PlacePig();
        var (pigs, bars, found) = (0, 0, 0);
        for (chance.Shuffle(words); found < words.Length;)
        {
            pigs += hunt.Reveal(words.First(static word => word.Any(static spot => !spot.IsShown)), out var full).Count;
            bars += full;
            var before = found;
            found = words.Count(static word => word.All(static spot => spot.IsShown));
            for (var i = before; i < found; i++)
                if (hunt.TryTakeExtraPig(words.Length - found, before)) hunt.PlacePig();
        }
        GoldPigRules.EndLevel(this);
        Pigs.Add(pigs);
        var box = place.gift;
        if (box is { pig: > 0 }) bars += GoldPigRules.AddPigs(this, box.pig, gift);
        for (var bar = 0; bar < bars; bar++) FullBarLevels.Add(place.AllLevelIndex + 1);
        var prize = box is null ? 0 : box.coin + box.hint1 * Const.HINT_COST + box.hint2 * Const.SPECIFIC_HINT_COST + box.hint3 * Const.MULTI_HINT_COST;
        Coins.Add(bars * gift.coin + prize);
    }
}
