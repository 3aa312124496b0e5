namespace Quillet.Tests;

/// <summary>The side panel with the settings, and what it leads to.</summary>
public class SettingsTests : GameTest
{
    private static SettingPanel Panel => StaticUI.Instance.settingPanel;
    private static WebDialog? Help => DialogController.instance?.current as WebDialog;

    public SettingsTests()
    {
        StartGame();
        PlayFor(3);
    }

    [Fact]
    public void WhatIsSwitchedOffIsSilentAtOnceAndStaysSo()
    {
        Show();
        foreach (var name in new[] { nameof(ButtonSoundToggle), nameof(ButtonMusicToggle), nameof(LocalNotificationToggle) }) Tap(Panel.Node.FindDeep(name)!);
        Assert.True(Stage.Audio.Muted);
        Assert.Empty(LocalNotification.ScheduledReminders);
        Restart();
        StartGame();
        PlayFor(1);
        Assert.Equal((true, true, true), (Stage.Audio.Muted, Music.instance!.IsMuted(), LocalNotification.IsDisabled));
        Show();
        Assert.False(Panel.Node.FindDeep<LocalNotificationToggle>()!.IsOn);
    }

    /// <summary>Also one whose answer can't be, and the one that lets them be heard again.</summary>
    [Fact]
    public void EachButtonIsHeard()
    {
        Show();
        var heard = new List<string>();
        Stage.Audio.Played += (path, volume) => heard.Add($"{Path.GetFileNameWithoutExtension(path)} {(Stage.Audio.Muted ? 0 : volume)}");
        foreach (var name in new[] { nameof(LocalNotificationToggle), nameof(ButtonSoundToggle), nameof(ButtonSoundToggle) })
        {
            Tap(Panel.Node.FindDeep(name)!);
            PlayFor(0.1f);
        }
        Assert.Equal(["Default 1", "Default 0", "Default 1"], heard);
    }

    /// <summary>Also while it still moves.</summary>
    [Fact]
    public void ShowingAnOpenPanelClosesIt()
    {
        StaticUI.Instance.ShowSetting(true, false);
        PlayFor(0.2f);
        Assert.True(Panel.IsShowing() && Panel.IsAnimPlaying());
        StaticUI.Instance.ShowSetting(true, false);
        PlayFor(0.6f);
        Assert.False(Panel.IsShowing() || Panel.IsAnimPlaying());
        // The wheel knows.
        Assert.True(LevelMaster.instance.gamePtr._pan.lineDrawer.Node.Active);
    }

    [Fact]
    public void TheWayOutLeadsToTheMapThenToTheTitleAndEndsThere()
    {
        foreach (var scene in new[] { SceneNames.Map, SceneNames.Login })
        {
            Show();
            Tap(Panel.Node.FindDeep("BottomButton")!);
            Assert.False(Panel.IsShowing());
            PlayFor(3);
            Assert.Equal(scene, Stage.Scenes.Active);
        }
        Show();
        Assert.False(Panel.Node.FindDeep("BottomButton", hidden: true)!.Active);
    }

    [Fact]
    public void TheBackKeyLeadsThroughThePagesOfTheHelpAndThenOut()
    {
        Show();
        Tap(Panel.Node.FindDeep("Help")!);
        PlayFor(1);
        Assert.False(Help!.aWebView.CanGoBack());
        Tap(Help.Node.FindDeep("hints.html")!);
        Assert.True(Help.aWebView.CanGoBack());
        Help.onBackPressed();
        PlayFor(0.2f);
        Assert.True(Help is { isShowing: true } && !Help.aWebView.CanGoBack());
        Help.onBackPressed();
        PlayFor(0.5f);
        Assert.Null(Help);
    }

    [Fact]
    public void EveryLinkOfTheHelpLeadsToAPageAndEveryFactIsKnown()
    {
        DialogController.instance!.ShowDialog(DialogType.WebDialog);
        foreach (var (name, page) in HelpPages.All)
        {
            Assert.All(page.Parts, static part => Assert.True(part.Page is null || HelpPages.All.ContainsKey(part.Page), part.Text));
            Help!.aWebView.LoadUrl(name);
            PlayFrame();
            Assert.DoesNotContain(Labels(Help.Node), static text => text.Contains('{') || text.Contains("  "));
        }
    }

    /// <summary>Only our own pages are told anything; what is on the web opens outside, or is shown to be copied.</summary>
    [Fact]
    public void AnAddressThatNothingOpensCanBeCopied()
    {
        AddressDialog.OpenExternally("https://example.org/a page");
        PlayFor(1);
        var dialog = Assert.IsType<AddressDialog>(DialogController.instance!.current);
        dialog.Node.FindDeep<Card>()!.Children.OfType<Button>().Last(static button => button.Active).Press();
        Assert.Equal("https://example.org/a page", Stage.Input.Clipboard.Text);
    }

    private static void Show()
    {
        StaticUI.Instance.ShowSetting(true, false);
        PlayFor(0.7f);
    }

    private static IEnumerable<string> Labels(Node node) =>
        node.Children.SelectMany(Labels).Concat(node is Label label ? [label.Text] : []);
}
