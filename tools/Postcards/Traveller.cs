using Quillet.Game;
using Quillet.Game.Postcards;
using Quillet.Tools.Levels;

namespace Quillet.Tools.Postcards;

/// <summary>
/// Simulates a player who wins all levels of the postcards, finding the words in random order. The pigs follow the rules of the game, which keep their
/// state in the properties of <see cref="IPigCounts"/>.
/// </summary>
internal sealed class Traveller(GoldPigConfigData config, IReadOnlyList<Level> levels, Random chance) : IPigCounts
{
    public int PigsInBar { get; set; }
    public int BarSize { get => field > 0 ? field : field = config.GetCollectGift(0)!.PigsToFill; set; }
    public int PigsInBarAtStart { get; set; }
    public int StartedLevel { get; set; } = -1;
    public int DrawnExtraPigs { get; set; }
    public int ShownExtraPigs { get; set; }
    public int RemainingExtraPigs { get; set; }
    public int LeftOverExtraPigs { get; set; }

    /// <summary>How many pigs were caught in each level.</summary>
    public List<int> Pigs { get; } = [];

    /// <summary>The numbers of the levels in which the bar was full. A level is listed once for each full bar.</summary>
    public List<int> FullBarLevels { get; } = [];

    /// <summary>The value of the boxes and full bars in each level, in coins. Hints count with their price.</summary>
    public List<int> Coins { get; } = [];

    public Traveller Travel()
    {
        for (var number = 0; number < config.LevelCount; number++) Play(config.GetLevel(number)!, levels[number]);
        return this;
    }

    private void Play(PostCardLevel place, Level level)
    {
        var (spots, words) = level.CreateSpots();
        var gift = config.GetCollectGift(place.AllLevelIndex)!;
        var rules = new GoldPigRules(this, [.. spots.Values], words, chance.Next)
        {
            Level = place, Gift = gift, PigValue = place.HasGoldPig ? config.GoldPigRate : 1,
        };
        rules.TryStartLevel();
        // In the second level, the guide puts all pigs on the same cell.
        var pigsAtStart = place.AllLevelIndex == 1 ? 1 : place.Hammer;
        for (var pig = 0; pig < pigsAtStart; pig++) rules.PlacePig();
        var caughtPigs = 0;
        var filledBars = 0;
        var foundWords = 0;
        chance.Shuffle(words);
        while (foundWords < words.Length)
        {
            var word = words.First(static word => word.Any(static spot => !spot.IsShown));
            caughtPigs += rules.Reveal(word, out var newBars).Count;
            filledBars += newBars;
            var before = foundWords;
            foundWords = words.Count(static word => word.All(static spot => spot.IsShown));
            // A word can complete others that cross it. Each of them may bring another pig.
            for (var i = before; i < foundWords; i++)
                if (rules.TryTakeExtraPig(words.Length - foundWords, before)) rules.PlacePig();
        }
        GoldPigRules.EndLevel(this);
        Pigs.Add(caughtPigs);
        var box = place.Gift;
        if (box is { Pigs: > 0 }) filledBars += GoldPigRules.AddPigs(this, box.Pigs, gift);
        for (var bar = 0; bar < filledBars; bar++) FullBarLevels.Add(place.AllLevelIndex + 1);
        Coins.Add(filledBars * gift.Coins + (box is null ? 0 : GetValue(box)));
    }

    /// <summary>Returns how many coins the content of a gift box is worth.</summary>
    private static int GetValue(GoldPigGift box) =>
        box.Coins + box.NormalHints * Const.HINT_COST + box.SpecificHints * Const.SPECIFIC_HINT_COST + box.MultiHints * Const.MULTI_HINT_COST;
}
