/*
 * Accepts calls at three points of the game but does nothing.
 */
namespace Quillet.Game;

public sealed class PushNotificationManager : Component
{
    public void StartApp() { }
    public void EnterMap() { }
    public void EnterGameScene() { }
}
