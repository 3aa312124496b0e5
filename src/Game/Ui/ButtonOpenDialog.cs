namespace Quillet.Game;

/// <summary>Opens a dialog, the shop above all.</summary>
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
        // The shop is asked for by itself, not because a hint cost too much.
        if (dialogType == DialogType.Shop)
        {
            CPlayerPrefs.SetBool("shop_open_hint", false);
            StoreDialog.Open(StoreDialog.OpenSource.Map, dialogShow);
        }
        else DialogController.instance?.ShowDialog(dialogType, dialogShow);
        if (PlayMode.Current is { HasClassicLevels: true, IsLevelOpen: true }) ReportDataManager.PlaySceneShopButtonClick();
    }
}
