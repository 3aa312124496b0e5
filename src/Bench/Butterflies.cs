namespace Quillet.Bench;

/// <summary>Measures a frame with ten flying butterflies, without drawing.</summary>
internal static class Butterflies
{
    private const string GardenLevel = "b2-4", NightLevel = "h2-4";
    private const int FrameCount = 600, ButterflyCount = 10;

    public static void Measure()
    {
        // Ignore the first two results, because they include the time to compile the code.
        MeasureInNewGame(GardenLevel);
        MeasureInNewGame(NightLevel);
        PrintFrame("gardens", MeasureInNewGame(GardenLevel));
        PrintFrame("nights", MeasureInNewGame(NightLevel));
    }

    private static void PrintFrame(string place, (double Milliseconds, double Bytes) frame) =>
        Measurement.Print("ten butterflies", $"{frame.Milliseconds:0.000} ms a frame in the {place} besides drawing, {frame.Bytes:0.0} bytes");

    private static (double Milliseconds, double Bytes) MeasureInNewGame(string level)
    {
        var frame = (0.0, 0.0);
        HeadlessGame.RunNewGame(() => frame = MeasureFrame(level));
        return frame;
    }

    private static (double Milliseconds, double Bytes) MeasureFrame(string level)
    {
        TestLevel.Open(level);
        while (Stage.Scenes.Active != PlayMode.Current.Scene || PlayMode.Current is not ButterflyMode) HeadlessGame.PlayFrame();
        // Wait until the butterflies that belong to the level have landed.
        HeadlessGame.PlayFrames(FrameCount);
        for (var i = 0; i < ButterflyCount; i++)
        {
            var butterfly = ButterFly.Create();
            butterfly.SitOn(LevelMaster.Instance.PriorUIGroup, 90);
            // Let each butterfly fly for longer than the measurement takes.
            butterfly.FlyTo((i * 60 - 300, 400), FrameCount * HeadlessGame.FrameDuration * 3, 60);
        }
        HeadlessGame.PlayFrames(FrameCount);
        return Measurement.GetAverages(FrameCount, HeadlessGame.PlayFrame);
    }
}
