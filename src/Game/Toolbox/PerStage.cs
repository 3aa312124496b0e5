namespace Quillet.Game;

/// <summary>
/// A static value that belongs to the running stage. The next stage starts with a fresh one, so nothing of an
/// ended game lives on in the same process.
/// </summary>
public sealed class PerStage<T>(Func<T>? make = null)
{
    private Node? stage;

    public T Value
    {
        get
        {
            Enter();
            return field;
        }
        set
        {
            Enter();
            field = value;
        }
    } = default!;

    private void Enter()
    {
        if (stage == Stage.Persistent) return;
        // First, since making the value may ask for it again.
        stage = Stage.Persistent;
        Value = make is null ? default! : make();
    }
}
