namespace Quillet.Game;

/// <summary>Offers the player a hint with bees for watching a video.</summary>
public sealed class BeeRewardVideoDialog : Dialog
{
    private readonly Paragraph description = new("");

    protected override Node CreateView() => new Card("Free bees!", Theme.Gold)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-bee", Size = (190, 190) },
            description,
            new Paragraph("Each one shows the first letter of a word and leaves coins on the others."),
            new Button(Theme.Green, "Watch") { Click = Once(OnPlayVideoBtnClick) },
        ],
    };

    protected override void OnShown()
    {
        var bees = Data.BeeData.Config?.BeforeGame_RV_BeeCount;
        description.Text = $"Watch a short video, and {bees} bees come to help you.";
        BQAnalyReport.RewardADFunnel("entrance_show");
    }

    public void OnPlayVideoBtnClick()
    {
        if (AppFacade.Instance.GetAdManager.ShowBeeRewardVideo()) BeeVideoTmepData.OnVideoWatched();
        Close();
        BQAnalyReport.RewardADFunnel("entrance_click");
    }

    /// <summary>Closing the dialog counts as declining the offer. After several declined offers, there are no more in this session.</summary>
    public override void CloseButton()
    {
        if (isShowing) BeeVideoTmepData.OnOfferDeclined();
        base.CloseButton();
    }
}
