namespace Quillet.Game;

/// <summary>The one way to write the time that is left: days and hours while there are days, else a clock.</summary>
public readonly record struct CountDownTime(int totalSeconds) : ISpanFormattable
{
    public const int DaySeconds = 86400;
    public const int HourSeconds = 3600;
    public const int MinuteSeconds = 60;

    public int Day => totalSeconds / DaySeconds;
    public int TotalHour => totalSeconds / HourSeconds;
    public int Hour => totalSeconds >= DaySeconds ? totalSeconds % DaySeconds / HourSeconds : TotalHour;
    public int TotalMinute => totalSeconds / MinuteSeconds;
    public int Minute => totalSeconds % HourSeconds / MinuteSeconds;
    public int TotalSecond => totalSeconds;
    public int Second => totalSeconds % MinuteSeconds;

    public override string ToString() => totalSeconds >= DaySeconds ? $"{Day}d:{Hour}h" : $"{TotalHour}:{Minute:D2}:{Second:D2}";
    public string ToString(string? format, IFormatProvider? provider) => ToString();

    /// <summary>The same without garbage, for clocks that are always seen.</summary>
    public bool TryFormat(Span<char> text, out int length, ReadOnlySpan<char> format, IFormatProvider? provider) =>
        totalSeconds >= DaySeconds ? text.TryWrite($"{Day}d:{Hour}h", out length) : text.TryWrite($"{TotalHour}:{Minute:D2}:{Second:D2}", out length);

    /// <summary>"02:14", into the given room, for clocks that change while one looks.</summary>
    public ReadOnlySpan<char> WriteMinutes(Span<char> room) =>
        room.TryWrite($"{TotalMinute:D2}:{Second:D2}", out var length) ? room[..length] : default;
}
