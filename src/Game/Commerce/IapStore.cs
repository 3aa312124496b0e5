namespace Quillet.Game;

/// <summary>The shop of the player's segment.</summary>
public sealed class IapStore
{
    /// <summary>After how many wrong words in a row a sale is offered.</summary>
    public string SpecialOfferPopupWrongTime = "";
}
