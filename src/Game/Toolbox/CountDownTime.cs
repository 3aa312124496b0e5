namespace Quillet.Game;

/// <summary>Formats the remaining time of an event or offer: "2d:5h" if at least a day is left, otherwise "5:07:09".</summary>
public readonly record struct CountDownTime(int TotalSeconds) : ISpanFormattable
{
    public const int DaySeconds = 86400;
    public const int HourSeconds = 3600;
    public const int MinuteSeconds = 60;

    public int Day => TotalSeconds / DaySeconds;
    public int TotalHour => TotalSeconds / HourSeconds;
    public int Hour => TotalSeconds >= DaySeconds ? TotalSeconds % DaySeconds / HourSeconds : TotalHour;
    public int TotalMinute => TotalSeconds / MinuteSeconds;
    public int Minute => TotalSeconds % HourSeconds / MinuteSeconds;
    public int Second => TotalSeconds % MinuteSeconds;

    public override string ToString() =>
        TotalSeconds >= DaySeconds ? $"{Day}d:{Hour}h" : $"{TotalHour}:{Minute:D2}:{Second:D2}";

    public string ToString(string? format, IFormatProvider? provider) => ToString();

    /// <summary>
    /// Writes the remaining time into a buffer. Unlike <see cref="ToString()"/>, this allocates no memory, so it suits labels that change every
    /// second.
    /// </summary>
    public bool TryFormat(Span<char> text, out int length, ReadOnlySpan<char> format, IFormatProvider? provider) =>
        TotalSeconds >= DaySeconds ? text.TryWrite($"{Day}d:{Hour}h", out length) : text.TryWrite($"{TotalHour}:{Minute:D2}:{Second:D2}", out length);

    /// <summary>
    /// Writes the remaining minutes and seconds into a buffer, such as "02:14". Returns the part of the buffer that contains the text.
    /// </summary>
    public ReadOnlySpan<char> WriteMinutes(Span<char> buffer) =>
        buffer.TryWrite($"{TotalMinute:D2}:{Second:D2}", out var length) ? buffer[..length] : default;
}
