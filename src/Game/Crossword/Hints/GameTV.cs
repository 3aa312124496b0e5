namespace Quillet.Game;

/// <summary>The button that offers a video for a reward.</summary>
public sealed class GameTV : Component
{
    public bool isShown => Node.Active;

    public void VideoGuidShow() { }
    public void SetAppearEffect() { }
    public void SetNormalEffect() { }
}
