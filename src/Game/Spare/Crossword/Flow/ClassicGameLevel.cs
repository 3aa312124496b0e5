namespace Quillet.Game;

/// <summary>A level as word libraries hold it.</summary>
public sealed class ClassicGameLevel : GameLevel
{
    public string bonusWords = "";
    public int cellType;
    public int starTag;
}
