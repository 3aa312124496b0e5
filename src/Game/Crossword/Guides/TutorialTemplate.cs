/*
 * Maps each tutorial type to a factory and two settings that UserGuid reads when it opens that
 * tutorial. UserGuid.Show first applies the settings, darkening the scene and locking the wheel,
 * and only then calls Create, attaches the guide to a node and starts it. Create must return a new
 * guide on each call, because closing a tutorial destroys its node. A type without an entry here
 * shows nothing: None, BonusBan and Default just close the open tutorial, and CanInitUserGuide
 * refuses the others.
 */
using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>How a tutorial is created, and what happens to the level while it is shown.</summary>
public sealed record TutorialTemplate(Func<NoviceGuide> Create)
{
    /// <summary>All tutorials that can be shown during a level.</summary>
    public static IReadOnlyDictionary<GuideType, TutorialTemplate> All { get; } = new Dictionary<GuideType, TutorialTemplate>
    {
        [GuideType.FirstWord] = new(static () => new WordSliceGuide { isFirstDes = true }) { LocksWheel = false },
        [GuideType.SecondWord] = new(static () => new WordSliceGuide()) { LocksWheel = false },
        [GuideType.ShuffleAndHint] = new(static () => new ShuffleHintButton()),
        [GuideType.ChallengeWord] = new(static () => new ChallengeGuid()),
        [GuideType.Bonus] = new(static () => new BonusGuide()),
        [GuideType.DisableWordGuide] = new(static () => new DisableWordGuide()),
        [GuideType.GuideSpecificHint] = new(static () => new GuideSpecificHint()),
        [GuideType.HalfHint] = new(static () => new HalfHint()),
        [GuideType.MultiHint] = new(static () => new MultiHintGuid()) { DarkensScene = false, LocksWheel = false },
        [GuideType.RemoveAds] = new(static () => new RemoveAdsGuide()),
        [GuideType.WeekRankGetStar] = new(static () => new WeekRankGetStarGuide()),

        // The daily puzzle
        [GuideType.DailyWord] = new(static () => new WordSliceGuide { isFirstDes = true, IsReported = false }) { LocksWheel = false },
        [GuideType.DailyMore] = new(static () => new DailyMoreGuide()),

        // The gardens
        [GuideType.ButterflyLevelTarget] = new(static () => new ButterflyTargetGuide()),
        [GuideType.CatchButterfly] = new(static () => new CatchButterflyGuide()),
        [GuideType.CatchButterfly2] =
            new(static () => new WordSliceGuide { isFirstDes = true, Text = "Catch a butterfly: spell {0}" })
            {
                // The player has to swipe the word during this lesson, and the default of true
                // would switch off the wheel's canControl before the guide starts. False leaves
                // canControl as it is and does not turn it on.
                LocksWheel = false,
            },
        [GuideType.ReduceMoves] = new(static () => new ReduceMovesGuide()),

        // The postcard event
        [GuideType.GPCollectPig] = new(static () => new GPCollectPigGuide()),
        [GuideType.GPCollectGoldPig] = new(static () => new GPCollectGoldPigGuide()),
        [GuideType.GPResetProgress] = new(static () => new GPResetProgressGuide()),
        [GuideType.GPGoldPigWord] = new(static () => new WordSliceGuide()) { LocksWheel = false },
    };

    /// <summary>
    /// False only skips the plain maskImage.Show call before the guide is created; a guide can
    /// still show the mask itself, as WordSliceGuide does with a hole around the wheel.
    /// InitUserGuide afterwards copies the mask's state to isUserGuideShowing, so that flag follows
    /// the darkness, not the presence of a tutorial.
    /// </summary>
    public bool DarkensScene { get; init; } = true;

    /// <summary>Whether the player can't swipe words during the tutorial.</summary>
    public bool LocksWheel { get; init; } = true;
}
