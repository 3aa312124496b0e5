using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>The tutorial of one of the first levels of the gardens. It asks the player to swipe certain words.</summary>
/// <param name="FinishedKey">The key under which the game stores that the player has finished the tutorial.</param>
/// <param name="Words">The words in the order in which the player is asked to swipe them. Each may have an event that is reported when it is found.</param>
public sealed record LevelTutorial(string FinishedKey, params (string Text, string? Report)[] Words)
{
    /// <summary>The tutorial that explains the board before the player is asked for the next word.</summary>
    public GuideType Explanation { get; init; } = GuideType.None;

    /// <summary>Whether the level explains that a caught butterfly can reveal other butterflies.</summary>
    public bool ExplainsChains { get; init; }

    public bool IsFinished => UPlayerPrefs.GetBool(FinishedKey, false);

    /// <summary>Returns the tutorial of a level; null if it has none.</summary>
    /// <param name="level">The index of the level. The levels of all gardens are counted together.</param>
    public static LevelTutorial? Find(int level) => level switch
    {
        0 => new(PrefKeys.NoviceGuidance_ButteflyLevelGuide0, ("SHOW", "ButterflyFinishShow"), ("HOW", "ButterflyFinishHow"))
        {
            Explanation = GuideType.ButterflyLevelTarget,
        },
        2 => new(PrefKeys.NoviceGuidance_ReduceMoves, ("CAT", null)) { Explanation = GuideType.ReduceMoves },
        3 => new(PrefKeys.NoviceGuidance_ButteflyLevelGuide4, ("HALVE", "FinishButterflyHint"), ("HAVE", null)) { ExplainsChains = true },
        _ => null,
    };

    public void MarkAsFinished() => UPlayerPrefs.SetBool(FinishedKey, true);
}
