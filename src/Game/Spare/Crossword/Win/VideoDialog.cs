namespace Quillet.Game;

/// <summary>A video ad for the studio's other game, which is shown once, after the first level. The video is a slide show of pictures.</summary>
public sealed class VideoDialog : Dialog
{
    private const string Campaign = "WordQuillet_IOS_level1", Ad = "video";
    // The values for BQAnalyReport.InternalPush: what has happened, the place of the ad, and the number of its picture.
    private const int AdShown = 0, AdClicked = 1, DisplayType = 3, ResourceId = 3;
    private const float SecondsPerPicture = 1.5f;

    private readonly DateTime shownAt = Stage.Clock.UtcNow.UtcDateTime;

    /// <summary>Shows the ad if the player has just won the first level and hasn't seen it yet.</summary>
    public static void Offer()
    {
        var hasWonFirstLevel = Data.LevelData.CurrentAbsLevel == 2;
        if (!hasWonFirstLevel || !Data.PushAppData.VideoPlayerIsDisplay() || !UPlayerPrefs.GetBool(PrefKeys.PushAdVideoShow, true)) return;
        UPlayerPrefs.SetBool(PrefKeys.PushAdVideoShow, false);
        DialogController.Instance?.Open(new VideoDialog());
        TarnAnalyticsN.SendAdimpression(Campaign, Ad);
        BQAnalyReport.InternalPush(AdShown, DisplayType, ResourceId);
    }

    protected override Node CreateView()
    {
        var pictures = Data.PushAppData.AppConfig.TextureArray!.Select(static number => Stage.Pictures[$"promotion/icon{number + 1}"]).ToArray();
        return new Card("Another game", Theme.Blue)
        {
            Close = ClickClose,
            Children = [
                new Panel("Film")
                {
                    Size = (Card.InnerWidth, Card.InnerWidth),
                    Components = [new TimeAnimation((film, time) => ((Panel)film).Picture = GetPictureAt(time))],
                },
                new Button(Theme.Green, "Try it") { Name = "TryNow", Click = TryNow },
            ],
        };

        Picture GetPictureAt(float time) => pictures[(int)(time / SecondsPerPicture) % pictures.Length];
    }

    private void TryNow()
    {
        TarnAnalyticsN.ClickAdimpression(Campaign, Ad, shownAt);
        BQAnalyReport.InternalPush(AdClicked, DisplayType, ResourceId);
        AddressDialog.OpenExternally(PushAppData.PageUrl);
    }
}
