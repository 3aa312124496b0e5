namespace Quillet.Game;

/// <summary>Offers the player to continue in another edition of the game, and shows the code to enter there.</summary>
public sealed class UploadDataDialog : Dialog
{
    /// <summary>The buttons of this dialog. Telemetry uses their numbers.</summary>
    private enum ClickedButton { Upload = 1, Copy = 2, Close = 3 }

    private readonly Label codeLabel = new("Code")
    {
        TextSize = Theme.Heading - 4, Color = Theme.Ink, Size = (360, 56), MinTextSize = Theme.Small, Position = (-16, -16),
    };
    private Card? card;

    public UploadDataDialog() => canClose = false;

    private static TransferManager Transfer => AppFacade.Instance.GetTransferManager;

    public override void CloseButton()
    {
        Close();
        Report(ClickedButton.Close);
    }

    public override void RefreshData()
    {
        RefreshCode();
        card!.Close = Transfer.IsForced ? null : ClickClose;
    }

    protected override Node CreateView() => card = new Card("We have moved!", Theme.Blue)
    {
        Children = [
            new Panel { Picture = "ui/icon-suitcase", Size = (120, 120) },
            new Paragraph("There is a new edition of the game. Take your level, coins and hints along: enter this code there."),
            CreateCodeButton(),
            new Button(Theme.Green, "Go there") { Name = "Upload", Click = OnUploadClick, Active = TransferManager.PageUrl != "" },
            new Button(Theme.Blue, "Write to us") { Name = "Email", Click = OnEmailClick, Active = Const.APP_EMAIL != "" },
        ],
    };

    /// <summary>Creates the button that shows the player's code for the other edition. A click copies the code.</summary>
    private Button CreateCodeButton() => new()
    {
        Name = "Copy", Picture = "ui/panel-cream", Size = (Card.InnerWidth, 112), Click = OnCopyClick,
        Children = [
            new Label { Text = "Your code", TextSize = Theme.Small, Color = Theme.SoftInk, Y = 26 },
            codeLabel,
            new Panel { Picture = "ui/copy", Color = Theme.SoftInk, Size = (34, 34), Anchor = Anchor.Right, X = -34 },
        ],
    };

    private void OnCopyClick()
    {
        PlayButton();
        if (TryCopyCode()) ShowMessage("Copied");
        Report(ClickedButton.Copy);
    }

    /// <summary>Copies the player's code and opens the web page of the other edition. If there is no code yet, requests one first.</summary>
    private void OnUploadClick()
    {
        PlayButton();
        if (TryCopyCode()) AddressDialog.OpenExternally(TransferManager.PageUrl);
        else Transfer.UploadTransData(OnCodeReceived);
        Report(ClickedButton.Upload);
    }

    private void OnCodeReceived(bool isSuccess)
    {
        ShowMessage(isSuccess ? "Successfully" : "Failed");
        if (!isSuccess) return;
        TryCopyCode();
        if (this.Exists()) RefreshCode();
        AddressDialog.OpenExternally(TransferManager.PageUrl);
    }

    private void OnEmailClick()
    {
        PlayButton();
        XUtils.SendEmail(Transfer.ExchangeCode);
    }

    private void RefreshCode() => codeLabel.Text = Transfer.ExchangeCode == "" ? "..." : Transfer.ExchangeCode;

    private static void Report(ClickedButton button) => BQAnalyReport.UpLoadTableShow((int)button);

    private static void ShowMessage(string text) => Toast.Instance?.ShowMessage(text);

    /// <summary>Copies the player's code for the other edition to the clipboard. Returns false if there is no code yet.</summary>
    private static bool TryCopyCode()
    {
        if (Transfer.ExchangeCode is not { Length: > 0 } code) return false;
        PlatformUtil.CopyToBoard(code);
        return true;
    }
}
