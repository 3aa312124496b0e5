namespace Quillet.Game;

/// <summary>The icon and the text that show one reward of a daily gift.</summary>
/// <param name="Text">The amount of the reward. For half-price hints, the duration.</param>
public sealed record DailySignChildGift(Picture Icon, string Text, bool IsHalfPrice)
{
    /// <summary>The size of an icon on which the "-50%" tag for half-price hints has its normal size. On larger icons, the tag is larger.</summary>
    private const float NormalIconSize = 96;

    public DailySignChildGift(Prize prize)
        : this(prize.Icon, FormatCount(prize), prize.Kind.IsHalfPrice) { }

    /// <summary>Returns the rewards of a daily gift in display order: coins, spins of the lucky wheel, hints, half-price hints.</summary>
    public static List<DailySignChildGift> CreateAll(UserConfigDailyGiftItem day)
    {
        List<DailySignChildGift> gifts = [.. day.GetPrizes().Select(static prize => new DailySignChildGift(prize))];
        if (day.WheelTimes <= 0) return gifts;
        var indexAfterCoins = day.Coins > 0 ? 1 : 0;
        gifts.Insert(indexAfterCoins, new("ui/icon-wheel", $"×{day.WheelTimes}", IsHalfPrice: false));
        return gifts;
    }

    /// <summary>Creates the icon with the text beside it.</summary>
    public Row CreateRow(float size) => new()
    {
        FitWidth = true, FitHeight = true, Spacing = 12,
        Children = [CreateIcon(size), new Label { Text = Text, TextSize = 38, Color = Theme.Ink }],
    };

    /// <summary>Creates the icon with the text below it.</summary>
    /// <param name="label">A label in the right style. This method sets its text.</param>
    public Column CreateColumn(float size, Label label)
    {
        label.Text = Text;
        return new() { FitWidth = true, FitHeight = true, Spacing = 2, Children = [CreateIcon(size), label] };
    }

    /// <summary>Creates the "-50%" tag at the corner of an icon.</summary>
    public static Panel CreateHalfPriceTag(float scale) => new("Half")
    {
        Picture = "ui/pill", Color = Theme.Coral.Dark, Size = (72, 34), Anchor = Anchor.TopRight, Position = (-14 * scale, -8 * scale), Scale = (scale, scale),
        Children = [new Label { Text = "-50%", TextSize = Theme.Small }],
    };

    private static string FormatCount(Prize prize)
    {
        if (prize.Kind.IsHalfPrice) return $"{prize.Count} min";
        return prize.Kind == PrizeKind.Coins ? $"{prize.Count:N0}" : $"×{prize.Count}";
    }

    private Panel CreateIcon(float size)
    {
        var icon = new Panel("Icon") { Picture = Icon, Size = (size, size) };
        if (IsHalfPrice) icon.Add(CreateHalfPriceTag(size / NormalIconSize));
        return icon;
    }
}
