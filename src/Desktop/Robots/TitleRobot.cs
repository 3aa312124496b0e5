namespace Quillet.Desktop.Robots;

/// <summary>Tests the title screen and the settings. Then it changes the scene many times, to find memory leaks.</summary>
internal sealed class TitleRobot : LevelRobot
{
    private const int SceneChanges = 20;

    /// <summary>The test compares the memory after this change of the scene with the memory at the end.</summary>
    private const int FirstMeasuredChange = 4;

    /// <summary>How much more memory the game may use after the changes of the scene, in bytes.</summary>
    private const long MaxMemoryGrowth = 1_000_000;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(TakeScreenshot("loading", delay: 0.3f));
        yield return Wait.For(Expect("the privacy page or the title", static () => FindPrivacyButton() is not null || Stage.Scenes.Active == SceneNames.Login));
        if (FindPrivacyButton() is { } privacyButton) yield return Wait.For(StartAsNewPlayer(privacyButton));
        yield return Wait.For(TakeScreenshot("title", delay: 0.5f));
        yield return Wait.For(TestSettings());
        yield return Wait.For(Tap(Stage.World.FindDeep("Play")!));
        yield return Wait.For(Film("curtain", frames: 8, pause: 0.2f));
        yield return Wait.For(ExpectScene(SceneNames.Map));
        yield return Wait.For(TakeScreenshot("map", delay: 1.2f));
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(TakeScreenshot("level"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(TakeScreenshot("settings-in-level", delay: 0.7f));
        yield return Wait.For(Tap(StaticUI.Instance.settingPanel.Node.FindDeep("BottomButton")!));
        yield return Wait.For(ExpectScene(SceneNames.Map));
        yield return Wait.For(ChangeScenes());
    }

    /// <summary>Accepts the privacy policy as a new player, and goes from the first level to the title screen.</summary>
    private IEnumerator<Wait> StartAsNewPlayer(Node privacyButton)
    {
        yield return Wait.For(TakeScreenshot("privacy", delay: 0.8f));
        yield return Wait.For(Press(Key.Escape));
        if (privacyButton != FindPrivacyButton()) Fail("the privacy page was left without an answer");
        yield return Wait.For(EnterNewestLevel());
        Print("in the first level");
        // Open the second level, because the game only shows the title screen to players who have won the first one.
        TestLevel.Open("2");
        yield return Wait.Seconds(1);
        SceneLoader.LoadSceneAsync(SceneNames.Login);
        yield return Wait.For(ExpectVisibleScene(SceneNames.Login));
        yield return Wait.Seconds(1);
    }

    /// <summary>Switches between the title screen and the map many times. Fails if the game uses more and more memory.</summary>
    private IEnumerator<Wait> ChangeScenes()
    {
        long memory = 0, memoryBefore = 0;
        for (var change = 1; change <= SceneChanges; change++)
        {
            var scene = change % 2 == 0 ? SceneNames.Map : SceneNames.Login;
            SceneLoader.LoadSceneAsync(scene);
            yield return Wait.For(ExpectScene(scene));
            yield return Wait.Seconds(1.5f);
            if (change > SceneChanges - 2) yield return Wait.For(TakeScreenshot($"change-{change}"));
            // Free unused memory before measuring.
            memory = GC.GetTotalMemory(forceFullCollection: true);
            if (change == FirstMeasuredChange) memoryBefore = memory;
        }
        Print($"{(memory - memoryBefore) / 1e6:0.0} MB more after {SceneChanges} changes, {memory / 1e6:0.0} of {Environment.WorkingSet / 1e6:0} MB");
        if (memory > memoryBefore + MaxMemoryGrowth) Fail("the game uses more and more memory when the scene changes");
    }

    /// <summary>Opens the settings, all pages of the help, and the privacy policy.</summary>
    private IEnumerator<Wait> TestSettings()
    {
        var panel = StaticUI.Instance.settingPanel;
        yield return Wait.For(Tap(Stage.World.FindDeep("Gear")!));
        yield return Wait.For(TakeScreenshot("settings-come", delay: 0.2f));
        yield return Wait.For(TakeScreenshot("settings", delay: 0.5f));
        yield return Wait.For(Tap(panel.Node.FindDeep("Help")!));
        yield return Wait.For(TakeScreenshot("help", delay: 0.8f));
        foreach (var page in HelpPages.All.Keys.Except([HelpPages.Start, HelpPages.NotFound, HelpPages.Privacy, HelpPages.Terms]))
        {
            yield return Wait.For(Tap(CurrentDialog!.Node.FindDeep(page)!));
            yield return Wait.For(TakeScreenshot($"help-{page}", delay: 0.3f));
            yield return Wait.For(Press(Key.Escape, pause: 0.3f));
        }
        yield return Wait.For(Press(Key.Escape, pause: 0.5f));
        yield return Wait.For(Tap(panel.Node.FindDeep("Privacy")!, pause: 0.8f));
        yield return Wait.For(Tap(CurrentDialog!.Node.FindDeep("Link")!));
        yield return Wait.For(TakeScreenshot("privacy-policy", delay: 0.8f));
        for (var i = 0; i < 3; i++) yield return Wait.For(Press(Key.Escape, pause: 0.8f));
        if (panel.IsShowing() || CurrentDialog is not null) Fail("Escape did not lead back to the title");
    }
}
