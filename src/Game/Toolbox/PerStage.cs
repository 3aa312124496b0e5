namespace Quillet.Game;

/// <summary>
/// A static value that is reset when a new game is opened in the same process. Tests do that, and an earlier game must not affect the next one.
/// </summary>
/// <param name="create">Creates the initial value. If it is left out, the value is the default of its type.</param>
public sealed class PerStage<T>(Func<T>? create = null)
{
    /// <summary>The root node of the game for which the value was created. If the current game has another root node, the value is reset.</summary>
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
        // Store the root node before creating the value. Code that creates the value may read it again, and this must not lead to another reset.
        stageRoot = Stage.Persistent;
        Value = create is null ? default! : create();
    }
}
