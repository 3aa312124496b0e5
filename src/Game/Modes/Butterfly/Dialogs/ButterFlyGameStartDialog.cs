/*
 * Takes the target from the current level data, puts it into the translated text, which needs a
 * {0} placeholder for it, and on a click closes itself, starts the level through the current mode
 * and then reports the start.
 */
namespace Quillet.Game;

/// <summary>Opens before a level, and shows how many butterflies the player has to catch.</summary>
public sealed class ButterFlyGameStartDialog : Dialog
{
    protected override Node CreateView() => new Card(ButterflyMode.CurrentOrDefault.LevelTitle, Theme.Purple)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-butterfly", Size = (150, 150) },
            new Paragraph(string.Format(LanguageManager.Get("Butterfly_Collect_Tip"), Data.LevelData.gameLevelData.ButterflyTarget)),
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
