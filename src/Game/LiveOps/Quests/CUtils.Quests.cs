namespace Quillet.Game;

// Helpers for quests and activities.
public static partial class CUtils
{
    public static void GoToNewestLevel() => Go(0);
    public static void GoToShop() => Go(1);

    /// <summary>Returns the name of a quest's icon. Combo quests have one for each combo, all others one for their type.</summary>
    public static string GetEventQuestImageName(string type, string comboName) =>
        type == nameof(Const.EventQuestType.COMBO) ? comboName : type;

    /// <summary>Returns the finished quests first, and otherwise keeps their order.</summary>
    public static List<T> OrderByState<T>(IEnumerable<T> quests) where T : EventQuestItem =>
        [.. quests.OrderBy(static quest => quest.EventQuestItemFinished() ? 0 : 1)];
}
