namespace Quillet.Game;

public static partial class CUtils
{
    /// <summary>The icon of a quest: its type's own, or that of the combo that is asked for.</summary>
    public static string GetEventQuestImageName(string type, string combName) =>
        type == nameof(Const.EventQuestType.COMBO) ? combName : type;

    /// <summary>Finished ones first.</summary>
    public static List<T> OrderByState<T>(IEnumerable<T> questItemList) where T : EventQuestItem =>
        [.. questItemList.OrderBy(static quest => quest.EventQuestItemFinished() ? 0 : 1)];
}
