namespace Quillet.Game;

// Helpers for quests and activities.
public static partial class CUtils
{
    public static void GoToNewestLevel() => Go(0);
    public static void GoToShop() => Go(1);

    /// <summary>Returns the name of a quest's icon. There is one icon for each combo, and one for each other type of quest.</summary>
    public static string GetEventQuestImageName(string type, string comboName) =>
        type == nameof(Const.EventQuestType.COMBO) ? comboName : type;

    /// <summary>Returns the quests with the finished ones first. Apart from that, their order stays the same.</summary>
    public static List<T> OrderByState<T>(IEnumerable<T> quests) where T : EventQuestItem =>
        [.. quests.OrderBy(static quest => quest.EventQuestItemFinished() ? 0 : 1)];
}
