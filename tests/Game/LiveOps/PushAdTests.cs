/*
 * Wins twice in one session with a service answer that turns the win dialog's advertisement on,
 * and checks after each win that the report has gained exactly one "InternalPush" row.
 */
using Quillet.Service;

namespace Quillet.Tests.LiveOps;

/// <summary>The picture of the studio's other game.</summary>
public sealed class PushAdTests : GameTest
{
    protected override StageOptions Options => base.Options with { ContentFolder = PatchedContent.Create(DataFolder, "SiblingPage", "https://host/other") };

    private static int Seen => ReportFile.Read().Count(static row => row.Contains("\"row\":\"InternalPush\""));
    private static NewWinDialog? Win => Stage.World.FindDeep<NewWinDialog>();

    /// <summary>The card lives on from level to level.</summary>
    [Fact]
    public void EachWinShowsItOnce()
    {
        StartGame(prepare: static () =>
        {
            UPlayerPrefs.SetInt(PrefKeys.PushAppRandId, 1);
            Stage.Web.Offline = false;
            ServiceConnection.LocalService!.Faults[PushAppConfig.Path] = Fault.RespondWith("""{ "WinDisplay": 1, "TextureArray": [0] }""");
        });
        // The answer arrives some frames after the start, so winning earlier could open a dialog
        // without the card.
        PlayUntil(AppFacade.Instance.GetDataManager.PushAppData.WinIsDisplay);
        for (var wins = 1; wins <= 2; wins++)
        {
            PlaySceneStateController.winMoveController.Win();
            PlayUntil(static () => Win is { ContentCanvasGroup.Interactable: true });
            var card = Win!;
            // Something lies over it for a moment.
            card.Node.Active = false;
            // Activating the dialog again must not add a second row for the same win.
            card.Node.Active = true;
            PlayUntil(() => Seen == wins);
            card.NextClick();
            PlayUntil(static () => Win is null);
            // The wait above ends with the first new row. A late duplicate would only show in
            // these two extra seconds.
            PlayFor(2);
            Assert.Equal(wins, Seen);
        }
    }
}
