namespace Quillet.Game;

public sealed class EventQuestManager : Component
{
    public void GoToMapScene() { }
    public void AddItemNum(Const.EventQuestType type, int num) { }
}
