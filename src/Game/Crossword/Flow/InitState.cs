namespace Quillet.Game;

/// <summary>Creates the object pools, once for all levels of the scene.</summary>
public class InitState : State
{
    public override void Start() => ObjectPool.Instance.InitPool();
}
