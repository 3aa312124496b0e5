namespace Quillet.Bench;

/// <summary>Runs the game without a window, for measurements without drawing.</summary>
internal static class HeadlessGame
{
    public const float FrameDuration = 1 / 60f;

    /// <summary>Starts the game of a new player, and calls <paramref name="measure"/> when the first level has opened.</summary>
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

    /// <summary>Plays until a condition is met, such as an answer of the service.</summary>
    /// <exception cref="TimeoutException">The condition wasn't met within ten real seconds.</exception>
    public static void PlayUntil(Func<bool> condition, string timeoutMessage)
    {
        var isMet = SpinWait.SpinUntil(() =>
        {
            PlayFrame();
            return condition();
        }, TimeSpan.FromSeconds(10));
        if (!isMet) throw new TimeoutException(timeoutMessage);
    }

    /// <summary>Plays a frame, and returns its duration in milliseconds.</summary>
    public static double MeasureFrame() => Measurement.GetDuration(PlayFrame);

    /// <summary>Plays some frames, and returns the duration of the longest one in milliseconds.</summary>
    public static double MeasureLongestFrame(int count) => Enumerable.Range(0, count).Max(static _ => MeasureFrame());
}
