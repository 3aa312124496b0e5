namespace Quillet.Game;

/// <summary>The groups of players that a tester can choose on the options page. The names are stored, and must be the same as in the configuration.</summary>
public enum UserLayer { pay_high, pay_low, pay_huge, pay_mid, user_free, pay_superhuge, campaign, highiap, lowcampaign, pay_superhigh, superhighiap }
