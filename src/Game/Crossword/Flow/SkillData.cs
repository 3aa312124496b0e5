/*
 * Keeps three hint prices that are read from UPlayerPrefs once, when the object is created, with a
 * constant as fallback. The initializers bypass the setters, so a fallback isn't stored; a later
 * assignment is stored at once.
 */
namespace Quillet.Game;

/// <summary>The player's hints and what they cost.</summary>
public sealed class SkillData : IData
{
    public int EcnomicNormlHint { get; set => UPlayerPrefs.SetInt(PrefKeys.EconomicNormalHint, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.EconomicNormalHint, Const.HINT_COST);
    public int EcnomicSpecificHint { get; set => UPlayerPrefs.SetInt(PrefKeys.EconomicSpecificHint, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.EconomicSpecificHint, Const.SPECIFIC_HINT_COST);
    public int EcnomicMultiHint { get; set => UPlayerPrefs.SetInt(PrefKeys.EconomicMultiHint, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.EconomicMultiHint, Const.MULTI_HINT_COST);

    public void Initilize() { }
}
