namespace Quillet.Game;

/// <summary>On a button that leads to <see cref="NoAdsOnSaleDialog"/>: who has bought anything doesn't need it.</summary>
public sealed class ButtonNoAds : Component
{
    protected override void OnStart()
    {
        if (Data.PlayerData is { IsRemoveAd: true } or { IsBuy: true }) Node.Active = false;
    }
}
