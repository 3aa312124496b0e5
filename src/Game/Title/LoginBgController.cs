using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The background of the title screen: the animated valley, or a picture that the configuration provides.</summary>
public sealed class LoginBgController : Component
{
    private string currentUrl = "";

    /// <summary>Shows the configured picture once it is downloaded.</summary>
    public required Panel DownloadedPicture { get; init; }

    /// <summary>The animated valley, which is shown until the configured picture is downloaded.</summary>
    public required Node Image1 { get; init; }

    public static Node Create()
    {
        var picture = new Panel("Image") { Anchor = Fill, Fit = PictureFit.Cover, Active = false };
        var valley = Valley.Create();
        return new Node("Background")
        {
            Anchor = Fill,
            Children = [valley, picture],
            Components = [new LoginBgController { DownloadedPicture = picture, Image1 = valley }],
        };
    }

    protected override void OnStart()
    {
        // Until the configuration has arrived, the picture of the last start is used.
        currentUrl = CPlayerPrefs.GetString(PrefKeys.LoginBGImg_URL);
        EventDispatcher.AddEventListener(GlobalEvents.LoginBgChange, LoadConfiguredPicture);
        LoadConfiguredPicture();
    }

    private void LoadConfiguredPicture()
    {
        var url = Data?.ListBackgroundData?.GetUrlByBackgroundName($"{Const.LoginBGName}{AppFacade.Instance.GetTransferManager.Section}");
        if (url is not null && url != currentUrl)
        {
            currentUrl = url;
            CPlayerPrefs.SetString(PrefKeys.LoginBGImg_URL, url);
        }
        if (currentUrl != "") AppFacade.Instance.GetResourceManager?.LoadTexture(currentUrl, OnTextureLoaded);
    }

    private void OnTextureLoaded(string url, Picture texture)
    {
        if (!this.Exists() || url != currentUrl) return;
        DownloadedPicture.Picture = texture;
        DownloadedPicture.Active = true;
        Image1.Active = false;
    }
}
