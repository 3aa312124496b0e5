namespace Quillet.Game.SideGames;

/// <summary>Shows the current level between the levels before and after it.</summary>
public sealed class ProgressRow : Row
{
    private readonly ProgressNode[] nodes = [new(), new(), new(), new(), new()];

    public ProgressRow()
    {
        Name = "Strip";
        FitWidth = true;
        FitHeight = true;
        foreach (var node in nodes) Add(node);
    }

    /// <param name="lastLevel">The last level of the map.</param>
    public void Show(int level, int lastLevel)
    {
        var firstLevel = level - nodes.Length / 2;
        for (var i = 0; i < nodes.Length; i++) nodes[i].Show(firstLevel + i, level, lastLevel);
    }
}
