namespace Quillet.Game;

// Helpers for quests and activities.
public static partial class CUtils
{
    public static void GoToNewestLevel() => Go(0);
    public static void GoToShop() => Go(1);

    /// <summary>Returns the name of a quest's icon. Each combo has its own icon, and so has each other type of quest.</summary>
    public static string GetEventQuestImageName(string type, string comboName) =>
        type == nameof(Const.EventQuestType.COMBO) ? comboName : type;

    /// <summary>Moves the finished quests to the front of the list. Otherwise, the order stays the same.</summary>
    public static List<T> OrderByState<T>(IEnumerable<T> quests) where T : EventQuestItem =>
        [.. quests.OrderBy(static quest => quest.EventQuestItemFinished() ? 0 : 1)];
}
