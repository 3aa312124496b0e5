namespace Quillet.Game;

/// <summary>How far the player has come in the postcard event.</summary>
public sealed class GoldPigData : IData
{
    /// <summary>None until the event has been told what it holds.</summary>
    public GoldPigConfigData? Config { get; private set; }
    public int UnlockedLevel { get; set; }
    /// <summary>The postcard whose levels are loaded.</summary>
    public int LibSubWorld { get; set; }

    public void Initilize() { }
}
