namespace Quillet.Game;

/// <summary>The way between sub-worlds. There is no map to look at yet, so it leads on to the newest level, whose landscape comes up.</summary>
public sealed class MapScene : Component
{
    public static Node Build() => new Canvas { Children = [BackgroundChanger.Make()], Components = [new MapScene()] };

    protected override void OnStart() => CUtils.Go(0);
}
