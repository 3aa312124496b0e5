namespace Quillet.Game;

/// <summary>The shop of the player's segment.</summary>
public sealed class IapStore
{
    /// <summary>After how many wrong words in a row a sale is offered.</summary>
    public string SpecialOfferPopupWrongTime = "";

    /// <summary>What is offered for the piggy bank of that round.</summary>
    public List<IapItem> GetPiggyBankIapItem(int level) => [];
}
