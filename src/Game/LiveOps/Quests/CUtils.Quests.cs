namespace Quillet.Game;

public static partial class CUtils
{
    /// <summary>Returns the name of a quest's icon. Combo quests have one for each combo, all others one for their type.</summary>
    public static string GetEventQuestImageName(string type, string combName) =>
        type == nameof(Const.EventQuestType.COMBO) ? combName : type;

    /// <summary>Returns the finished quests first, and otherwise keeps their order.</summary>
    public static List<T> OrderByState<T>(IEnumerable<T> questItemList) where T : EventQuestItem =>
        [.. questItemList.OrderBy(static quest => quest.EventQuestItemFinished() ? 0 : 1)];
}
