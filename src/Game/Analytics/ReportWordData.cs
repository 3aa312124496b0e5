using System.Diagnostics.CodeAnalysis;

namespace Quillet.Game;

/// <summary>
/// The server's configuration that says on which levels, days and hours the words that players try are reported. Missing values keep their
/// defaults.
/// </summary>
public sealed class ReportWordData
{
    public bool ReportWordlist = true;

    /// <summary>Ranges of levels: "1,5|20,30".</summary>
    [AllowNull]
    public string ReportWordlistAbslevel { get; set => field = value ?? field; } = "1,2|3,4|5,6";

    /// <summary>The first and last day: "20180112-20180321".</summary>
    [AllowNull]
    public string ReprotWordlistDate { get; set => field = value ?? field; } = "20180112-20180321";

    /// <summary>Hours of the day: "12:00-14:00,16:00-17:00".</summary>
    [AllowNull]
    public string ReportWordlstsHour { get; set => field = value ?? field; } = "12:00-14:00,11:00-17:00";
}
