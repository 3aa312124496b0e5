namespace Quillet.Bench;

/// <summary>A new player's game without a window.</summary>
internal static class HeadlessGame
{
    public const float FrameTime = 1 / 60f;

    /// <summary>From the moment on in which the first level is there.</summary>
    public static void RunNewGame(Action measure)
    {
        var data = Directory.CreateTempSubdirectory("quillet-bench-").FullName;
        Stage.Open(new StageOptions { DataFolder = data, Headless = true, Seed = 1 });
        UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
        Boot.Start();
        while (Stage.Scenes.Active != SceneNames.Play) PlayFrame();
        measure();
        Stage.Close();
        Directory.Delete(data, recursive: true);
    }

    public static void PlayFrame()
    {
        Stage.Update(FrameTime);
        Stage.EndFrame();
    }
}
