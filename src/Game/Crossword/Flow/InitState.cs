namespace Quillet.Game;

/// <summary>Makes ready what all levels of the scene need.</summary>
public class InitState : State
{
    public override void Start() => ObjectPool.instance.InitPool();
}
