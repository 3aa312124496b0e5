namespace Quillet.Bench;

/// <summary>Measures by how much sending a win to the service lengthens the longest frame.</summary>
internal static class WinUpload
{
    private const int WinCount = 200, FramesBetweenWins = 10;

    private static DataManager Data => AppFacade.Instance.GetDataManager;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        // The first round only lets the runtime compile the code.
        foreach (var isWarmedUp in new[] { false, true })
        {
            var withoutUpload = MeasureLongestFrame(static () => { });
            var withUpload = MeasureLongestFrame(AppFacade.Instance.GetDataSyncManager.OnCompleteLevel);
            if (!isWarmedUp) continue;
            Console.WriteLine($"a win              {withoutUpload:0.00} ms in its longest frame; "
                + $"told to the service {withUpload:0.00} (medians of {WinCount})");
        }
    });

    /// <summary>Returns the median, over many wins, of the longest frame after each. It includes the time to send the win.</summary>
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
