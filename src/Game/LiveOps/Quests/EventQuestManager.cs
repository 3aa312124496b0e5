namespace Quillet.Game;

public sealed class EventQuestManager : Component
{
    public void GoToMapScene() { }
}
