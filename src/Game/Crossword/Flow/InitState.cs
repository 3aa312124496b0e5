namespace Quillet.Game;

/// <summary>Creates the object pools once. All levels of the scene share them.</summary>
public class InitState : State
{
    public override void Start() => ObjectPool.Instance.InitPool();
}
