namespace Quillet.Game;

/// <summary>The board of the postcard event.</summary>
public class GoldPigGame : BaseGame
{
    /// <summary>Whether a golden pig hides in this level.</summary>
    public bool IsGoldPigLevel { get; protected set; }

    /// <summary>Told when a lesson ends.</summary>
    public virtual void CloseUserGuide() { }
}
