using Quillet.Service;

namespace Quillet.Tests.LiveOps;

/// <summary>The picture in the win dialog that advertises the studio's other game.</summary>
public sealed class CrossPromotionPictureTests : GameTest
{
    protected override StageOptions Options => base.Options with { ContentFolder = PatchedContent.Create(DataFolder, "SiblingPage", "https://host/other") };

    private static int ReportCount => ReportFile.ReadLines().Count(static row => row.Contains("\"row\":\"InternalPush\""));
    private static NewWinDialog? WinDialog => Stage.World.FindDeep<NewWinDialog>();

    /// <summary>The dialog is reused for all wins, so the picture must be reported once for each of them.</summary>
    [Fact]
    public void PictureIsReportedOncePerWin()
    {
        StartGame(prepare: static () =>
        {
            UPlayerPrefs.SetInt(PrefKeys.PushAppRandId, 1);
            Stage.Web.IsOffline = false;
            LocalService.Faults[PushAppConfig.Path] = Fault.RespondWith("""{ "WinDisplay": 1, "TextureArray": [0] }""");
        });
        PlayUntil(Player.PushAppData.WinIsDisplay);
        for (var wins = 1; wins <= 2; wins++)
        {
            PlaySceneStateController.winMoveController.Win();
            PlayUntil(static () => WinDialog is { ContentCanvasGroup.Interactable: true });
            var dialog = WinDialog!;
            // Hiding the dialog for a moment doesn't report the picture again.
            dialog.Node.Active = false;
            dialog.Node.Active = true;
            PlayUntil(() => ReportCount == wins);
            dialog.NextClick();
            PlayUntil(static () => WinDialog is null);
            PlayFor(2);
            Assert.Equal(wins, ReportCount);
        }
    }
}
