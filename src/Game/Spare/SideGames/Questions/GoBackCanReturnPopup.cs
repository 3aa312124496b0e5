namespace Quillet.Game.SideGames;

/// <summary>For a game whose board waits until the player is back: leaving the tiles takes no heart, which stays at stake with them.</summary>
public sealed class GoBackCanReturnPopup(UITileSlotFullParam param) : GoBackPopup(param)
{
    private static bool Waits => Hub.PlayMode == 0;

    public override string Description => GetText(Waits ? 95070 : 95069);
    public override string Hint => Waits ? "" : base.Hint;

    public override void OnClickLeftBtn()
    {
        if (Waits) Hub.OpenGameStartPage(new());
        else base.OnClickLeftBtn();
    }
}
