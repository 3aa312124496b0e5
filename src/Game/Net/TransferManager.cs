namespace Quillet.Game;

/// <summary>Moves a player's account to another edition of the game.</summary>
public sealed class TransferManager : Component
{
    /// <summary>Which group of players the server counts this one to.</summary>
    public int Section { get; set; } = 1;
    /// <summary>Above 0 while a transfer is offered.</summary>
    public int UpdateState { get; set; }
    /// <summary>What the player enters over there; empty until the data are on their way.</summary>
    public string ExchangeCode { get; set; } = "";

    /// <param name="finished">Told whether it went well.</param>
    public void UploadTransData(Action<bool> finished) => Stage.Post(() => finished(false));
}
