namespace Quillet.Game.Blocks;

/// <summary>Displays the target of a level, and how much of it the player has reached.</summary>
public abstract class TargetView : Panel
{
    public static TargetView Create(GameMode mode) => mode switch
    {
        GameMode_Journey_AchieveScore score => new UIAchieveScore(score),
        GameMode_Journey_CollectProp gems => new UICollectProp(gems),
        GameMode_Journey_EraseCellsCount cells => new UIEraseCells(cells),
        _ => throw new ArgumentException($"{mode.ModeType} has no target"),
    };

    public abstract void Refresh();
}
