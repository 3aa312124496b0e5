namespace Quillet.Game;

/// <summary>Gives a node another place or size on some shapes of screens, and while there is a banner.</summary>
public sealed class UIFit : Component
{
    private Vec2 m_originLocalPosition, m_originLocalScale;

    public ScreenFit? pad { get; init; }
    public ScreenFit? fullscreen { get; init; }
    public ScreenFit? someiOSDevice { get; init; }
    public ScreenFit? normalBanner { get; init; }
    public ScreenFit? padBanner { get; init; }
    public ScreenFit? fullscreenBanner { get; init; }
    public ScreenFit? someiOSDeviceBanner { get; init; }
    /// <summary>Whether a banner changes anything.</summary>
    public bool m_HasBannerConfig { get; init; }

    public bool HasBanner
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (m_HasBannerConfig) FitScreen();
        }
    }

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

    public void FitScreen()
    {
        // What the last layout changed and this one doesn't is as it was designed.
        (Node.LocalPosition, Node.Scale) = (m_originLocalPosition, m_originLocalScale);
        var banner = HasBanner && m_HasBannerConfig;
        var layout = GetScreenType() switch
        {
            ScreenType.Pad => banner ? padBanner : pad,
            ScreenType.Normal => banner ? normalBanner : null,
            ScreenType.FullScree => banner ? fullscreenBanner : fullscreen,
            _ => banner ? someiOSDeviceBanner : someiOSDevice,
        };
        layout?.Fit(Node, m_originLocalPosition);
    }

    protected override void OnStart()
    {
        (m_originLocalPosition, m_originLocalScale) = (Node.LocalPosition, Node.Scale);
        HasBanner = Stage.Scenes.Active switch
        {
            SceneNames.Butterfly => AppFacade.Instance.GetAdManager.IsButterflyBannerAvailable(),
            SceneNames.Play or SceneNames.Tournament or SceneNames.Tile => AppFacade.Instance.GetAdManager.IsBannerAvailable(),
            _ => false,
        };
        FitScreen();
        EventDispatcher.AddEventListener(GlobalEvents.BannerAppeared, OnBannerAppeared);
        EventDispatcher.AddEventListener(GlobalEvents.BannerDisaAppeared, OnBannerDisaAppeared);
    }

    private void OnBannerAppeared() => HasBanner = true;
    private void OnBannerDisaAppeared() => HasBanner = false;
}
