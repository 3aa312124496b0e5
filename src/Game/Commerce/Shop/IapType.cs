namespace Quillet.Game;

/// <summary>The kinds of items in the shop. The shop's table contains these numbers.</summary>
public enum IapType
{
    Unreadable = -1,

    e_Normal = 0,
    e_NoAds = 1,
    e_Promotion = 2,
    e_Promotion_NoAds = 3,
    e_Promotion_HalfHint = 4,
    e_Promotion_FreeHint = 5,
    e_Subscription = 6,

    /// <summary>Packs that contain one to six different things.</summary>
    e_Promotion_1 = 7, e_Promotion_2, e_Promotion_3, e_Promotion_4, e_Promotion_5, e_Promotion_6,

    e_MaxSale = 50, e_MoreItemsSale, e_NoviceGift, e_SaleGift, e_NormalGift, e_ActivityGift,
    e_PiggyBank = 99, e_LimitSale = 100, e_GiftPackageActivities = 101,
}
