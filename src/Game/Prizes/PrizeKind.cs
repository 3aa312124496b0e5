namespace Quillet.Game;

/// <summary>A kind of prize: how it looks, and how the player receives it. Features can define kinds of their own.</summary>
/// <param name="give">Credits an amount to the player.</param>
/// <param name="text">The format of the prize's description. {0} stands for the amount.</param>
public sealed class PrizeKind(string icon, Tone tone, Action<int> give, string text = "+{0:N0}")
{
    private const string HalfPriceText = "-50% {0} min";

    public static readonly PrizeKind Coins = new("ui/icon-coin", Theme.Gold, static count => Data.CurrencyData.CreditBalance(count));
    public static readonly PrizeKind NormalHints = new("ui/icon-hint", Theme.Gold, static count => Data.SkillData.AddNormalHintCount(count));
    public static readonly PrizeKind SpecificHints = new("ui/icon-search", Theme.Blue, static count => Data.SkillData.AddSpecificHintCount(count));
    public static readonly PrizeKind MultiHints = new("ui/icon-sparkles", Theme.Green, static count => Data.SkillData.AddMultiHintCount(count));

    // With these prizes, hints cost half for a while. The amount is the number of minutes.
    public static readonly PrizeKind NormalHalfPrice =
        new("ui/icon-hint", Theme.Gold, static minutes => Data.SkillData.AddHintHalfTime(0, minutes), HalfPriceText);
    public static readonly PrizeKind SpecificHalfPrice =
        new("ui/icon-search", Theme.Blue, static minutes => Data.SkillData.AddSpecificHintHalfTime(0, minutes), HalfPriceText);
    public static readonly PrizeKind MultiHalfPrice =
        new("ui/icon-sparkles", Theme.Green, static minutes => Data.SkillData.AddMultiHintHalfTime(0, minutes), HalfPriceText);

    public Picture Icon => icon;
    public Tone Tone => tone;

    /// <summary>Whether the prize is a time in which hints cost half. Its amount is the number of minutes.</summary>
    public bool IsHalfPrice => text == HalfPriceText;

    public void Give(int count) => give(count);

    /// <summary>Returns the text for an amount of this prize, such as "+25".</summary>
    public string GetText(int count) => string.Format(text, count);
}
