namespace Quillet.Game;

/// <summary>A state of a play scene. It starts the next state itself, unless that depends on the player.</summary>
public abstract class State
{
    protected StateManager manager { get; private set; } = null!;
    protected RefPool refPool => manager.refPool;

    public void Init(StateManager manager) => this.manager = manager;

    public virtual void Start() { }
    public virtual void Logic() { }
    public virtual void End() { }
}
