namespace Quillet.Game;

/// <summary>Tells the server that the game was started.</summary>
public sealed class AppLoginCommand : ICommand
{
    public object? Data { get; set; }

    public void Execute() { }
}
