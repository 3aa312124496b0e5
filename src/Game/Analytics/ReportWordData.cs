using System.Diagnostics.CodeAnalysis;

namespace Quillet.Game;

/// <summary>
/// The server's configuration for reports about the words that players try. It limits these reports to certain levels, days and hours. Values that
/// the server doesn't send keep their defaults.
/// </summary>
public sealed class ReportWordData
{
    public bool ReportWordlist = true;

    /// <summary>The levels in which words are reported, as ranges: "1,5|20,30".</summary>
    [AllowNull]
    public string ReportWordlistAbslevel { get; set => field = value ?? field; } = "1,2|3,4|5,6";

    /// <summary>The first and the last day on which words are reported: "20180112-20180321".</summary>
    [AllowNull]
    public string ReprotWordlistDate { get; set => field = value ?? field; } = "20180112-20180321";

    /// <summary>The hours of the day in which words are reported: "12:00-14:00,16:00-17:00".</summary>
    [AllowNull]
    public string ReportWordlstsHour { get; set => field = value ?? field; } = "12:00-14:00,11:00-17:00";
}
