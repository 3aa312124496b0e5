namespace Quillet.Game;

/// <summary>Offers bees for watching a video.</summary>
public sealed class BeeRewardVideoDialog : Dialog
{
    public Label Description { get; } = new Paragraph("");

    protected override Node CreateView() => new Card("Free bees!", Theme.Gold)
    {
        Close = OnCloseBtnClick,
        Children = [
            new Panel { Picture = "ui/icon-bee", Size = (190, 190) },
            Description,
            new Paragraph("Each one shows the first letter of a word and leaves coins on the others."),
            new Button(Theme.Green, "Watch") { Click = Once(OnPlayVideoBtnClick) },
        ],
    };

    protected override void OnShown()
    {
        var bees = Data.BeeData.Config?.BeforeGame_RV_BeeCount;
        Description.Text = $"Watch a short video, and {bees} bees come to help you.";
        BQAnalyReport.RewardADFunnel("entrance_show");
    }

    public void OnPlayVideoBtnClick()
    {
        if (AppFacade.Instance.GetAdManager.ShowBeeRewardVideo()) BeeVideoTmepData.OnVideoWatched();
        Close();
        BQAnalyReport.RewardADFunnel("entrance_click");
    }

    public void OnCloseBtnClick() => ClickClose();

    /// <summary>Closing the dialog counts as declining the offer. After several times there are no more offers in this session.</summary>
    public override void CloseButton()
    {
        if (isShowing) BeeVideoTmepData.OnOfferDeclined();
        base.CloseButton();
    }
}
