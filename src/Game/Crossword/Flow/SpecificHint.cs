namespace Quillet.Game;

/// <summary>The hint whose cell the player picks.</summary>
public sealed class SpecificHint : Component
{
    /// <summary>Whether it waits for a cell.</summary>
    public bool isActive { get; private set; }

    public void SpecificHintSelect(Cell cell) => isActive = false;
}
