namespace Quillet.Game;

/// <summary>
/// The user interface that all scenes share, such as the settings. Also stores which panels and tutorials are open, so that other features can wait
/// until they are closed.
/// </summary>
public sealed class StaticUI : MonoSingleton<StaticUI>
{
    public SettingPanel settingPanel { get; private set; } = null!;

    /// <summary>The curtain that covers every change of the scene.</summary>
    public HalloweenMapLoading halloweenMapLoading { get; private set; } = null!;

    public bool InitFinished { get; private set; }

    public bool isMapSidebarShowing { get; set; }
    public bool isMapDailyShowing { get; set; }
    public bool isSpecialHintShowing { get; set; }
    public bool isWinDialogShowing { get; set; }
    public bool isUserGuideShowing { get; set; }
    public bool isDialogInClosing { get; set; }

    /// <summary>Whether a dialog, the settings or an ad covers the scene.</summary>
    public bool IsSceneCovered => IsSettingShowing() || TestAdLibrary.IsShowing || DialogController.Instance?.Current is not null;

    /// <summary>Enables the settings and the back key. Called when all managers exist.</summary>
    public void InitStatUI()
    {
        InitFinished = true;
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.Lower, BackKeyFallback.OnBackPressed);
    }

    public bool IsSettingShowing() => InitFinished && settingPanel.IsShowing();
    public bool IsSettingAnimPlaying() => InitFinished && settingPanel.IsAnimPlaying();

    /// <summary>Opens or closes the settings.</summary>
    /// <param name="show">True to open the settings, or to close them if they are already open. False to close them.</param>
    /// <param name="immediate">Whether to skip the animation.</param>
    public void ShowSetting(bool show, bool immediate)
    {
        if (!InitFinished)
        {
            Toast.Instance?.ShowMessage("Setting Panel not Restart Finished");
            return;
        }
        settingPanel.ShowOrHide(show, immediate);
        Sound.Instance?.Play(show ? Sound.Others.PanelShow : Sound.Others.PanelClose, 1);
    }

    /// <summary>
    /// Returns whether a panel, a tutorial or a win dialog is open, so that other features wait before they show something. Dialogs other than the
    /// win dialog don't count.
    /// </summary>
    public bool HasSomethingShow() =>
        isMapSidebarShowing || isMapDailyShowing || isSpecialHintShowing || isWinDialogShowing || isUserGuideShowing || IsSettingShowing();

    protected override void OnCreate()
    {
        settingPanel = Node.Add(new Node("Settings") { Anchor = Anchor.Fill }).Add<SettingPanel>();
        halloweenMapLoading = Node.Add(new Node("SceneCurtain") { Anchor = Anchor.Fill, DrawOrder = 300 }).Add<HalloweenMapLoading>();
    }

    protected override void OnStart() => CreateSingleton();
}
