namespace Quillet.Game;

/// <summary>The picture of the other game. A touch shows its address, which stands in the settings. The studio's statistics count both.</summary>
public sealed class PushAdButton : Button
{
    private readonly string campaign, ad;
    private readonly int display, picture = Data.PushAppData.AdMaterialIndex + 1;
    private DateTime seen;

    /// <param name="place">"login" or "win".</param>
    public PushAdButton(bool shown, string place)
    {
        (Name, Size, Active) = ("PushAd", (120, 120), shown);
        (campaign, ad) = ("WordQuillet_IOS_" + place, $"icon{picture}");
        display = place == "login" ? 1 : 2;
        if (!shown) return;
        Picture = "promotion/" + ad;
        Click = Follow;
        Alpha = 0;
        this.FadeTo(1, 0.3f).Delay(0.8f);
    }

    protected override void OnActiveChanged(bool alive)
    {
        base.OnActiveChanged(alive);
        if (!alive || seen != default) return;
        seen = Stage.Clock.UtcNow.UtcDateTime;
        TarnAnalyticsN.SendAdimpression(campaign, ad);
        BQAnalyReport.InternalPush(0, display, picture);
    }

    private void Follow()
    {
        TarnAnalyticsN.ClickAdimpression(campaign, ad, seen);
        BQAnalyReport.InternalPush(1, display, picture);
        AddressDialog.OpenExternally(PushAppData.PageUrl);
    }
}
