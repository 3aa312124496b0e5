namespace Quillet.Game;

/// <summary>Before a level: which one it is, what is asked, and that it takes a life until it is won.</summary>
public sealed class ButterFlyGameStartDialog : Dialog
{
    private static LevelData Level => Data.LevelData;

    /// <summary>"Level 2-4"</summary>
    internal static string Title => $"{LanguageManager.Get("Common_Text_Level")} {Level.ButterflyCurrentSubworld + 1}-{Level.ButterflyCurrentLevel + 1}";

    protected override Node View() => new Card(Title, Theme.Purple)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-butterfly", Size = (150, 150) },
            new Paragraph(string.Format(LanguageManager.Get("Butterfly_Collect_Tip"), Level.gameLevelData.target)),
            new Button(Theme.Green, "Play") { Name = "Play", Click = Once(OnPlayClick) },
        ],
    };

    private void OnPlayClick()
    {
        PlayButton();
        Close();
        ButterflyMode.Play();
        ReportDataManager.ButterflyPlay();
    }
}
