namespace Quillet.Game;

/// <summary>The coins that wait in the piggy bank.</summary>
public sealed class PiggyBankData : IData
{
    public enum State { Empty, Little, AboveLimit, Full }

    public bool IsActive { get; set; }
    /// <summary>Which round of it this is.</summary>
    public int Level { get; set; }
    public List<IapItem> ShowingIapList { get; } = [];
    /// <summary>How often it was shown full.</summary>
    public int FullPopuptimes { get; set; }
    /// <summary>The level whose win was settled last.</summary>
    public int AccountAnimationLevel { get; set; } = -10;
    /// <summary>The points of the level that is being settled.</summary>
    public int FlowerScore { get; set; }

    public State GetCurrentState(int adjustCoins, int limitCoins) => State.Empty;

    /// <summary>It was bought, and is empty now. How many coins that brings.</summary>
    public int Sell(IapItem item) => 0;

    public void Initilize() { }
}
