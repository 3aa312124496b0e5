namespace Quillet.Game;

/// <summary>Shows the lessons of the play screens, one at a time.</summary>
public sealed class UserGuid : Component
{
    public enum GuideType
    {
        None, FirstWord, SecondWord, ShuffleAndHint, ChallengeWord, Bonus, BonusBan, DailyWord, DailyMore, GuideSpecificHint, HalfHint,
        MultiHint, CatchButterfly, CatchButterfly2, ButterflyLevelTarget, ReduceMoves, RemoveAds, WeekRankGetStar, DisableWordGuide,
        GPCollectPig, GPCollectGoldPig, GPResetProgress, GPGoldPigWord, Default,
    }

    /// <summary>Told at each level's start what there is to teach with.</summary>
    public void SetUserGuidElements(List<Word> wordList, IReadOnlyList<string> currentLevelAnswerList) { }

    public bool CanInitUserGuide(GuideType type) => false;

    /// <summary>Shows a lesson in place of the present one; <see cref="GuideType.None"/> only closes that.</summary>
    public void InitUserGuide(GuideType type) { }
}
