namespace Quillet.Bench;

/// <summary>Runs the game without a window, for measurements without drawing.</summary>
internal static class HeadlessGame
{
    public const float FrameDuration = 1 / 60f;

    /// <summary>Starts the game of a new player, and calls <paramref name="measure"/> when the first level has opened.</summary>
    public static void RunNewGame(Action measure)
    {
        var dataFolder = Directory.CreateTempSubdirectory("quillet-bench-").FullName;
        Stage.Open(new StageOptions { DataFolder = dataFolder, IsHeadless = true, Seed = 1 });
        UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
        Boot.Start();
        while (Stage.Scenes.Active != SceneNames.Play) PlayFrame();
        measure();
        Stage.Close();
        Directory.Delete(dataFolder, recursive: true);
    }

    public static void PlayFrame()
    {
        Stage.Update(FrameDuration);
        Stage.EndFrame();
    }
}
