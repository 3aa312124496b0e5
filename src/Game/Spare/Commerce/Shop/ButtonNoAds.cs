namespace Quillet.Game;

/// <summary>Hides a button for <see cref="NoAdsOnSaleDialog"/> if the player has bought anything, since that removes ads as well.</summary>
public sealed class ButtonNoAds : Component
{
    protected override void OnStart()
    {
        if (Data.PlayerData is { IsRemoveAd: true } or { IsBuy: true }) Node.Active = false;
    }
}
