namespace Quillet.Game;

/// <summary>Opens a dialog when its button is clicked.</summary>
public sealed class ButtonOpenDialog : MyButton
{
    public DialogType dialogType { get; init; }
    public DialogShow dialogShow { get; init; } = DialogShow.STACK;
    public Label? textText { get; init; }

    protected override void OnStart()
    {
        base.OnStart();
        textText?.Text = LanguageManager.Get("ExtraWordsAlreadyHave");
    }

    public override void OnButtonClick()
    {
        base.OnButtonClick();
        if (dialogType == DialogType.Shop)
        {
            // Reports distinguish this from a shop that opens because the player couldn't pay for a hint.
            CPlayerPrefs.SetBool("shop_open_hint", false);
            StoreDialog.Open(StoreDialog.OpenSource.Map, dialogShow);
        }
        else DialogController.instance?.ShowDialog(dialogType, dialogShow);
        if (PlayMode.Current is { HasClassicLevels: true, IsLevelOpen: true }) ReportDataManager.PlaySceneShopButtonClick();
    }
}
