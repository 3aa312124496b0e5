namespace Quillet.Game;

/// <summary>A state of the scene in which levels are played. It starts the next state itself, unless the player has to act first.</summary>
public abstract class State
{
    protected StateManager Manager { get; private set; } = null!;
    protected RefPool refPool => Manager.refPool;

    public void Init(StateManager manager) => Manager = manager;

    public virtual void Start() { }
    public virtual void Logic() { }
    public virtual void End() { }
}
