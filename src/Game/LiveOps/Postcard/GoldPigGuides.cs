namespace Quillet.Game.Postcards;

/// <summary>Base class of the tutorials that explain the progress bar of caught pigs.</summary>
public abstract class PigBarGuide : NoviceGuide
{
    protected static Node ProgressBar => ((GoldPigGame)Game).goldPigTitleProgress;
}

/// <summary>The tutorial that explains the progress bar of caught pigs in the first level.</summary>
public sealed class GPCollectPigGuide : PigBarGuide
{
    public override void StartGuid()
    {
        var reward = Data.GoldpigData.Gift;
        var points = reward.Points > 0 ? $" and {reward.Points} points" : "";
        Explain(ProgressBar, "Find a word with a pig, and the pig is yours. "
            + $"{reward.PigsToFill} of them fill the bar, and a full bar brings {reward.Coins} coins{points}!");
    }
}

/// <summary>The tutorial that explains what golden pigs are worth, after the player has caught the first one.</summary>
public sealed class GPCollectGoldPigGuide : PigBarGuide
{
    public override void StartGuid() =>
        Explain(ProgressBar, $"A golden pig counts as {Data.GoldpigData.Config.GoldPigRate} pigs!");
}

/// <summary>The tutorial after the first full progress bar. It explains that the bar starts again.</summary>
public sealed class GPResetProgressGuide : PigBarGuide
{
    public override void StartGuid() => Explain(ProgressBar, "The bar starts again. The next gift is waiting!");
}
