namespace Quillet.Bench;

/// <summary>Runs the game without a window, to measure everything except drawing.</summary>
internal static class HeadlessGame
{
    public const float FrameDuration = 1 / 60f;

    /// <summary>Starts the game as a new player, and calls <paramref name="measure"/> when the first level has opened.</summary>
    public static void RunNewGame(Action measure)
    {
        using var dataFolder = new TemporaryFolder();
        Stage.Open(new StageOptions { DataFolder = dataFolder.Path, IsHeadless = true, Seed = 1 });
        UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
        Boot.Start();
        while (Stage.Scenes.Active != SceneNames.Play) PlayFrame();
        measure();
        Stage.Close();
    }

    public static void PlayFrame()
    {
        Stage.Update(FrameDuration);
        Stage.EndFrame();
    }

    public static void PlayFrames(int count)
    {
        for (var i = 0; i < count; i++) PlayFrame();
    }

    /// <summary>Runs the game until a condition is met, such as a response from the service.</summary>
    /// <exception cref="TimeoutException">The condition wasn't met within ten seconds of real time.</exception>
    public static void PlayUntil(Func<bool> condition, string timeoutMessage)
    {
        var isMet = SpinWait.SpinUntil(() =>
        {
            PlayFrame();
            return condition();
        }, TimeSpan.FromSeconds(10));
        if (!isMet) throw new TimeoutException(timeoutMessage);
    }

    /// <summary>Runs the game for one frame, and returns how long that took in milliseconds.</summary>
    public static double MeasureFrame() => Measurement.GetDuration(PlayFrame);

    /// <summary>Runs the game for some frames, and returns the duration of the longest one in milliseconds.</summary>
    public static double MeasureLongestFrame(int count) => Enumerable.Range(0, count).Max(static _ => MeasureFrame());
}
