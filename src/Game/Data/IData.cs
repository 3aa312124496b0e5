namespace Quillet.Game;

/// <summary>A part of the player's data. <see cref="DataManager"/> creates it, and then calls <see cref="Initilize"/> to load its stored values.</summary>
public interface IData
{
    void Initilize();
}
