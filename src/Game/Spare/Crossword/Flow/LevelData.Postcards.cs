namespace Quillet.Game;

// The player's place in the postcard event. Nothing sets or stores these numbers yet.
public sealed partial class LevelData
{
    public int CurrentGoldPigWorld { get; set; }
    public int CurrentGoldPigSubWorld { get; set; }
    public int CurrentGoldPigLevel { get; set; }
}
