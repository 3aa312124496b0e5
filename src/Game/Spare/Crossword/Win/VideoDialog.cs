namespace Quillet.Game;

/// <summary>The other game's film, once, after the first level: its pictures take turns.</summary>
public sealed class VideoDialog : Dialog
{
    private const string Campaign = "WordQuillet_IOS_level1", Ad = "video";
    private const int Place = 3, Film = 3;
    private const float Cut = 1.5f;

    private readonly DateTime seen = Stage.Clock.UtcNow.UtcDateTime;

    /// <summary>Shows it to whom it is meant for.</summary>
    public static void Offer()
    {
        if (Data.LevelData.CurrentAbsLevel != 2 || !Data.PushAppData.VideoPlayerIsDisplay() || !UPlayerPrefs.GetBool(PrefKeys.PushAdVideoShow, true)) return;
        UPlayerPrefs.SetBool(PrefKeys.PushAdVideoShow, false);
        DialogController.instance?.Open(new VideoDialog());
        TarnAnalyticsN.SendAdimpression(Campaign, Ad);
        BQAnalyReport.InternalPush(0, Place, Film);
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
                    Components = [new TimeAnimation((film, time) => ((Panel)film).Picture = pictures[(int)(time / Cut) % pictures.Length])],
                },
                new Button(Theme.Green, "Try it") { Name = "TryNow", Click = TryNow },
            ],
        };
    }

    private void TryNow()
    {
        TarnAnalyticsN.ClickAdimpression(Campaign, Ad, seen);
        BQAnalyReport.InternalPush(1, Place, Film);
        AddressDialog.OpenExternally(PushAppData.PageUrl);
    }
}
