namespace Quillet.Game;

/// <summary>A part of the player's memory that loads itself from the store.</summary>
public interface IData
{
    void Initilize();
}
