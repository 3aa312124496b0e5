/*
 * Shows the catches and the target from the saved level data. The quit type passed in decides two
 * things: the wording, and whether a lost level is reported when the card is shown.
 */
using QuitType = Quillet.Game.LevelData.ButterflyModeQuitType;

namespace Quillet.Game;

/// <summary>Opens on the map after a level that was lost or given up, and offers to play it again.</summary>
public sealed class ButterFlyGameRetryDialog(QuitType quitType) : Dialog
{
    protected override Node CreateView() => new Card(ButterflyMode.CurrentOrDefault.LevelTitle, Theme.Coral)
    {
        Close = ClickClose,
        Children = [
            new CaughtCount(Data.LevelData.CatchedButterflyCount, Data.LevelData.gameLevelData.ButterflyTarget),
            new Paragraph(quitType == QuitType.Lose ? "So close! Try it again?" : "Try it again?"),
            .. ButterflyMapUserGuide.CreateTextOnce(Data.GuideData.ReduceLife, "A lost level costs a life. A new one comes every half hour.",
                ReportDataManager.UserGuide_ReduceLife),
            new Button(Theme.Green, "Again") { Name = "Retry", Click = Once(OnRetryClick) },
        ],
    };

    protected override void OnShown()
    {
        // Reports how many butterflies were missing: with a target of 10 and 7 caught, that is 3.
        // A level that was given up reports nothing here.
        if (quitType == QuitType.Lose)
            ReportDataManager.ButterflyLosePopup(Data.LevelData.gameLevelData.ButterflyTarget - Data.LevelData.CatchedButterflyCount);
    }

    private void OnRetryClick()
    {
        PlayButton();
        Close();
        // The lives are counted at the click, so one that arrives while the card is open still
        // counts. Without any, the dialog for buying lives opens instead of the level.
        if (Lives.Current.Count < 1) DialogController.Instance?.ShowDialog(Lives.Current.BuyDialog);
        else ButterflyMode.CurrentOrDefault.Play();
    }
}
