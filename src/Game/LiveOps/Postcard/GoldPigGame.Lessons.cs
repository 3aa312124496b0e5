using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game.Postcards;

// The first two levels show how pigs are caught. What wants to be said while pigs fly waits for them.
public sealed partial class GoldPigGame
{
    private const int GuidedLevel = 1;
    private const string GuidedWord = "RED";
    private const float LessonDelay = 0.1f;

    /// <summary>Where the pigs of the guided level hide, one after the other.</summary>
    private static readonly Pos[] guidedPlaces = [new(1, 3), new(3, 1)];

    private readonly Queue<GuideType> queue = [];

    /// <summary>How many words of the level were found.</summary>
    public int stepNum { get; private set; }

    /// <summary>As soon as nothing is being linked, or when the pigs have landed.</summary>
    public void ShowUserGuide(GuideType type)
    {
        if (catching) Queue(type);
        else _pan.RunWhenIdle(LessonDelay, () => Teach(type));
    }

    public override void CloseUserGuide()
    {
        if (queue.TryDequeue(out var next)) ShowUserGuide(next);
    }

    /// <summary>The word that a lesson asks for: one that is still to be found, and brings a pig. Empty if there is none.</summary>
    public override string FindAnUnSolvedAnswer()
    {
        var left = GetUnFinishWord();
        if (Trip.UnlockedLevel == GuidedLevel && stepNum == 1 && left.Exists(static word => word.answer == GuidedWord)) return GuidedWord;
        return left.Find(static word => word.cellList.Exists(static cell => cell.hasFlower))?.answer ?? "";
    }

    /// <summary>In the first two levels the player is shown a word more.</summary>
    protected override void ContinueLesson()
    {
        base.ContinueLesson();
        stepNum++;
        if (Trip.UnlockedLevel > GuidedLevel || isLevelFinish) return;
        if (stepNum <= 1) ShowUserGuide(GuideType.FirstWord);
        else
        {
            _pan.SetFixedAnswer("");
            (Trip.UnlockedLevel == GuidedLevel ? Trip.Level2_G : Trip.DidfirstWordGuide).Value = true;
            if (Trip.UnlockedLevel == GuidedLevel && stepNum == 2) ShowUserGuide(GuideType.GPGoldPigWord);
        }
    }

    /// <summary>Who leaves the first levels after some words has learned enough.</summary>
    protected override void OnDestroy()
    {
        if (isLevelFinish) return;
        if (Trip.UnlockedLevel == 0 && stepNum > 0) Trip.DidfirstWordGuide.Value = true;
        if (Trip.UnlockedLevel == GuidedLevel && stepNum > 1) Trip.Level2_G.Value = true;
    }

    private Cell? GetSpecificGuideCell(int step) =>
        Trip.UnlockedLevel == GuidedLevel && step < guidedPlaces.Length
            && CellPositionDictionary.TryGetValue(guidedPlaces[step], out var cell) && !cell.isShown
            ? cell : null;

    /// <summary>Each once. How a word is swiped can wait for all else.</summary>
    private void Queue(GuideType type)
    {
        if (queue.Contains(type)) return;
        var last = queue.TryPeek(out var first) && first == GuideType.FirstWord && queue.TryDequeue(out _);
        queue.Enqueue(type);
        if (last) queue.Enqueue(GuideType.FirstWord);
    }

    private void Teach(GuideType type)
    {
        if (isLevelFinish || !_userguid.CanInitUserGuide(type)) return;
        if (Told(type) is { } told) told.Value = true;
        _userguid.InitUserGuide(type);
    }

    /// <summary>The pigs have landed: what they are good for is told once.</summary>
    private void AfterCatch(bool full)
    {
        if (catching || isLevelFinish) return;
        foreach (var type in new[] { IsGoldPigLevel ? GuideType.GPCollectGoldPig : GuideType.GPCollectPig, full ? GuideType.GPResetProgress : GuideType.None })
            if (Told(type) is { Value: false }) Queue(type);
        CloseUserGuide();
    }

    /// <summary>Where it is marked as told; none for what may come again.</summary>
    private static PrefData<bool>? Told(GuideType type) => type switch
    {
        GuideType.GPCollectPig => Trip.CollectPigGuide,
        GuideType.GPCollectGoldPig => Trip.CollectgoldPigGuide,
        GuideType.GPResetProgress => Trip.ResetProgreGuide,
        GuideType.GPGoldPigWord => Trip.WordShowed,
        _ => null,
    };
}
