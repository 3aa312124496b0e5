namespace Quillet.Game;

/// <summary>Which reports are still to be made that are made once only.</summary>
public sealed class ReportData : IData
{
    private static readonly int[] levels = [5, 10, 13, 24], hints = [1, 2, 3];

    public void Initilize() { }

    // Each answers true once.
    public bool TryMarkFirstPlay(int level) => levels.Contains(level) && Take($"report_first_play{level}");
    public bool TryMarkFirstComplete(int level) => levels.Contains(level) && Take($"report_first_complete{level}");
    public bool TryMarkFirstBuy(int hint) => hints.Contains(hint) && Take($"report_first_buy_hint{hint}");
    public bool TryMarkFirstPromote() => Take("report_first_promote");
    /// <summary>For the first level that is won after the first offer was shown.</summary>
    public bool TryMarkFirstLevelAfterPromote() => !UPlayerPrefs.GetBool("report_first_promote", true) && Take("report_first_promote_then_level");

    private static bool Take(string key)
    {
        if (!UPlayerPrefs.GetBool(key, true)) return false;
        UPlayerPrefs.SetBool(key, false);
        return true;
    }
}
