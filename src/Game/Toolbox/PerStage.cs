namespace Quillet.Game;

/// <summary>
/// A static value that is reset when a new <see cref="Stage"/> is opened. Tests and robots run several games in one process, and nothing of an earlier
/// game may affect the next one.
/// </summary>
/// <param name="create">Creates the initial value. If it is left out, the value is the default of its type.</param>
public sealed class PerStage<T>(Func<T>? create = null)
{
    /// <summary>Identifies the stage for which the value was created.</summary>
    private Node? stageRoot;

    public T Value
    {
        get
        {
            ResetForNewStage();
            return field;
        }
        set
        {
            ResetForNewStage();
            field = value;
        }
    } = default!;

    private void ResetForNewStage()
    {
        if (stageRoot == Stage.Persistent) return;
        // Set first. Creating the value may read Value again, which must not reset it a second time.
        stageRoot = Stage.Persistent;
        Value = create is null ? default! : create();
    }
}
