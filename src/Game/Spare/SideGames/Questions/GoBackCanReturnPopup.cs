namespace Quillet.Game.SideGames;

/// <summary>
/// Asks whether the player wants to leave a level. The board of the tiles is saved, so leaving them doesn't cost a heart.
/// </summary>
public sealed class GoBackCanReturnPopup(UITileSlotFullParam param) : GoBackPopup(param)
{
    private static bool IsBoardSaved => Hub.PlayMode == 0;

    public override string Description => GetText(IsBoardSaved ? 95070 : 95069);
    public override string Hint => IsBoardSaved ? "" : base.Hint;

    public override void OnClickLeftBtn()
    {
        if (IsBoardSaved) Hub.OpenGameStartPage(new());
        else base.OnClickLeftBtn();
    }
}
