namespace Quillet.Game;

/// <summary>A level with the additional values of older word libraries.</summary>
public sealed class ClassicGameLevel : GameLevel
{
    public string bonusWords = "";
    public int cellType;
    public int starTag;
}
