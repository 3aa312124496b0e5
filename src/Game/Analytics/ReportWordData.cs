namespace Quillet.Game;

/// <summary>On which levels, days and hours the words that players try are collected for reports.</summary>
public sealed class ReportWordData
{
    public bool ReportWordlist = true;
    /// <summary>Ranges of levels: "1,5|20,30".</summary>
    public string ReportWordlistAbslevel = "1,2|3,4|5,6";
    /// <summary>The first and the last day: "20180112-20180321".</summary>
    public string ReprotWordlistDate = "20180112-20180321";
    /// <summary>Hours of the day: "12:00-14:00,16:00-17:00".</summary>
    public string ReportWordlstsHour = "12:00-14:00,11:00-17:00";
}
