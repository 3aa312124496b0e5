namespace Quillet.Game;

/// <summary>The badge on the coins that tells of a sale.</summary>
public sealed class AdsOnSaleIconCtrl : Component
{
    public static void UpdateSaleSlogan() { }
}
