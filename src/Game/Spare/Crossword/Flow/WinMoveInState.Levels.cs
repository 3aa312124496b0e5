namespace Quillet.Game;

// The size of the sub-world in which the player has won a level.
public partial class WinMoveInState
{
    public int CurrentSubworldLevelCount => Data.WordData.GameNormalSubWorld?.GetLevelCount() ?? Const.NUM_LEVEL;
}
