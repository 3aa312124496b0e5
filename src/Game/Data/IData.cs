namespace Quillet.Game;

/// <summary>A part of the player's data that <see cref="DataManager"/> creates, and that then loads its stored values.</summary>
public interface IData
{
    void Initilize();
}
