namespace Quillet.Game;

/// <summary>A state of a play scene. It starts the next state itself, unless that depends on the player.</summary>
public abstract class State
{
    protected StateManager Manager { get; private set; } = null!;
    protected RefPool refPool => Manager.refPool;

    public void Init(StateManager manager) => Manager = manager;

    public virtual void Start() { }
    public virtual void Logic() { }
    public virtual void End() { }
}
