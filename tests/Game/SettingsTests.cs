/*
 * Opens the settings panel and works its switches and buttons, then checks the help dialog and the
 * dialog that shows an address. Taps go to nodes found by name, and PlayFor lets game time pass,
 * so that animations and scene changes can end before the next step. The panel belongs to the
 * static UI, while the help is the current dialog, so Help is null when another dialog or none is
 * open.
 */
namespace Quillet.Tests;

/// <summary>The settings panel, the help, and links to websites.</summary>
public class SettingsTests : GameTest
{
    private static SettingPanel Panel => StaticUI.Instance.settingPanel;
    private static WebDialog? Help => CurrentDialog as WebDialog;

    public SettingsTests()
    {
        StartGame();
        PlayFor(3);
    }

    [Fact]
    public void SwitchedOffSoundMusicAndRemindersStayOff()
    {
        OpenPanel();
        foreach (var name in new[] { nameof(ButtonSoundToggle), nameof(ButtonMusicToggle), nameof(LocalNotificationToggle) }) Tap(Panel.Node.FindDeep(name)!);
        Assert.True(Stage.Audio.IsMuted);
        Assert.Empty(LocalNotification.ScheduledReminders);
        // The next start has to read the switches back from what was saved. Music has a muted
        // state of its own, which is checked apart from that of the audio.
        Restart();
        StartGame();
        PlayFor(1);
        Assert.True(Stage.Audio.IsMuted);
        Assert.True(Music.Instance!.IsMuted());
        Assert.True(LocalNotification.IsDisabled);
        OpenPanel();
        Assert.False(Panel.Node.FindDeep<LocalNotificationToggle>()!.IsOn);
    }

    /// <summary>
    /// Each switch plays its click sound, also the one that switches sounds on again. Switching them off is silent, as the sound is muted by then.
    /// </summary>
    [Fact]
    public void SwitchesPlayASound()
    {
        OpenPanel();
        var sounds = new List<string>();
        // Recording starts once the panel is open, so that the list holds the sounds of the three
        // taps alone. A sound played while muted is noted with volume 0, which gives "Default 0"
        // for the second tap.
        Stage.Audio.Played += (path, volume) => sounds.Add($"{Path.GetFileNameWithoutExtension(path)} {(Stage.Audio.IsMuted ? 0 : volume)}");
        foreach (var name in new[] { nameof(LocalNotificationToggle), nameof(ButtonSoundToggle), nameof(ButtonSoundToggle) })
        {
            Tap(Panel.Node.FindDeep(name)!);
            PlayFor(0.1f);
        }
        Assert.Equal(["Default 1", "Default 0", "Default 1"], sounds);
    }

    /// <summary>The panel closes even if its opening animation is still running.</summary>
    [Fact]
    public void ShowingAnOpenPanelClosesIt()
    {
        OpenSettings(isAnimated: true);
        PlayFor(0.2f);
        Assert.True(Panel.IsShowing() && Panel.IsAnimPlaying());
        OpenSettings(isAnimated: true);
        PlayFor(0.6f);
        Assert.False(Panel.IsShowing() || Panel.IsAnimPlaying());
        // The letter wheel can be used again.
        Assert.True(LevelMaster.Instance.gamePtr.Wheel.lineDrawer.Node.Active);
    }

    [Fact]
    public void BackButtonLeadsToTheMapThenToTheTitle()
    {
        foreach (var scene in new[] { SceneNames.Map, SceneNames.Login })
        {
            OpenPanel();
            Tap(Panel.Node.FindDeep("BottomButton")!);
            Assert.False(Panel.IsShowing());
            PlayFor(3);
            Assert.Equal(scene, Stage.Scenes.Active);
        }
        OpenPanel();
        // At the title the button is hidden, and without includeInactive the search would not find
        // it.
        Assert.False(Panel.Node.FindDeep("BottomButton", includeInactive: true)!.Active);
    }

    [Fact]
    public void BackKeyGoesThroughTheHelpPagesAndThenClosesThem()
    {
        OpenPanel();
        Tap(Panel.Node.FindDeep("Help")!);
        PlayFor(1);
        Assert.False(Help!.WebView.CanGoBack());
        Tap(Help.Node.FindDeep("hints.html")!);
        Assert.True(Help.WebView.CanGoBack());
        // The first press leaves the linked page and keeps the dialog. The second finds no earlier
        // page and closes it.
        Help.OnBackPressed();
        PlayFor(0.2f);
        Assert.True(Help is { isShowing: true } && !Help.WebView.CanGoBack());
        Help.OnBackPressed();
        PlayFor(0.5f);
        Assert.Null(Help);
    }

    [Fact]
    public void HelpHasNoBrokenLinksOrUnfilledPlaceholders()
    {
        Dialogs.ShowDialog(DialogType.WebDialog);
        foreach (var (name, page) in HelpPages.All)
        {
            Assert.All(page.Parts, static part => Assert.True(part.Page is null || HelpPages.All.ContainsKey(part.Page), part.Text));
            Help!.WebView.LoadUrl(name);
            PlayFrame();
            // Two spaces in a row can be the trace of a placeholder that was filled with nothing.
            Assert.DoesNotContain(GetTexts(Help.Node), static text => text.Contains('{') || text.Contains("  "));
        }
    }

    /// <summary>If no browser opens the address, a dialog shows it for copying.</summary>
    [Fact]
    public void AddressThatCannotBeOpenedCanBeCopied()
    {
        AddressDialog.OpenExternally("https://example.org/a page?id=5");
        PlayFor(1);
        var dialog = Assert.IsType<AddressDialog>(CurrentDialog);
        // The last visible button of the card copies the address, which must arrive with its space
        // unescaped.
        dialog.Node.FindDeep<Card>()!.Children.OfType<Button>().Last(static button => button.Active).Press();
        Assert.Equal("https://example.org/a page?id=5", Stage.Input.Clipboard.Text);
    }

    /// <summary>
    /// The panel must be closed before this call, as OpenSettings closes one that is open. The wait
    /// lets the opening animation run before a test taps the panel.
    /// </summary>
    private static void OpenPanel()
    {
        OpenSettings(isAnimated: true);
        PlayFor(0.7f);
    }

    /// <summary>
    /// Collects the texts of the descendants first, then the node's own if it is a label.
    /// </summary>
    private static IEnumerable<string> GetTexts(Node node) =>
        node.Children.SelectMany(GetTexts).Concat(node is Label label ? [label.Text] : []);
}
