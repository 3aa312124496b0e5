namespace Quillet.Game;

// Where the player stands, as reports ask for it.
public static partial class CUtils
{
    private const string None = "-1";

    public static int GetRemainAllHint() => Data.SkillData.MultiHintRemainCount + Data.SkillData.SpecificHintRemainCount + Data.SkillData.NormalHintRemainCount;

    /// <summary>-1 outside of the classic levels.</summary>
    public static int GetCurAbsClassicLevel() => PlayMode.PlayedIn(Stage.Scenes.Active) is { IsRoad: true } ? Data.LevelData.CurrentAbsLevel : -1;

    /// <summary>"2-7", or "-1" where no butterflies fly.</summary>
    public static string GetCurAbsButterflyLevel() => PlayMode.PlayedIn(Stage.Scenes.Active)?.GardenPlace ?? None;
}
