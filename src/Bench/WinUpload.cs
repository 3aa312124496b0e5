namespace Quillet.Bench;

/// <summary>Measures how much longer the slowest frame takes when the game sends a won level to the service.</summary>
internal static class WinUpload
{
    private const int WinCount = 200, FramesBetweenWins = 10;

    private static DataManager Data => AppFacade.Instance.GetDataManager;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        // The first round isn't measured. It only gives the runtime time to compile the code.
        foreach (var isWarmedUp in new[] { false, true })
        {
            var withoutUpload = MeasureLongestFrame(static () => { });
            var withUpload = MeasureLongestFrame(AppFacade.Instance.GetDataSyncManager.OnCompleteLevel);
            if (!isWarmedUp) continue;
            Measurement.Print("a win", $"{withoutUpload:0.00} ms in its longest frame; "
                + $"told to the service {withUpload:0.00} (medians of {WinCount})");
        }
    });

    /// <summary>Sends many wins and measures the longest frame after each. Returns the median. The time to send the win is included.</summary>
    private static double MeasureLongestFrame(Action sendWin)
    {
        var longestFrames = new double[WinCount];
        for (var i = 0; i < WinCount; i++)
        {
            Data.ScoreData.All_PlayerScore += 50;
            Data.CurrencyData.CreditBalance(1);
            longestFrames[i] = Measurement.GetDuration(sendWin) + HeadlessGame.MeasureLongestFrame(FramesBetweenWins);
        }
        return longestFrames.Median();
    }
}
