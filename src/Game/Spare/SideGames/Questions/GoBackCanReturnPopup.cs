namespace Quillet.Game.SideGames;

/// <summary>For a game whose board waits until the player is back.</summary>
public sealed class GoBackCanReturnPopup(UITileSlotFullParam param) : GoBackPopup(param)
{
    public override string Describe => Text(Hub.PlayMode == 0 ? 95070 : 95069);
}
