/*
 * Keeps one boolean preference per guide, each under its own key, so that game code can check a
 * flag before it starts a guide.
 */
namespace Quillet.Game;

/// <summary>Which guides the player has seen.</summary>
public sealed class GuideData : IData
{
    /// <summary>
    /// While this is false on level 1, ClassicMode.GetWordTutorial returns the FirstWord guide;
    /// once true, it returns None there too.
    /// </summary>
    public PrefData<bool> FirstLevel { get; } = new CBoolPrefData(PrefKeys.NoviceGuidance_FirstLevel, false);
    public PrefData<bool> ShuffleAndHint { get; } = new CBoolPrefData(PrefKeys.NoviceGuidance_ShuffleAndHint, false);
    public PrefData<bool> RemoveAds { get; } = new CBoolPrefData(PrefKeys.NoviceGuidance_RemoveAds, false);
    public PrefData<bool> ChallengeWord { get; } = new CBoolPrefData(PrefKeys.NoviceGuidance_ChallengeWord, false);
    public PrefData<bool> SpecificHint { get; } = new CBoolPrefData(PrefKeys.NoviceGuidance_SpecificHint, false);
    public PrefData<bool> DailyWord { get; } = new CBoolPrefData(PrefKeys.NoviceGuidance_DailyWord, false);
    /// <summary>
    /// This flag and the next are BoolPrefData, not CBoolPrefData; callers see only
    /// PrefData&lt;bool&gt;.
    /// </summary>
    public PrefData<bool> HalfHint { get; } = new BoolPrefData(PrefKeys.NoviceGuidance_HalfHint, false);
    public PrefData<bool> MultiHint { get; } = new BoolPrefData(PrefKeys.NoviceGuidance_MultiHint, false);

    /// <summary>
    /// Empty because the property initializers already create the flags during construction.
    /// </summary>
    public void Initilize() { }
}
