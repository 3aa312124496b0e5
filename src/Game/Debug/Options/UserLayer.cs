namespace Quillet.Game;

/// <summary>The groups of players that a tester can choose on the options page.</summary>
public enum UserLayer { pay_high, pay_low, pay_huge, pay_mid, user_free, pay_superhuge, Campaign, highiap, lowcampaign, pay_superhigh, superhighiap }
