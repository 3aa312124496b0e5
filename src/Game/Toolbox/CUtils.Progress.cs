namespace Quillet.Game;

// Where the player stands, as reports ask for it.
public static partial class CUtils
{
    private const string None = "-1";

    public static int GetRemainAllHint() => Data.SkillData.MultiHintRemainCount + Data.SkillData.SpecificHintRemainCount + Data.SkillData.NormalHintRemainCount;

    /// <summary>-1 outside of the classic levels.</summary>
    public static int GetCurAbsClassicLevel() => Stage.Scenes.Active is SceneNames.Play or SceneNames.Tournament ? Data.LevelData.CurrentAbsLevel : -1;

    /// <summary>"2-7", or "-1" where no butterflies fly.</summary>
    public static string GetCurAbsButterflyLevel() => Stage.Scenes.Active == SceneNames.Butterfly
        ? $"{Data.LevelData.ButterflyCurrentSubworld + 1}-{Data.LevelData.GetCurrentUnlockLevel() + 1}" : None;
}
