namespace Quillet.Game.Postcards;

/// <summary>The tutorial that explains the progress bar of caught pigs in the first level.</summary>
public sealed class GPCollectPigGuide : NoviceGuide
{
    private static GoldPigGame Pigs => (GoldPigGame)Game;

    public override void StartGuid()
    {
        var gift = Data.GoldpigData.Gift;
        Explain(Pigs.goldPigTitleProgress, "Find a word with a pig, and the pig is yours. "
            + $"{gift.PigsToFill} of them fill the bar, and a full bar brings {gift.Coins} coins{(gift.Points > 0 ? $" and {gift.Points} points" : "")}!");
    }
}

/// <summary>The tutorial that explains what golden pigs are worth, after the player has caught the first one.</summary>
public sealed class GPCollectGoldPigGuide : NoviceGuide
{
    public override void StartGuid() =>
        Explain(((GoldPigGame)Game).goldPigTitleProgress, $"A golden pig counts as {Data.GoldpigData.Config.GoldPigRate} pigs!");
}

/// <summary>The tutorial after the first full progress bar. It explains that the bar starts again.</summary>
public sealed class GPResetProgressGuide : NoviceGuide
{
    public override void StartGuid() => Explain(((GoldPigGame)Game).goldPigTitleProgress, "The bar starts again. The next gift is waiting!");
}
