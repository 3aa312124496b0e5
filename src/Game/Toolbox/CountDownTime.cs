namespace Quillet.Game;

/// <summary>What a count-down shows: days and hours while there are days, else a clock.</summary>
public readonly record struct CountDownTime(int totalSeconds)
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

    /// <summary>"30:05:09": the hours go on past a day.</summary>
    public string Clock => $"{TotalHour:D2}:{Minute:D2}:{Second:D2}";

    /// <summary>"02:14", into the given room, for clocks that change while one looks.</summary>
    public ReadOnlySpan<char> WriteMinutes(Span<char> room) =>
        room.TryWrite($"{TotalMinute:D2}:{Second:D2}", out var length) ? room[..length] : default;

    public override string ToString() =>
        totalSeconds >= DaySeconds ? $"{Day}d:{Hour}h" : $"{TotalHour}:{Minute:D2}:{Second:D2}";
}
