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
            // Tells reports that the player opened the shop from here, and not because a hint was too expensive.
            CPlayerPrefs.SetBool("shop_open_hint", false);
            StoreDialog.Open(StoreDialog.OpenSource.Map, DialogShow.STACK);
        }
        else DialogController.Instance?.ShowDialog(dialogType);
        if (PlayMode.Current is { HasClassicLevels: true, IsLevelOpen: true }) ReportDataManager.PlaySceneShopButtonClick();
    }
}
