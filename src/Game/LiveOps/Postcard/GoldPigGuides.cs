namespace Quillet.Game.Postcards;

/// <summary>In the first level: what the bar is for.</summary>
public sealed class GPCollectPigGuide : NoviceGuide
{
    private static GoldPigGame Pigs => (GoldPigGame)Game;

    public override void StartGuid()
    {
        var gift = Data.GoldpigData.Gift;
        Explain(Pigs.goldPigTitleProgress, "Find a word with a pig, and the pig is yours. "
            + $"{gift.full} of them fill the bar, and a full bar brings {gift.coin} coins{(gift.score > 0 ? $" and {gift.score} points" : "")}!");
    }
}

/// <summary>After the first golden one.</summary>
public sealed class GPCollectGoldPigGuide : NoviceGuide
{
    public override void StartGuid() =>
        Explain(((GoldPigGame)Game).goldPigTitleProgress, $"A golden pig counts as {Data.GoldpigData.Config.GoldPigRate} pigs!");
}

/// <summary>After the first full bar.</summary>
public sealed class GPResetProgressGuide : NoviceGuide
{
    public override void StartGuid() => Explain(((GoldPigGame)Game).goldPigTitleProgress, "The bar starts again. The next gift is waiting!");
}
