/*
 * A component whose CheckToShowPanel returns at once, without any effect.
 */
namespace Quillet.Game;

public sealed class EmailGatherManager : Component
{
    public void CheckToShowPanel() { }
}
