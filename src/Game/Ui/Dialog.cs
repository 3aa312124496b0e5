namespace Quillet.Game;

public abstract class Dialog : Component
{
    public void Close() => Node.Destroy();
}
