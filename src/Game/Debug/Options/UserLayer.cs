namespace Quillet.Game;

/// <summary>
/// The groups of players that a tester can choose on the options page. The names are stored, and are the tags in "segments.json". A name that is missing
/// there gets the configuration of "campaign".
/// </summary>
public enum UserLayer { pay_high, pay_low, pay_huge, pay_mid, user_free, pay_superhuge, campaign, highiap, lowcampaign, pay_superhigh, superhighiap }
