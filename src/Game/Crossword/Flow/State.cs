namespace Quillet.Game;

/// <summary>A step in the life of a play scene. It starts the next one itself, or leaves that to the player.</summary>
public abstract class State
{
    protected StateManager manager { get; private set; } = null!;
    protected RefPool refPool => manager.refPool;

    public void Init(StateManager manager) => this.manager = manager;

    public virtual void Start() { }
    public virtual void Logic() { }
    public virtual void End() { }
}
