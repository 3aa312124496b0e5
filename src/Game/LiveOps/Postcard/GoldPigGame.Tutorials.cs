using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game.Postcards;

// The tutorials that explain how to catch pigs in the postcard event. They appear in the first two levels, and when something happens for the first
// time. While caught pigs fly to the progress bar, the tutorials wait in a queue.
public sealed partial class GoldPigGame
{
    /// <summary>The second word that the tutorial asks the player to swipe in <see cref="GoldPigRules.GuidedLevel"/>.</summary>
    private const string GuidedWord = "RED";

    private const float GuideDelay = 0.1f;

    /// <summary>The squares on which the first pigs of <see cref="GoldPigRules.GuidedLevel"/> appear, one after the other.</summary>
    private static readonly Pos[] GuidedSquares = [new(1, 3), new(3, 1)];

    private readonly Queue<GuideType> waitingGuides = [];

    private int foundWords;

    /// <summary>How many words were found in the level.</summary>
    public int stepNum => foundWords;

    private static bool IsGuidedLevel => Journey.UnlockedLevel == GoldPigRules.GuidedLevel;

    /// <summary>Shows a tutorial. First waits until no caught pigs are flying and the player isn't swiping on the letter wheel.</summary>
    public void ShowUserGuide(GuideType type)
    {
        if (IsCatching) EnqueueGuide(type);
        else Wheel.RunWhenIdle(GuideDelay, () => StartGuide(type));
    }

    /// <summary>Called when a tutorial closes. Shows the next one in the queue.</summary>
    public override void CloseUserGuide()
    {
        if (waitingGuides.TryDequeue(out var next)) ShowUserGuide(next);
    }

    /// <summary>Returns the word that the tutorial shows: one with a pig that isn't caught yet. Returns an empty text if there is none.</summary>
    public override string FindAnUnSolvedAnswer()
    {
        var unsolvedWords = GetUnFinishWord();
        var isGuidedWordNext = IsGuidedLevel && foundWords == 1;
        if (isGuidedWordNext && unsolvedWords.Exists(static word => word.Answer == GuidedWord)) return GuidedWord;
        return unsolvedWords.Find(static word => word.cellList.Exists(static cell => cell.hasFlower))?.Answer ?? "";
    }

    /// <summary>Called after each found word. In the first two levels, the tutorial then shows a second word.</summary>
    protected override void ContinueTutorial()
    {
        base.ContinueTutorial();
        foundWords++;
        if (Journey.UnlockedLevel > GoldPigRules.GuidedLevel || isLevelFinish) return;
        if (foundWords <= 1)
        {
            ShowUserGuide(GuideType.FirstWord);
            return;
        }
        Wheel.SetFixedAnswer("");
        Journey.IsSwipeGuideShown.Value = true;
        if (IsGuidedLevel && foundWords == 2) ShowUserGuide(GuideType.GPGoldPigWord);
    }

    /// <summary>If the player leaves one of the first levels after finding some words, its tutorial isn't shown again.</summary>
    protected override void OnDestroy()
    {
        if (isLevelFinish) return;
        if (Journey.UnlockedLevel == 0 && foundWords > 0) Journey.DidfirstWordGuide.Value = true;
        if (IsGuidedLevel && foundWords > 1) Journey.Level2_G.Value = true;
    }

    /// <summary>
    /// Returns the square on which the tutorial needs the next pig. Returns null if no tutorial needs a pig now, or if the square's letter is already
    /// visible.
    /// </summary>
    /// <param name="step">0 at the start of the level, then the number of found words.</param>
    private Cell? FindGuidedCell(int step)
    {
        if (!IsGuidedLevel || step >= GuidedSquares.Length) return null;
        return CellPositionDictionary.TryGetValue(GuidedSquares[step], out var cell) && !cell.isShown ? cell : null;
    }

    /// <summary>Adds a tutorial to the queue, unless it is already there. The tutorial that shows which word to swipe always comes last.</summary>
    private void EnqueueGuide(GuideType type)
    {
        if (waitingGuides.Contains(type)) return;
        var isWordGuideNext = waitingGuides.TryPeek(out var next) && next == GuideType.FirstWord;
        if (isWordGuideNext) waitingGuides.Dequeue();
        waitingGuides.Enqueue(type);
        if (isWordGuideNext) waitingGuides.Enqueue(GuideType.FirstWord);
    }

    private void StartGuide(GuideType type)
    {
        if (isLevelFinish || !Tutorials.CanInitUserGuide(type)) return;
        FindShownFlag(type)?.Value = true;
        Tutorials.InitUserGuide(type);
    }

    /// <summary>
    /// Called when caught pigs have reached the progress bar. Explains what pigs are worth. After the first full bar, explains that the bar starts again.
    /// </summary>
    private void ShowCatchGuides(bool wasBarFull)
    {
        if (IsCatching || isLevelFinish) return;
        QueueOnce(IsGoldPigLevel ? GuideType.GPCollectGoldPig : GuideType.GPCollectPig);
        if (wasBarFull) QueueOnce(GuideType.GPResetProgress);
        CloseUserGuide();

        void QueueOnce(GuideType type)
        {
            if (FindShownFlag(type) is { Value: false }) EnqueueGuide(type);
        }
    }

    /// <summary>Returns the flag that stores whether the player has seen a tutorial, or null if the tutorial can be shown several times.</summary>
    private static PrefData<bool>? FindShownFlag(GuideType type) => type switch
    {
        GuideType.GPCollectPig => Journey.CollectPigGuide,
        GuideType.GPCollectGoldPig => Journey.CollectgoldPigGuide,
        GuideType.GPResetProgress => Journey.ResetProgreGuide,
        GuideType.GPGoldPigWord => Journey.WordShowed,
        _ => null,
    };
}
