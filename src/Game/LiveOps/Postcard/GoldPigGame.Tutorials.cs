using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game.Postcards;

// The tutorials on the board. In the first two levels, they show which words to swipe. Others explain the progress bar when something happens for the
// first time.
public sealed partial class GoldPigGame
{
    /// <summary>The second word that the tutorial asks the player to swipe in <see cref="GoldPigRules.GuidedLevel"/>.</summary>
    private const string GuidedWord = "RED";

    /// <summary>How many words the tutorial asks the player to swipe in each of the first two levels.</summary>
    private const int TutorialWords = 2;

    private const float TutorialDelay = 0.1f;

    /// <summary>The squares on which the first pigs of <see cref="GoldPigRules.GuidedLevel"/> appear, one after the other.</summary>
    private static readonly Pos[] GuidedSquares = [new(1, 3), new(3, 1)];

    private readonly PigTutorialQueue tutorialQueue = new();

    /// <summary>The tutorial's step: the number of words that the player has found in the level.</summary>
    public int stepNum { get; private set; }

    private static bool IsGuidedLevel => PostcardEvent.UnlockedLevel == GoldPigRules.GuidedLevel;

    /// <summary>Shows a tutorial. First waits until no caught pigs are flying and the player isn't swiping on the letter wheel.</summary>
    public void ShowUserGuide(GuideType type)
    {
        if (IsCatching) tutorialQueue.Enqueue(type);
        else Wheel.RunWhenIdle(TutorialDelay, () => StartTutorial(type));
    }

    private void ShowFirstTutorial()
    {
        var mustExplainPigs = !IsGoldPigLevel && !PostcardEvent.CollectPigGuide.Value;
        if (mustExplainPigs) tutorialQueue.Enqueue(GuideType.FirstWord);
        ShowUserGuide(mustExplainPigs ? GuideType.GPCollectPig : GuideType.FirstWord);
    }

    /// <summary>Called when a tutorial closes. Shows the next one in the queue.</summary>
    public override void CloseUserGuide()
    {
        if (tutorialQueue.TryDequeue(out var next)) ShowUserGuide(next);
    }

    /// <summary>Returns the word that the tutorial shows: one with a pig that isn't caught yet. Returns an empty text if there is none.</summary>
    public override string FindAnUnSolvedAnswer()
    {
        var unsolvedWords = GetUnFinishWord();
        var isGuidedWordNext = IsGuidedLevel && stepNum == 1;
        if (isGuidedWordNext && unsolvedWords.Exists(static word => word.Answer == GuidedWord)) return GuidedWord;
        var wordWithPig = unsolvedWords.Find(static word => word.cellList.Exists(static cell => cell.hasFlower));
        return wordWithPig?.Answer ?? "";
    }

    /// <summary>Called after each found word. In the first two levels, the tutorial then shows a second word.</summary>
    protected override void ContinueTutorial()
    {
        base.ContinueTutorial();
        stepNum++;
        if (PostcardEvent.UnlockedLevel > GoldPigRules.GuidedLevel || isLevelFinish) return;
        if (stepNum < TutorialWords)
        {
            ShowUserGuide(GuideType.FirstWord);
            return;
        }
        Wheel.SetFixedAnswer("");
        PostcardEvent.IsSwipeGuideShown.Value = true;
        if (IsGuidedLevel && stepNum == TutorialWords) ShowUserGuide(GuideType.GPGoldPigWord);
    }

    /// <summary>If the player leaves one of the first levels after finding some words, its tutorial isn't shown again.</summary>
    protected override void OnDestroy()
    {
        if (isLevelFinish) return;
        if (PostcardEvent.UnlockedLevel == 0 && stepNum > 0) PostcardEvent.DidfirstWordGuide.Value = true;
        if (IsGuidedLevel && stepNum > 1) PostcardEvent.Level2_G.Value = true;
    }

    /// <summary>
    /// Returns the square on which the tutorial needs the next pig. Returns null if no tutorial needs a pig now, or if the square's letter is already
    /// visible.
    /// </summary>
    private Cell? FindGuidedCell(int step)
    {
        if (!IsGuidedLevel || step >= GuidedSquares.Length) return null;
        return CellPositionDictionary.TryGetValue(GuidedSquares[step], out var cell) && !cell.isShown ? cell : null;
    }

    private void StartTutorial(GuideType type)
    {
        if (isLevelFinish || !Tutorials.CanInitUserGuide(type)) return;
        PostcardEvent.FindShownFlag(type)?.Value = true;
        Tutorials.InitUserGuide(type);
    }

    /// <summary>
    /// Called when caught pigs have reached the progress bar. Explains what pigs are worth. After the first full bar, explains that the bar starts again.
    /// </summary>
    private void ExplainBar(bool wasFull)
    {
        if (IsCatching || isLevelFinish) return;
        EnqueueIfNew(IsGoldPigLevel ? GuideType.GPCollectGoldPig : GuideType.GPCollectPig);
        if (wasFull) EnqueueIfNew(GuideType.GPResetProgress);
        CloseUserGuide();

        void EnqueueIfNew(GuideType type)
        {
            if (PostcardEvent.FindShownFlag(type) is { Value: false }) tutorialQueue.Enqueue(type);
        }
    }
}
