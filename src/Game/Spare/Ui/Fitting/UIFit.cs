/*
 * Keeps a node's original position and scale, and applies the changes that fit the type of screen
 * and the banner's state. OnStart stores the originals, looks up whether the active scene has a
 * banner, fits the node and then listens for banner events. Those events only set HasBanner, whose
 * setter fits the node again if there are changes for a banner.
 */
namespace Quillet.Game;

/// <summary>Changes the position or scale of a node for some types of screens, and while a banner ad is visible.</summary>
public sealed class UIFit : Component
{
    private Vec2 originalPosition, originalScale;

    // The changes without a banner.
    public ScreenFit? pad { get; init; }
    public ScreenFit? fullscreen { get; init; }
    public ScreenFit? someiOSDevice { get; init; }

    // The changes while a banner is visible.
    public ScreenFit? normalBanner { get; init; }
    public ScreenFit? padBanner { get; init; }
    public ScreenFit? fullscreenBanner { get; init; }
    public ScreenFit? someiOSDeviceBanner { get; init; }

    /// <summary>Whether there are changes for a banner. Otherwise a banner changes nothing.</summary>
    public bool m_HasBannerConfig { get; init; }

    public bool HasBanner
    {
        get;
        set
        {
            // An event that repeats the current state stops here, so the node is only fitted again
            // after a real change.
            if (field == value) return;
            field = value;
            if (m_HasBannerConfig) FitScreen();
        }
    }

    /// <summary>
    /// The exact sizes must be checked first, because their ratios, about 2.16, would otherwise
    /// give FullScree. Other screens go by ratio: 1920 by 1080 is 1.78 and gives Normal, while 1.6
    /// still counts as Pad.
    /// </summary>
    public static ScreenType GetScreenType()
    {
        if (Notch.Has((1125, 2436), (1242, 2688), (828, 1792))) return ScreenType.SomeiOSDevice;
        return Stage.Screen.HeightToWidth switch
        {
            <= 1.6f => ScreenType.Pad,
            <= 1.85f => ScreenType.Normal,
            _ => ScreenType.FullScree,
        };
    }

    protected override void OnStart()
    {
        // Must be stored before HasBanner is set, since its setter can already call FitScreen,
        // which resets the node to these values.
        originalPosition = Node.LocalPosition;
        originalScale = Node.Scale;
        HasBanner = HasSceneBanner();
        FitScreen();
        EventDispatcher.AddEventListener(GlobalEvents.BannerAppeared, OnBannerAppeared);
        EventDispatcher.AddEventListener(GlobalEvents.BannerDisaAppeared, OnBannerDisappeared);
    }

    private static bool HasSceneBanner() => Stage.Scenes.Active switch
    {
        SceneNames.Butterfly => AppFacade.Instance.GetAdManager.IsButterflyBannerAvailable(),
        SceneNames.Play or SceneNames.Tournament or SceneNames.Tile => AppFacade.Instance.GetAdManager.IsBannerAvailable(),
        _ => false,
    };

    private void FitScreen()
    {
        // Reverts the previous changes first.
        Node.LocalPosition = originalPosition;
        Node.Scale = originalScale;
        // If the chosen set has no changes for this type of screen, the node stays at its original
        // values. A missing banner entry doesn't fall back to the one without a banner.
        var changes = HasBanner && m_HasBannerConfig ? GetChangesWithBanner() : GetChanges();
        changes?.Fit(Node, originalPosition);
    }

    private ScreenFit? GetChanges() => GetScreenType() switch
    {
        ScreenType.Pad => pad,
        ScreenType.Normal => null,
        ScreenType.FullScree => fullscreen,
        _ => someiOSDevice,
    };

    private ScreenFit? GetChangesWithBanner() => GetScreenType() switch
    {
        ScreenType.Pad => padBanner,
        ScreenType.Normal => normalBanner,
        ScreenType.FullScree => fullscreenBanner,
        _ => someiOSDeviceBanner,
    };

    private void OnBannerAppeared() => HasBanner = true;
    private void OnBannerDisappeared() => HasBanner = false;
}
