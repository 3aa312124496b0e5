namespace Quillet.Game;

/// <summary>A kind of thing that players are given: what it looks like, and how it becomes theirs. Rooms may add their own.</summary>
public sealed class PrizeKind(string icon, Tone tone, Action<int> give, string text = "+{0:N0}")
{
    private const string HalfPrice = "-50% {0} min";

    public static readonly PrizeKind Coins = new("ui/icon-coin", Theme.Gold, static count => Data.CurrencyData.CreditBalance(count));
    public static readonly PrizeKind NormalHints = new("ui/icon-hint", Theme.Gold, static count => Data.SkillData.AddNormalHintCount(count));
    public static readonly PrizeKind SpecificHints = new("ui/icon-search", Theme.Blue, static count => Data.SkillData.AddSpecificHintCount(count));
    public static readonly PrizeKind MultiHints = new("ui/icon-sparkles", Theme.Green, static count => Data.SkillData.AddMultiHintCount(count));

    // Minutes in which a hint costs half
    public static readonly PrizeKind NormalHalfPrice = new("ui/icon-hint", Theme.Gold, static minutes => Data.SkillData.AddHintHalfTime(0, minutes), HalfPrice);
    public static readonly PrizeKind SpecificHalfPrice =
        new("ui/icon-search", Theme.Blue, static minutes => Data.SkillData.AddSpecificHintHalfTime(0, minutes), HalfPrice);
    public static readonly PrizeKind MultiHalfPrice =
        new("ui/icon-sparkles", Theme.Green, static minutes => Data.SkillData.AddMultiHintHalfTime(0, minutes), HalfPrice);

    public Picture Icon => icon;
    public Tone Tone => tone;
    /// <summary>Whether it is counted in minutes.</summary>
    public bool IsHalfPrice => text == HalfPrice;

    public void Give(int count) => give(count);

    /// <summary>"+25"</summary>
    public string Text(int count) => string.Format(text, count);
}
