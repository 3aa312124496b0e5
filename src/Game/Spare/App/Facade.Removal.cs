namespace Quillet.Game;

// Removes managers while the game is running.
public partial class Facade
{
    /// <summary>Destroys the manager with the given name. Does nothing if there is none.</summary>
    public void RemoveManager(string name)
    {
        if (Managers.Value.Remove(name, out var manager)) manager.Destroy();
    }
}
