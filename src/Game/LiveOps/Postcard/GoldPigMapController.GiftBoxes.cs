namespace Quillet.Game.Postcards;

// How earned gift boxes open on the map. Their content is credited before it is shown.
public sealed partial class GoldPigMapController
{
    /// <summary>Delays and intervals in seconds.</summary>
    private const float BoxInterval = 0.3f, OpenBoxDelay = 0.4f;

    private const float PigSize = 130, PigSpacing = 170;

    /// <summary>Only this number of gift boxes pop up one after the other. The remaining boxes then appear all at once.</summary>
    private const int AnimatedBoxes = 3;

    /// <summary>The maximum number of pigs that fly out of a gift box, even if the box contains more.</summary>
    private const int MaxFlyingPigs = 5;

    /// <summary>Lets the gift boxes of the next levels pop up.</summary>
    private IEnumerator<Wait> ShowGiftBoxes()
    {
        foreach (var (i, stop) in GetStopsAhead().Where(static stop => stop.HasGift).ToList().Index())
        {
            stop.PlayBoxAppearAni();
            if (i < AnimatedBoxes) yield return Wait.Seconds(BoxInterval);
        }
        BoxAniOver = true;
    }

    /// <summary>Opens the gift box of a level, credits and shows its content, and then lets the paper plane fly on.</summary>
    private IEnumerator<Wait> OpenGiftBox(PostCardLevel level)
    {
        yield return Wait.Seconds(OpenBoxDelay);
        if (FindStop(level.AllLevelIndex) is { } stop) yield return Wait.For(stop.PlayOpenBoxAni());
        var barReward = PostcardEvent.Gift;
        var fullBars = PostcardEvent.OpenBox(level);
        var hiddenCoins = fullBars > 0 ? GoldPigGiftDialog.HideCoins(OverlayLayer, barReward, fullBars) : null;
        yield return Wait.For(ShowAndWait(new GoldPigGiftBoxDialog(level.Gift!)));
        yield return Wait.For(SendPigsToBar(Math.Min(level.Gift!.Pigs, MaxFlyingPigs)));
        if (hiddenCoins is not null)
        {
            pigProgress.ShowFull();
            yield return Wait.For(ShowAndWait(new GoldPigGiftDialog(barReward, fullBars, hiddenCoins)));
        }
        pigProgress.UpdateProgress();
        yield return Wait.For(FlyOn(PostcardEvent.UnopenedBoxLevel?.AllLevelIndex ?? PostcardEvent.UnlockedLevel));
    }

    /// <summary>Shows how the pigs from a gift box fly to the progress bar. The pigs are already stored.</summary>
    private IEnumerator<Wait> SendPigsToBar(int count)
    {
        var flights = new List<Coroutine>();
        var middle = (count - 1) / 2f;
        for (var i = 0; i < count; i++) flights.Add(StartCoroutine(SendPigToBar(startX: (i - middle) * PigSpacing)));
        foreach (var flight in flights) yield return Wait.For(flight);
    }

    /// <param name="startX">The pig's horizontal distance from the middle of the screen, where it appears.</param>
    private IEnumerator<Wait> SendPigToBar(float startX)
    {
        var pig = GoldPig.Create();
        pig.SetparentTrans(OverlayLayer, PigSize, 0);
        pig.Node.X = startX;
        yield return Wait.For(StartCoroutine(pig.MoveBeCatched(OverlayLayer, pigProgress.Pig)));
        pigProgress.CatchPigAni();
        pig.Node.Destroy();
    }
}
