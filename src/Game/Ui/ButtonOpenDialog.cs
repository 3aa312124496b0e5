namespace Quillet.Game;

/// <summary>Opens a dialog when its button is clicked.</summary>
public sealed class ButtonOpenDialog : MyButton
{
    public DialogType dialogType { get; init; }

    public override void OnButtonClick()
    {
        base.OnButtonClick();
        if (dialogType == DialogType.Shop)
        {
            // Reports distinguish this from a shop that opens because the player couldn't pay for a hint.
            CPlayerPrefs.SetBool("shop_open_hint", false);
            StoreDialog.Open(StoreDialog.OpenSource.Map, DialogShow.STACK);
        }
        else DialogController.Instance?.ShowDialog(dialogType);
        if (PlayMode.Current is { HasClassicLevels: true, IsLevelOpen: true }) ReportDataManager.PlaySceneShopButtonClick();
    }
}
