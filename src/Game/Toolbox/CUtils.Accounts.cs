namespace Quillet.Game;

// Invites the player to sign in, or to continue in another edition of the game.
public static partial class CUtils
{
    private static readonly PerStage<string> LastPositionPerStage = new(static () => "");

    /// <summary>The place in the game where <see cref="CheckUploadPanel"/> was last called. Used in reports.</summary>
    public static string LastPosition { get => LastPositionPerStage.Value; private set => LastPositionPerStage.Value = value; }

    /// <summary>Whether the title screen may still invite the player to sign in. The server's configuration limits how often it does.</summary>
    public static bool GetFacebookPanelCanShow()
    {
        var configuredLimit = Data.SourceData?.FacebookPanelPopTimes;
        if (string.IsNullOrEmpty(configuredLimit) || Data.FireBaseData is not { } social) return false;
        var limit = int.TryParse(configuredLimit, out var number) ? number : 0;
        return social.FacebookPanelShowTimes < limit;
    }

    /// <summary>
    /// If the server offers it, lets the player continue in another edition of the game. Uploads the progress, and shows a code that the player
    /// enters in the other edition.
    /// </summary>
    public static void CheckUploadPanel(string place)
    {
        LastPosition = place;
        var transfer = AppFacade.Instance.GetTransferManager;
        if (transfer.UpdateState <= 0) return;
        if (transfer.ExchangeCode != "") ShowUploadPanel(true);
        else transfer.UploadTransData(ShowUploadPanel);
    }

    private static void ShowUploadPanel(bool uploaded)
    {
        if (!uploaded || DialogController.Instance is not { } dialogs) return;
        dialogs.CloseCurrentDialog();
        dialogs.ShowDialog(DialogType.UpLoadDataType);
    }
}
