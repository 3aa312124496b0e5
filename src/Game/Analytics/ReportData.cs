namespace Quillet.Game;

/// <summary>Some reports are sent only once per player. This class stores which of them were already sent.</summary>
public sealed class ReportData : IData
{
    private static readonly int[] ReportedLevels = [5, 10, 13, 24], ReportedHints = [1, 2, 3];

    public void Initilize() { }

    // Each method returns true only when it is called for the first time. The caller then sends the report.
    public bool TryMarkFirstPlay(int level) => ReportedLevels.Contains(level) && TryMark($"report_first_play{level}");
    public bool TryMarkFirstComplete(int level) => ReportedLevels.Contains(level) && TryMark($"report_first_complete{level}");
    public bool TryMarkFirstBuy(int hint) => ReportedHints.Contains(hint) && TryMark($"report_first_buy_hint{hint}");
    public bool TryMarkFirstPromote() => TryMark("report_first_promote");

    /// <summary>Returns true once: for the first level that the player wins after having seen an offer.</summary>
    public bool TryMarkFirstLevelAfterPromote() => !UPlayerPrefs.GetBool("report_first_promote", true) && TryMark("report_first_promote_then_level");

    /// <param name="key">The key of a stored Boolean that is true until the report is sent.</param>
    private static bool TryMark(string key)
    {
        if (!UPlayerPrefs.GetBool(key, true)) return false;
        UPlayerPrefs.SetBool(key, false);
        return true;
    }
}
