namespace Quillet.Game;

/// <summary>A part of the player's data. <see cref="DataManager"/> creates the object, and then it loads its stored values.</summary>
public interface IData
{
    void Initilize();
}
