namespace Quillet.Game;

/// <summary>One of the things that a day brings: its picture and how many.</summary>
public sealed record DailySignChildGift(Picture Icon, string Text, bool HalfPrice)
{
    public DailySignChildGift(Prize prize)
        : this(prize.Icon, TextOf(prize), prize.What.IsHalfPrice) { }

    /// <summary>Coins first, then turns of the wheel, hints, and hints at half price.</summary>
    public static List<DailySignChildGift> Of(UserConfigDailyGiftItem day)
    {
        List<DailySignChildGift> gifts = [.. day.Prizes().Select(static prize => new DailySignChildGift(prize))];
        if (day.WheelTimes > 0) gifts.Insert(day.Coins > 0 ? 1 : 0, new("ui/icon-wheel", $"×{day.WheelTimes}", false));
        return gifts;
    }

    /// <summary>The number beside the picture.</summary>
    public Row Small(float size) => new()
    {
        FitWidth = true, FitHeight = true, Spacing = 12,
        Children = [Sign(size), new Label { Text = Text, TextSize = 38, Color = Theme.Ink }],
    };

    /// <summary>The number below it.</summary>
    public Column Large(float size, Label number)
    {
        number.Text = Text;
        return new() { FitWidth = true, FitHeight = true, Spacing = 2, Children = [Sign(size), number] };
    }

    private static string TextOf(Prize prize) =>
        prize.What.IsHalfPrice ? $"{prize.Count} min" : prize.What == PrizeKind.Coins ? $"{prize.Count:N0}" : $"×{prize.Count}";

    private Panel Sign(float size)
    {
        var sign = new Panel("Icon") { Picture = Icon, Size = (size, size) };
        if (HalfPrice) sign.Add(HalfTag(size / 96));
        return sign;
    }

    /// <summary>Says that something costs half.</summary>
    public static Panel HalfTag(float scale) => new("Half")
    {
        Picture = "ui/pill", Color = Theme.Coral.Dark, Size = (72, 34), Anchor = Anchor.TopRight, Position = (-14 * scale, -8 * scale), Scale = (scale, scale),
        Children = [new Label { Text = "-50%", TextSize = Theme.Small }],
    };
}
