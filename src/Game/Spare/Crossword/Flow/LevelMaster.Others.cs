namespace Quillet.Game;

// The world of the current level, and the front layer of the scene.
public sealed partial class LevelMaster
{
    /// <summary>The world on the map to which the player's current level belongs. After a win, the next level is the current one.</summary>
    public MapWorldData CurrentMapWorldData => Data.MapData?.GetWorld(Data.LevelData.CurrentWorld) ?? new();

    /// <summary>Moves a node to the layer in front of all others.</summary>
    public void JoinHighestUIGroup(Node node) => node.SetParent(HighestUIGroup, keepWorldPosition: true);
}
