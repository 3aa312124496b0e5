namespace Quillet.Game;

public static partial class CUtils
{
    /// <summary>The icon of a quest: its type's own, or that of the combo that is asked for.</summary>
    public static string GetEventQuestImageName(string type, string combName) =>
        type == nameof(Const.EventQuestType.COMBO) ? combName : type;

    /// <summary>Finished ones first.</summary>
    public static List<QuestItem> OrderByState(IEnumerable<QuestItem> questItemList) =>
        [.. questItemList.OrderBy(static quest => quest.EventQuestItemFinished() ? 0 : 1)];

    /// <summary>The first activity of that kind that the map shows.</summary>
    public static ActivityItemData? GetNecessaryData(int type) => Data.CurrentActivityData.ActivityData.activitys.Values
        .FirstOrDefault(activity => activity.IsOf((ActivityEnum)type) && activity.GetActivitysProgress().showIcon);
}
