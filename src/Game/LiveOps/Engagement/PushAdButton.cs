namespace Quillet.Game;

/// <summary>An advertisement for another game of the studio. A click opens that game's page. Impressions and clicks are reported.</summary>
public sealed class PushAdButton : Button
{
    // The numbers that stand in reports for an advertisement that was shown or clicked.
    private const int Shown = 0, Clicked = 1;

    private readonly string campaign, ad;

    /// <summary>The number of the advertisement's picture. The first one is 1.</summary>
    private readonly int pictureNumber = Data.PushAppData.AdMaterialIndex + 1;

    /// <summary>The number that stands in reports for the place of the advertisement.</summary>
    private readonly int placeNumber;

    /// <summary>When the advertisement was first shown.</summary>
    private DateTime impressionTime;

    /// <param name="place">Where the button is: "login" for the title page, or "win" for the dialog after a win.</param>
    public PushAdButton(bool isShown, string place)
    {
        campaign = "WordQuillet_IOS_" + place;
        ad = $"icon{pictureNumber}";
        placeNumber = place == "login" ? 1 : 2;
        Name = "PushAd";
        Size = (120, 120);
        Active = isShown;
        if (!isShown) return;
        Picture = "promotion/" + ad;
        Click = OpenPage;
        Alpha = 0;
        this.FadeTo(1, 0.3f).Delay(0.8f);
    }

    protected override void OnActiveChanged(bool isActive)
    {
        base.OnActiveChanged(isActive);
        var isReported = impressionTime != default;
        if (!isActive || isReported) return;
        impressionTime = Stage.Clock.UtcNow.UtcDateTime;
        TarnAnalyticsN.SendAdimpression(campaign, ad);
        BQAnalyReport.InternalPush(Shown, placeNumber, pictureNumber);
    }

    private void OpenPage()
    {
        TarnAnalyticsN.ClickAdimpression(campaign, ad, impressionTime);
        BQAnalyReport.InternalPush(Clicked, placeNumber, pictureNumber);
        AddressDialog.OpenExternally(PushAppData.PageUrl);
    }
}
