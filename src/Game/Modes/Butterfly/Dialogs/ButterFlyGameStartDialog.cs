namespace Quillet.Game;

/// <summary>Before a level: which one it is, what is asked, and that it takes a life until it is won.</summary>
public sealed class ButterFlyGameStartDialog : Dialog
{
    protected override Node CreateView() => new Card(ButterflyMode.CurrentOrDefault.LevelTitle, Theme.Purple)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-butterfly", Size = (150, 150) },
            new Paragraph(string.Format(LanguageManager.Get("Butterfly_Collect_Tip"), Data.LevelData.gameLevelData.target)),
            new Button(Theme.Green, "Play") { Name = "Play", Click = Once(OnPlayClick) },
        ],
    };

    private void OnPlayClick()
    {
        PlayButton();
        Close();
        ButterflyMode.CurrentOrDefault.Play();
        ReportDataManager.ButterflyPlay();
    }
}
