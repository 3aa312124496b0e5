namespace Quillet.Game;

/// <summary>The way between sub-worlds. There is no map to look at yet, so it leads on to the newest level.</summary>
public sealed class MapScene : Component
{
    public static Node Build() => new Canvas { Components = [new MapScene()] };

    protected override void OnStart() => CUtils.Go(0);
}
