namespace Quillet.Game;

/// <summary>Asks the server for gifts and sales.</summary>
public sealed class ReqGiftCommand : ICommand
{
    public object? Data { get; set; }

    public void Execute() { }
}
