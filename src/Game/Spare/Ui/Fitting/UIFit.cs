namespace Quillet.Game;

/// <summary>Changes the position or scale of a node for some types of screens, and while a banner ad is visible.</summary>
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

    /// <summary>Whether there are changes for a banner.</summary>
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
        // Reverts the previous changes first.
        Node.LocalPosition = m_originLocalPosition;
        Node.Scale = m_originLocalScale;
        var isForBanner = HasBanner && m_HasBannerConfig;
        var layout = GetScreenType() switch
        {
            ScreenType.Pad => isForBanner ? padBanner : pad,
            ScreenType.Normal => isForBanner ? normalBanner : null,
            ScreenType.FullScree => isForBanner ? fullscreenBanner : fullscreen,
            _ => isForBanner ? someiOSDeviceBanner : someiOSDevice,
        };
        layout?.Fit(Node, m_originLocalPosition);
    }

    protected override void OnStart()
    {
        m_originLocalPosition = Node.LocalPosition;
        m_originLocalScale = Node.Scale;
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
