namespace Quillet.Game;

// The names of the sound files. Each enum has a folder of its own.
public sealed partial class Sound
{
    public enum Button { Default }

    /// <summary>
    /// Sounds of the word game, the map and the dialogs. <see cref="LevelWin"/> rings when a level of the road or one with
    /// butterflies is won for the first time. The game doesn't play <see cref="Win"/>, <see cref="Encourage"/>, <see cref="BigHat"/>, <see cref="Amazing"/>,
    /// <see cref="Excellent"/>, <see cref="Outstanding"/>, <see cref="Unbelieveable"/>, <see cref="WinScoreFlowerSound"/>,
    /// <see cref="progressbar_up"/>, <see cref="missionPanelPop"/> and <see cref="Butterfly_Flower_Catch"/>.
    /// </summary>
    public enum Others
    {
        Match, Win, Encourage, Getmedal, Intobook, Usehint, Wrong, BigHat, GetCoin, Shuffle, ClickLetter, Repeat, Amazing, Excellent,
        Outstanding, Unbelieveable, AddScore, MainButton, PageTurn, ProgressIncrease, UnlockWorld, EnterGame, ExtraCollect, ExtraGet,
        ScoreGet, PanelShow, PanelClose, CoinWord, LastWord, SpecificHint, SpecificChangeCell, MultiHint, LevelWin, WinAddScore,
        PassFriend, WinScoreFlowerSound, WinShakeScreen, WinPopup, progressbar_up, missionconpleted, missionPanelPop, SignClaim,
        WheelSpin, WheelStop, Butterfly_Fall, Butterfly_Catch, Butterfly_Automove, Butterfly_Hint, Butterfly_Map_Idle,
        Butterfly_Map_Slide1, Butterfly_Map_Slide2, Butterfly_Map_Fall, Butterfly_Target_Splash, Butterfly_Level_Catching,
        Butterfly_Flower_Catch, Butterfly_Success, Butterfly_Fail, Butterfly_Level_Select, Butterfly_Map_Gift, Butterfly_Lose,
        GoldPig_Map_Sow, GoldPig_Full,
    }

    /// <summary>The sounds that praise the player for a combo. For each praise, a "Music" and a "Sound" play together.</summary>
    public enum Combo
    {
        Good_Music, Good_Sound, Great_Music, Great_Sound, Excellent_Music, Excellent_Sound, Amazing_Music, Amazing_Sound,
        Unbelievable_Music, Unbelievable_Sound, Outstanding_Music, Outstanding_Sound,
    }

    public enum Tile
    {
        Tile_Brick_Click, Tile_Brick_eliminate, Tile_Buy, Tile_Click, Tile_Coin_Fly, Tile_FullLife, Tile_GiftBox_open, Tile_Level_Begin,
        Tile_Level_Failed, Tile_Level_Succeed, Tile_LifeUp, Tile_Plane_Advance, Tile_Plane_GetBack, Tile_Prop_Backout, Tile_Prop_Gain,
        Tile_Prop_Magnet, Tile_Prop_Shuffle, Tile_Reply_Popups, Tile3D_boomerang, Tile3D_recall, Time_Freezer,
    }

    public enum Block
    {
        BlockErase, BlockCombo, BlockStreak2, BlockStreak3, BlockStreak4, BlockStreak5, BlockStreak6, BlockEncourage_Good,
        BlockEncourage_Great, BlockEncourage_Excellent, BlockEncourage_Outstanding, BlockEncourage_Amazing,
        BlockEncourage_Unbelievable, BlockBreak, PuzzleRotate, PuzzlePlaced, PuzzleHolder, PuzzleDropOff, GemCollect,
    }
}
