namespace Quillet.Game;

/// <summary>Where in the game something was bought. Reports contain these names.</summary>
public enum PayType
{
    promotionsale = 1, limitsale, activity, normal, piggybank, piggybankAccount, piggybankClaim, shopsubscription, activitysubscription, shopsale,
    unknown = 100, Tile,
}
