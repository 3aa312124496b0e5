using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The title's background: the valley, or a picture in its place that the configuration names.</summary>
public sealed class LoginBgController : Component
{
    private string currentUrl = "";

    /// <summary>The downloaded picture.</summary>
    public required Panel imageBg { get; init; }
    /// <summary>What is shown until there is one.</summary>
    public required Node Image1 { get; init; }

    public static Node Create()
    {
        var (picture, valley) = (new Panel("Image") { Anchor = Fill, Fit = PictureFit.Cover, Active = false }, Valley.Create());
        return new Node("Background")
        {
            Anchor = Fill,
            Children = [valley, picture],
            Components = [new LoginBgController { imageBg = picture, Image1 = valley }],
        };
    }

    protected override void OnStart()
    {
        currentUrl = CPlayerPrefs.GetString(PrefKeys.LoginBGImg_URL);
        EventDispatcher.AddEventListener(GlobalEvents.LoginBgChange, OnBackgroundChanged);
        OnBackgroundChanged();
    }

    private void OnBackgroundChanged()
    {
        var url = Data?.ListBackgroundData?.GetUrlByBackgroundName($"{Const.LoginBGName}{AppFacade.Instance.GetTransferManager.Section}");
        if (url is not null && url != currentUrl) CPlayerPrefs.SetString(PrefKeys.LoginBGImg_URL, currentUrl = url);
        if (currentUrl != "") AppFacade.Instance.GetResourceManager?.LoadTexture(currentUrl, OnTextureLoaded);
    }

    private void OnTextureLoaded(string url, Picture texture)
    {
        if (!this.Exists() || url != currentUrl) return;
        (imageBg.Picture, imageBg.Active, Image1.Active) = (texture, true, false);
    }
}
