namespace Quillet.Game;

/// <summary>
/// A step in the course of a level, such as its start or the win. It starts the next step itself, unless the player has to act first.
/// </summary>
public abstract class State
{
    protected StateManager Manager { get; private set; } = null!;
    protected RefPool refPool => Manager.refPool;

    public void Init(StateManager manager) => Manager = manager;

    public virtual void Start() { }
    public virtual void Logic() { }
    public virtual void End() { }
}
