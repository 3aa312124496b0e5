namespace Quillet.Bench;

/// <summary>What it costs that a win is told to the service.</summary>
internal static class WinUpload
{
    private const int Wins = 200, FramesBetween = 10;

    private static DataManager Player => AppFacade.Instance.GetDataManager;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        // The first ones let the runtime compile.
        foreach (var isKnown in new[] { false, true })
        {
            var (alone, told) = (Longest(static () => { }), Longest(AppFacade.Instance.GetDataSyncManager.OnCompleteLevel));
            if (isKnown) Console.WriteLine($"a win              {alone:0.00} ms in its longest frame; told to the service {told:0.00} (medians of {Wins})");
        }
    });

    private static double Longest(Action tell)
    {
        var longest = new List<double>();
        for (var i = 0; i < Wins; i++)
        {
            Player.ScoreData.All_PlayerScore += 50;
            Player.CurrencyData.CreditBalance(1);
            var start = System.Diagnostics.Stopwatch.GetTimestamp();
            tell();
            var call = System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            longest.Add(call + Enumerable.Range(0, FramesBetween).Max(static _ => Map.MeasureFrame()));
        }
        longest.Sort();
        return longest[Wins / 2];
    }
}
