namespace Quillet.Game;

/// <summary>One of the things that a day brings: its picture and how many.</summary>
public sealed record DailySignChildGift(Picture Icon, string Text, bool IsHalfPrice)
{
    public DailySignChildGift(Prize prize)
        : this(prize.Icon, TextOf(prize), prize.Kind.IsHalfPrice) { }

    /// <summary>Coins first, then turns of the wheel, hints, and hints at half price.</summary>
    public static List<DailySignChildGift> CreateAll(UserConfigDailyGiftItem day)
    {
        List<DailySignChildGift> gifts = [.. day.GetPrizes().Select(static prize => new DailySignChildGift(prize))];
        if (day.WheelTimes > 0) gifts.Insert(day.Coins > 0 ? 1 : 0, new("ui/icon-wheel", $"×{day.WheelTimes}", false));
        return gifts;
    }

    /// <summary>The number beside the picture.</summary>
    public Row CreateRow(float size) => new()
    {
        FitWidth = true, FitHeight = true, Spacing = 12,
        Children = [Sign(size), new Label { Text = Text, TextSize = 38, Color = Theme.Ink }],
    };

    /// <summary>The number below it.</summary>
    public Column CreateColumn(float size, Label number)
    {
        number.Text = Text;
        return new() { FitWidth = true, FitHeight = true, Spacing = 2, Children = [Sign(size), number] };
    }

    private static string TextOf(Prize prize) =>
        prize.Kind.IsHalfPrice ? $"{prize.Count} min" : prize.Kind == PrizeKind.Coins ? $"{prize.Count:N0}" : $"×{prize.Count}";

    private Panel Sign(float size)
    {
        var sign = new Panel("Icon") { Picture = Icon, Size = (size, size) };
        if (IsHalfPrice) sign.Add(CreateHalfPriceTag(size / 96));
        return sign;
    }

    /// <summary>Says that something costs half.</summary>
    public static Panel CreateHalfPriceTag(float scale) => new("Half")
    {
        Picture = "ui/pill", Color = Theme.Coral.Dark, Size = (72, 34), Anchor = Anchor.TopRight, Position = (-14 * scale, -8 * scale), Scale = (scale, scale),
        Children = [new Label { Text = "-50%", TextSize = Theme.Small }],
    };
}
