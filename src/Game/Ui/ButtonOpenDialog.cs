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
            // Usage reports contain why the player opened the shop. False means that it was this button, and not a hint that was too expensive.
            CPlayerPrefs.SetBool("shop_open_hint", false);
            StoreDialog.Open(Puzzle.Current is SideGame ? StoreDialog.OpenSource.TileGame : StoreDialog.OpenSource.Map);
        }
        else DialogController.Instance?.ShowDialog(dialogType);
        if (PlayMode.Current is { HasClassicLevels: true, IsLevelOpen: true })
            ReportDataManager.PlaySceneShopButtonClick();
    }
}
